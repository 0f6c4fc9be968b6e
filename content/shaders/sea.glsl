// A flat, slightly darker mirror with thin level strokes of light on it.
#include "common.glsl"
#include "fog.glsl"
#pragma corners few
// After the land, since what that hides needs no painting
#pragma queue 2380

passed vec3 world;
uniform vec4 _MirrorColor = vec4(0.094, 0.227, 0.282, 1);     // of deep water
uniform vec4 _MirrorColor2 = vec4(0.094, 0.227, 0.282, 1);    // the same with the clouds in it
uniform vec4 _MirroredSky = vec4(0.325, 0.494, 0.537, 1);
uniform sampler2D _Mirror;    // what stands above the water, upside down; its opacity says how clearly it shows
uniform vec4 _Shallow = vec4(0.341, 0.604, 0.573, 1);
uniform vec4 _FoamColor = vec4(0.957, 0.953, 0.902, 1);

#ifdef VERTEX
void main()
{
    world = toWorld(position);
    gl_Position = toScreen(world);
}
#else

// Strokes shaped like lenses, each in a cell of its own, coming and going. share: of the cells that have one.
float strokes(vec2 at, vec2 cell, float share, float thickness)
{
    vec2 grid = at / cell;
    float row = floor(grid.y);
    grid.x += hashOf(vec2(row, 7)) * 13 + _Time.x * 0.02 * (hashOf(vec2(row, 3)) - 0.3);
    vec2 id = vec2(floor(grid.x), row);
    float luck = hashOf(id), second = hashOf(id + 101);
    if (luck > share) return 0.0;
    vec2 inside = fract(grid) - 0.5;
    float halfLength = mix(0.12, 0.42, second);
    float lens = 1 - pow(abs(inside.x) / halfLength, 2);
    float edge = fwidth(at.y);
    float away = abs(inside.y - (second - 0.5) * 0.5) * cell.y;
    float glow = 0.5 + 0.5 * sin(_Time.x * mix(0.25, 0.55, second) + luck * 400);
    return smoothstep(-edge, edge, thickness * mix(0.5, 1, hashOf(id + 33)) * lens - away) * smoothstep(0.1, 0.9, glow);
}

// A line of foam along the shore, which comes and goes with the waves. whole: how much of it there is at a time.
float foamLine(float way, float at, float width, float whole, float luck)
{
    float edge = 0.7 * fwidth(way) + 0.006;
    float broken = smoothstep(1 - whole, 1.15 - whole, luck);
    return smoothstep(width + edge, width - edge, abs(way - at) * 2) * broken;
}

// The mirror's picture trembles sideways only, each level band by itself.
vec4 mirrorAt(vec2 at, float most)
{
    const float depth = 0.1;
    float shift = (noise(vec2(at.y / depth, _Time.x * 0.7)) - 0.5) * 2 * most * (0.8 + 0.5 * sin(at.y * 4.1 + _Time.x * 0.3));
    vec3 right = transpose(mat3(_View))[0] * shift;
    vec2 screen = gl_FragCoord.xy * _TargetSize.zw;
    return texture(_Mirror, vec2(screen.x + (_ViewProjection * vec4(right, 0)).x * 0.5, 1 - screen.y));
}

void main()
{
    vec3 fog = fogColour(gl_FragCoord.xy);
    vec2 at = acrossView(world);
    vec4 ground = groundAt(world);
    vec4 above = mirrorAt(at, mix(0.023, 0.07, ground.r));
    vec3 mirror = mix(mix(_MirroredSky.rgb, fog, 0.3), above.rgb, above.a);
    vec3 deep = mix(_MirrorColor.rgb, _MirrorColor2.rgb, 0.2);
    vec3 sea = mix(deep, mirror, 0.62);
    sea = mix(sea, _Shallow.rgb, 0.75 * smoothstep(0, 0.9, ground.a));
    // Wide calm shades, where a breath of wind goes over the water.
    sea = mix(sea, deep, 0.25 * smoothstep(0.5, 0.8, noises(at * vec2(0.08, 0.46) - vec2(_Time.x * 0.02, 0)).a));
    float light = strokes(at, vec2(2.6, 0.34), 0.34, 0.035) + 0.55 * strokes(at + vec2(5, 0.1), vec2(4.2, 1.1), 0.25, 0.09);
    sea = mix(sea, mix(_FoamColor.rgb, fog, 0.5), 0.28 * min(light, 1));
    if (ground.r < 0.6)
    {
        float beach = smoothstep(0.3, 0.8, ground.a);
        vec4 waves = noises(world.xz * 1.9 + vec2(_Time.x * 0.07, 0));
        float luck = waves.g;
        float way = ground.r + 0.05 * (waves.b - 0.5) - 0.015 * sin(_Time.x * 0.8);
        float foam = smoothstep(0.02, -0.02, way - mix(0.035, 0.1, beach));
        foam = max(foam, 0.75 * foamLine(way, mix(0.15, 0.24, beach), 0.032, 0.55, luck));
        foam = max(foam, 0.5 * foamLine(way, mix(0.3, 0.42, beach), 0.022, 0.4, 1 - luck));
        sea = mix(sea, _FoamColor.rgb, foam);
    }
    result = vec4(mix(faded(sea), fog, fogAmount(world)), 1);
}
#endif
