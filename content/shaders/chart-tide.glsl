// The edge of the raiders' sea on the chart, as if engraved. uv: units of the chart, from the front to the right and up.
#include "interface-vertex.glsl"

uniform vec4 _Time;
uniform vec4 _Sea;             // the sea's colour where it isn't simply ink
uniform float _AlongFront;    // 1 for a strip that follows a bent front: there uv2 tells the place, and the lines are shorter

#ifdef FRAGMENT
const vec3 ink = vec3(0.114, 0.169, 0.212);
const float gap = 15, growth = 280;

float hashOf(float row) { return fract(sin(row * 12.9898) * 43758.547); }

void main()
{
    vec2 at = mix(uv, vec2(detail2.x * 1.7 - 200, detail2.y), _AlongFront);
    float time = _Time.x;
    at.x -= 46 * sin(at.y * 0.0052 + 0.8) + 26 * sin(at.y * 0.0131 + time * 0.11);
    at.y += 5 * sin(at.x * 0.021 + at.y * 0.006 - time * 0.42) + 2.5 * sin(at.x * 0.047 - at.y * 0.017 + time * 0.3);
    float row = floor(at.y / gap), luck = hashOf(row);
    float tip = 60 + 150 * luck + 12 * sin(time * 0.5 + luck * 40);
    float grown = clamp((tip - at.x) / growth, 0, 1);
    float halfWidth = gap * 0.58 * pow(grown, 0.85);   // in the end the lines overlap
    float away = abs(at.y - (row + 0.5) * gap), pixel = fwidth(uv.y);
    float line = clamp(0.5 + (halfWidth - away) / pixel, 0, 1) * clamp(2 * halfWidth / pixel, 0, 1);
    float shade = 0.5 * smoothstep(150, -200, at.x);   // between the lines
    result = vec4(_Sea.a > 0 ? _Sea.rgb : ink, tint.a * max(line, shade));
}
#endif
