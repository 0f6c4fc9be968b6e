// Clouds on the sea chart: a bank of round puffs with lines inside along its rim, as islands have them along their shores.
// uv: the place, in units of the map. uv1: the same on the texture, whose red says how much of the sea is hidden there. uv2: how far a
// unit reaches on it.
#include "interface-vertex.glsl"

uniform vec4 _Time;
uniform vec4 _ChartSea = vec4(0.773, 0.816, 0.776, 1);
uniform float _CloudOffset;

#ifdef FRAGMENT
const vec3 ink = vec3(0.114, 0.169, 0.212);
const vec2 size = vec2(6.5, 5);

vec2 hashOf(vec2 at)
{
    vec2 luck = fract(at * vec2(0.1031, 0.1137));
    luck += dot(luck, luck.yx + 33.33);
    return fract((luck.x + luck.y) * luck);
}

// The bank has bays and headlands.
float coverAt(vec2 place)
{
    float bay = abs(fract(place.y * 0.037 + place.x * 0.011) * 2 - 1);
    float hidden = textureLod(_MainTex, detail1 + (place - uv) * detail2, 0).r;
    return smoothstep(0.3, 0.85, hidden * (0.8 + 0.4 * bay * bay * (3 - 2 * bay)));
}

void main()
{
    vec2 drift = vec2(0.2 * _Time.x + 0.05 * _CloudOffset, 0), at = (uv + drift) / size;
    float cover = coverAt(uv), inside = 3 * cover - 2;
    for (float row = 0; row <= 1; row++)
        for (float column = 0; column <= 1; column++)
        {
            vec2 corner = floor(at - 0.5) + vec2(column, row), luck = hashOf(corner);
            vec2 middle = corner + 0.5 + 0.3 * (luck.yx - 0.5);
            float radius = (0.66 + 0.15 * luck.x) * smoothstep(0.15, 0.4, coverAt(middle * size - drift)) - 0.06;
            inside = max(inside, radius - distance(at, middle));
        }
    float pixel = fwidth(at.y);
    vec3 away = abs(inside - vec3(0, 0.09, 0.21)) / pixel;
    float line = dot(clamp(1.3 - away, 0, 1), vec3(0.42, 0.16, 0.09));
    float bank = clamp(0.5 + inside / pixel, 0, 1);
    vec3 mist = mix(_ChartSea.rgb, vec3(1), 0.5 - 0.2 * cover);
    result = vec4(mix(mist, ink, line), max(0.92 * bank, line)) * tint;
}
#endif
