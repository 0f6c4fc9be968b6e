// A flat, slightly darker mirror with thin level strokes of light on it.
#include "common.glsl"
#include "fog.glsl"

passed vec3 world;
uniform vec4 _SeaColour = vec4(0.094, 0.227, 0.282, 1);
uniform vec4 _MirroredSky = vec4(0.325, 0.494, 0.537, 1);
uniform vec4 _Foam = vec4(0.957, 0.953, 0.902, 1);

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

void main()
{
    vec3 fog = fogColour(gl_FragCoord.xy);
    vec2 at = acrossView(world);
    vec3 mirror = mix(_MirroredSky.rgb, fog, 0.3);
    vec3 sea = mix(_SeaColour.rgb, mirror, 0.62);
    // Wide calm shades, where a breath of wind goes over the water.
    sea = mix(sea, _SeaColour.rgb, 0.25 * smoothstep(0.5, 0.8, cloudNoise(at * vec2(0.12, 0.7) + vec2(-_Time.x * 0.03, 5))));
    float light = strokes(at, vec2(2.6, 0.34), 0.34, 0.035) + 0.55 * strokes(at + vec2(5, 0.1), vec2(4.2, 1.1), 0.25, 0.09);
    sea = mix(sea, mix(_Foam.rgb, fog, 0.5), 0.28 * min(light, 1));
    result = vec4(mix(sea, fog, fogAmount(world)), 1);
}
#endif
