// What the ground is made of: colours of the season, in patches, bands and paths.
#include "noise.glsl"
#include "baked.glsl"

const int grass = 0, warmGrass = 1, coolGrass = 2, path = 6, stairs = 7, lightCliff = 8, cliff = 9, darkCliff = 10, wetCliff = 11, stone = 12, sand = 13, wetSand = 14, water = 15, roof = 20, darkRoof = 21, window = 22;

uniform sampler2D _Swatches;           // a pixel each
uniform vec4 _Foam = vec4(0.957, 0.953, 0.902, 1);
uniform float _SnowCover;              // 1 when it lies on whatever is level
uniform sampler2D _CliffTex;           // bands of rock: dark or not, and how light
uniform vec4 _CliffParams = vec4(0.7, 0.46, 0, 0.7);

vec3 swatchColour(int swatch) { return texelFetch(_Swatches, ivec2(swatch, 0), 0).rgb; }

float holdsSnow(int swatch) { return swatch == stone || swatch == roof || swatch == darkRoof ? _SnowCover : 0; }

// Columns of one tone each, wet at the foot. Stones without a column have a tone of their own.
vec3 rockColour(vec3 world, vec2 column, vec3 own)
{
    vec4 band = texture(_CliffTex, vec2(0.5, column.y));
    vec3 tone = column.y == 0 ? own : swatchColour(column.y < 0.36 ? cliff : column.y < 0.72 ? lightCliff : darkCliff);
    tone *= mix(1, mix(_CliffParams.x, _CliffParams.y, band.r) / 0.7, 0.35) * (0.97 + 0.06 * band.g);
    return mix(swatchColour(wetCliff), tone, smoothstep(0.04, 0.22, world.y - _SeaLevel + 0.08 * column.x));
}

// Meadows in patches, mown in stripes; a path; sand towards the water. a: how much of it is sand.
vec4 groundColour(vec3 world)
{
    vec4 ground = groundAt(world);
    float patches = 0.65 * noise(world.xz * 0.55 + 3.7) + 0.35 * noise(world.xz * 1.3 + 9.1);
    vec3 colour = mix(swatchColour(grass), swatchColour(warmGrass), smoothstep(0.5, 0.72, patches));
    colour = mix(colour, swatchColour(coolGrass), smoothstep(0.5, 0.3, patches));
    float across = dot(world.xz, vec2(0.83, 0.56)) * 4;
    colour *= 1 + mix(0.02, 0.006, _SnowCover) * clamp(sin(across * 3.14159) * 6, -1, 1);
    colour *= 1 + mix(0.045, 0.015, _SnowCover) * floor(world.y + 0.5);
    colour = mix(colour, swatchColour(path), smoothstep(0.3, 0.7, ground.b));

    float height = world.y - _SeaLevel;
    float inland = ground.r - 1.15 - 0.5 * (patches - 0.5) - 0.12 * (noise(world.xz * 2.4) - 0.5);
    float low = step(height, 0.4), sandy = smoothstep(0.035, -0.035, inland) * low;
    colour = mix(colour, swatchColour(sand), 0.45 * smoothstep(0.16, 0, inland) * low);    // grass gets thin near the sand
    vec3 beach = mix(swatchColour(wetSand), swatchColour(sand), smoothstep(0.015, 0.045, height));
    beach = mix(beach, swatchColour(grass), _SnowCover * smoothstep(0.05, 0.075, height));
    return vec4(mix(colour, beach, sandy), sandy);
}

uniform sampler2D _PaintTex;           // a cell each: blood, soot, and where an island is at all
uniform vec4 _PaintTexVolume;
uniform vec4 _PaintTexSize = vec4(1);
uniform vec4 _PaintTexOffset;          // from the island to its place among those of all levels
uniform vec4 _BloodColor = vec4(1, 0, 0, 1);

// A brook between wet banks, and where it falls over an edge. cover: 0 in the grass, half where the water ends, 1 in its middle. a: how much of it is water.
vec4 brookColour(vec3 world, vec3 normal, float cover, vec3 ground)
{
    float steep = smoothstep(0.25, 0.7, 1 - normal.y);
    vec2 along = normalize(normal.xz + vec2(1e-4, 0));
    vec2 strand = vec2(dot(world.xz, vec2(along.y, -along.x)) * 30, world.y * 2.2 + _Time.x * 3.5);
    float falling = noise(strand) + 0.5 * smoothstep(0.7, 0.5, cover) + 0.6 * smoothstep(0.2, -0.1, world.y);
    float rippling = noise(world.xz * vec2(13, 17) + vec2(0, _Time.x * 0.8)) + 0.35 * smoothstep(0.6, 0.5, cover);
    float foam = mix(smoothstep(0.84, 0.92, rippling) * 0.6, smoothstep(0.5, 0.75, falling) * 0.85, steep);
    vec3 wet = mix(swatchColour(water) * mix(1.08, 0.9, cover), _Foam.rgb, foam);
    vec3 bank = mix(ground, ground * vec3(0.62, 0.66, 0.66), smoothstep(0.12, 0.42, cover));
    float share = smoothstep(0.44, 0.5, cover);
    return vec4(mix(bank, wet, share), share);
}

// What battles have left on a surface.
vec3 painted(vec3 albedo, vec3 world)
{
    if (_PaintTexVolume.y < 2) return albedo;
    vec3 at = world + _PaintTexOffset.xyz - 0.5;
    float level = clamp(floor(at.y), 0, _PaintTexVolume.y - 2);
    vec2 uv = (vec2(at.x + level * _PaintTexVolume.x, at.z) + 0.5) / _PaintTexSize.xy;
    vec2 marks = mix(texture(_PaintTex, uv).rg, texture(_PaintTex, uv + vec2(_PaintTexVolume.x / _PaintTexSize.x, 0)).rg, clamp(at.y - level, 0, 1));
    if (marks.r + marks.g < 0.01) return albedo;
    // Splashes and clouds rather than cells
    float ragged = noise(world.xz * 9 + world.y * 5) - 0.5;
    albedo = mix(albedo, albedo * 0.28, 0.9 * smoothstep(0.1, 0.9, marks.g + 0.3 * ragged));
#ifdef _BLOOD_ON
    // However many have fallen, most of the ground between the stains stays clean.
    float flecks = noise(world.xz * 17 + world.y * 9 + 40);
    albedo = mix(albedo, 0.55 * _BloodColor.rgb * (0.4 + 0.6 * albedo), 0.5 * smoothstep(0, 0.04, flecks - 0.97 + 0.11 * min(1, marks.r)));
#endif
    return albedo;
}
