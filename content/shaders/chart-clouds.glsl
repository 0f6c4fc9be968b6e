// Clouds on the sea chart: a bank of round puffs with lines inside along its rim, as islands have them along their shores.
// uv: the place, in units of the map. uv1: how much of the sea is hidden there.
#include "interface-vertex.glsl"

uniform vec4 _Time;
uniform vec4 _ChartSea = vec4(0.773, 0.816, 0.776, 1);

#ifdef FRAGMENT
const vec3 ink = vec3(0.114, 0.169, 0.212);
const float size = 6.5;

vec2 hashOf(vec2 at) { return fract(sin(vec2(dot(at, vec2(12.9898, 78.233)), dot(at, vec2(39.346, 11.135)))) * 43758.547); }

void main()
{
    float time = _Time.x;
    vec2 at = vec2(uv.x + 0.2 * time, uv.y * 1.3) / size;
    float bays = 0.13 * sin(uv.y * 0.19 + 1.3) + 0.09 * sin(uv.y * 0.43 - uv.x * 0.2 + time * 0.05);
    float cover = smoothstep(0.3, 0.9, detail1.x + bays * smoothstep(0, 0.4, detail1.x));
    float inside = -1;
    for (float row = -1; row <= 1; row++)
        for (float column = -1; column <= 1; column++)
        {
            vec2 corner = floor(at) + vec2(column, row), luck = hashOf(corner);
            vec2 middle = corner + 0.5 + 0.3 * (luck.yx - 0.5) + 0.05 * sin(time * 0.4 + luck * 40);
            inside = max(inside, (0.66 + 0.3 * luck.x) * min(cover * 1.8, 1) - 0.1 - distance(at, middle));
        }
    inside = max(inside, 2 * cover - 1);
    float pixel = fwidth(at.y);
    vec3 away = abs(inside - vec3(0, 0.09, 0.21)) / pixel;
    float line = dot(clamp(1.3 - away, 0, 1), vec3(0.42, 0.16, 0.09));
    float bank = clamp(0.5 + inside / pixel, 0, 1) * step(0.01, cover);
    vec3 mist = mix(_ChartSea.rgb, vec3(1), 0.5 - 0.2 * cover);
    result = vec4(mix(mist, ink, line), max(0.92 * bank, line * step(0.01, cover))) * tint;
}
#endif
