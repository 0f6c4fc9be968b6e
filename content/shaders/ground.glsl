// What the ground is made of: colours of the season, in patches, bands and paths.
#include "noise.glsl"
#include "baked.glsl"

const int grass = 0, coolGrass = 2, rim = 3, path = 6, stair = 7, lightCliff = 8, wetCliff = 11, stone = 12, water = 15, wall = 17, roof = 20, darkRoof = 21, window = 22;

uniform sampler2D _Swatches;           // a pixel each, but for those that the level's setting has
uniform vec4 _LandColor = vec4(0.604, 0.690, 0.431, 1);
uniform vec4 _EdgeColor = vec4(0.804, 0.827, 0.612, 1);
uniform vec4 _RoadColor = vec4(0.816, 0.741, 0.553, 1);
uniform vec4 _CliffTop = vec4(0.839, 0.780, 0.722, 1);
uniform vec4 _RoofColor = vec4(0.659, 0.439, 0.310, 1);
uniform vec4 _WallColor = vec4(0.894, 0.851, 0.769, 1);
uniform vec4 _BrickColor = vec4(0.839, 0.812, 0.757, 1);
uniform vec4 _WarmLand = vec4(0.698, 0.714, 0.467, 1);     // where meadows are dry, and where they are damp
uniform vec4 _CoolLand = vec4(0.525, 0.647, 0.431, 1);
uniform vec4 _Sand = vec4(0.918, 0.843, 0.651, 1);
uniform vec4 _WetSand = vec4(0.710, 0.624, 0.471, 1);
uniform vec4 _CliffMiddle = vec4(0.741, 0.682, 0.671, 1);
uniform vec4 _CliffDark = vec4(0.643, 0.592, 0.627, 1);
uniform vec4 _CliffWet = vec4(0.365, 0.416, 0.455, 1);
uniform vec4 _Shallow = vec4(0.341, 0.604, 0.573, 1);      // water that one sees the ground through
uniform vec4 _FoamColor = vec4(0.957, 0.953, 0.902, 1);
uniform vec4 _SnowColor = vec4(0.933, 0.945, 0.961, 1);
uniform float _SnowAmount;             // 1 when it lies on whatever is level
uniform float _Frost;                  // 1 in hard frost
uniform sampler2D _CliffTex;           // bands of rock: dark or not, and how light
uniform vec4 _CliffParams = vec4(0.7, 0.46, 0, 0.7);

// Snow comes in patches before it covers all. luck: 0 to 1, where it lies first.
float snowAt(float luck) { return smoothstep(0, 0.3, 1.3 * _SnowAmount - luck); }

vec3 swatchColour(int swatch)
{
    switch (swatch)
    {
        case grass: return _LandColor.rgb;
        case rim: return mix(_EdgeColor.rgb, _SnowColor.rgb, snowAt(0.35));    // it bends down over the edge, and the snow with it
        case path: return _RoadColor.rgb;
        case lightCliff: return _CliffTop.rgb;
        case stone: return _BrickColor.rgb;
        case wall: return _WallColor.rgb;
        case roof: return _RoofColor.rgb;
        case darkRoof: return _RoofColor.rgb * vec3(0.8, 0.74, 0.85);
    }
    return texelFetch(_Swatches, ivec2(swatch, 0), 0).rgb;
}

// How much snow things hold on their level sides.
float holdsSnow(int swatch) { return swatch <= stair || swatch == stone || swatch == roof || swatch == darkRoof ? snowAt(0.35) : 0; }

// Columns of one tone each, wet at the foot. Stones without a column have a tone of their own.
vec3 rockColour(vec3 world, vec2 column, vec3 own)
{
    vec4 band = texture(_CliffTex, vec2(0.5, column.y));
    vec3 tone = column.y == 0 ? own : column.y < 0.36 ? _CliffMiddle.rgb : column.y < 0.72 ? _CliffTop.rgb : _CliffDark.rgb;
    tone *= mix(1, mix(_CliffParams.x, _CliffParams.y, band.r) / 0.7, 0.35) * (0.97 + 0.06 * band.g);
    return mix(_CliffWet.rgb, tone, smoothstep(0.04, 0.22, world.y - _WaterLevel + 0.08 * column.x));
}

uniform sampler2D _TurfTex;            // from above: patches of the meadows, how far inland, paths, and the stripes of the scythe

// Meadows in patches, mown in stripes; a path; sand towards the water; snow on all of it. a: how much of it is sand.
vec4 groundColour(vec3 world)
{
    vec4 turf = _GroundArea.z > 0 ? texture(_TurfTex, (world.xz - _GroundArea.xy) * _GroundArea.zw) : vec4(0.5, 1, 0, 0.5);
    vec3 colour = mix(_LandColor.rgb, _WarmLand.rgb, smoothstep(0.5, 0.72, turf.r));
    colour = mix(colour, _CoolLand.rgb, smoothstep(0.5, 0.3, turf.r));
    colour = mix(colour, vec3(0.79, 0.86, 0.9), 0.5 * _Frost * smoothstep(0.75, 0.4, turf.r));    // rime, first where it is damp
    colour = mix(colour, _RoadColor.rgb, turf.b);

    float height = world.y - _WaterLevel, inland = turf.g - 0.5, low = step(height, 0.4);
    float sandy = smoothstep(0.035, -0.035, inland) * low;
    colour = mix(colour, _Sand.rgb, 0.45 * smoothstep(0.16, 0, inland) * low);    // grass gets thin near the sand
    colour = mix(colour, mix(_WetSand.rgb, _Sand.rgb, smoothstep(0.02, 0.065, height)), sandy);
    // The tide takes the snow off wet sand, and feet trample it on paths.
    float snow = snowAt(0.75 - 0.8 * turf.r + 0.1 * turf.b) * smoothstep(0.045, 0.075, height) * (1 - 0.45 * turf.b * (1 - sandy));
    colour = mix(colour, _SnowColor.rgb, snow);
    colour *= mix(0.98 + 0.04 * turf.a, 1, sandy) * (1 + mix(0.045, 0.015, snow) * floor(world.y + 0.5));
    return vec4(colour, sandy);
}

// A brook between wet banks, and where it falls over an edge. cover: 0 in the grass, half where the water ends, 1 in its middle. a: how much of it is water.
vec4 brookColour(vec3 world, vec3 normal, float cover, vec3 ground)
{
    float steep = smoothstep(0.25, 0.7, 1 - normal.y);
    vec2 along = normalize(normal.xz + vec2(1e-4, 0));
    vec2 strand = vec2(dot(world.xz, vec2(along.y, -along.x)) * 30, world.y * 2.2 + _Time.x * 3.5);
    float falling = noise(strand) + 0.5 * smoothstep(0.7, 0.5, cover) + 0.6 * smoothstep(0.2, -0.1, world.y);
    float rippling = noise(world.xz * vec2(13, 17) + vec2(0, _Time.x * 0.8)) + 0.35 * smoothstep(0.6, 0.5, cover);
    float foam = mix(smoothstep(0.84, 0.92, rippling) * 0.6, smoothstep(0.5, 0.75, falling) * 0.85, steep);
    vec3 wet = mix(_Shallow.rgb * mix(1.08, 0.9, cover), _FoamColor.rgb, foam);
    vec3 bank = mix(ground, ground * vec3(0.62, 0.66, 0.66), smoothstep(0.12, 0.42, cover));
    float share = smoothstep(0.44, 0.5, cover);
    return vec4(mix(bank, wet, share), share);
}

uniform sampler2D _PaintTex;           // a cell each: blood, soot, and where an island is at all
uniform vec4 _PaintTexVolume;
uniform vec4 _PaintTexSize = vec4(1);
uniform vec4 _PaintTexOffset;          // from the island to its place among those of all levels
uniform vec4 _BloodColor = vec4(1, 0, 0, 1);

// Blood and soot that battles have left around a place. It changes so slowly from cell to cell that corners can tell it.
vec2 marksAt(vec3 world)
{
    if (_PaintTexVolume.y < 2) return vec2(0);
    vec3 at = world + _PaintTexOffset.xyz - 0.5;
    float level = clamp(floor(at.y), 0, _PaintTexVolume.y - 2);
    vec2 uv = (vec2(at.x + level * _PaintTexVolume.x, at.z) + 0.5) / _PaintTexSize.xy;
    return mix(texture(_PaintTex, uv).rg, texture(_PaintTex, uv + vec2(_PaintTexVolume.x / _PaintTexSize.x, 0)).rg, clamp(at.y - level, 0, 1));
}

vec3 painted(vec3 albedo, vec3 world, vec2 marks)
{
    // Splashes and clouds rather than cells. Soot lies thick around a house and ends well before the cells do that hold it.
    float ragged = noises(world.xz * 2.7 + world.y * 5).r - 0.5;
    albedo = mix(albedo, albedo * 0.3, 0.85 * smoothstep(0.4, 1.05, marks.g + 0.55 * ragged));
#ifdef _BLOOD_ON
    // Where many have fallen the ground is dull.
    albedo = mix(albedo, 0.55 * _BloodColor.rgb * (0.4 + 0.6 * albedo), 0.16 * smoothstep(0.3, 1, marks.r + 0.5 * ragged));
#endif
    return albedo;
}
