// The trail of a ship: two lines of foam that open behind it and fade.
// uv0: on which side of the trail a corner lies (−1, 1), and when the ship was there.
// uv1.x: how wide the trail begins; 0 where there is none.
// uv2: the place on the water. uv3: from there to the side.
#include "common.glsl"
#include "fog.glsl"
#pragma corners few
#pragma cull none
#pragma blend alpha

passed vec3 world;
passed vec3 at;             // across the trail in units, along it in seconds, and half its width
uniform vec4 _FoamColor = vec4(0.957, 0.953, 0.902, 1);
uniform float _LevelTime;
const float opening = 0.125, longest = 7;    // units a second, seconds

#ifdef VERTEX
void main()
{
    float age = _LevelTime - uv0.y, halfWidth = uv1.x + opening * age;
    if (age > longest) halfWidth = 0;    // there is no foam left, and what has no width costs nothing
    at = vec3(uv0.x * halfWidth, age, halfWidth);
    world = vec3(uv2.x + uv3.x * halfWidth, _WaterLevel + 0.004, uv2.y + uv3.y * halfWidth);
    gl_Position = uv1.x > 0 ? toScreen(world) : vec4(0, 0, 2, 1);
}
#else
// One line of foam, thick where it begins, that breaks up as it gets older.
float line(float place, float width, float gaps)
{
    float soft = fwidth(at.x) + 0.002, age = at.y / longest;
    float wide = width * pow(max(0, 1 - age), 0.8) * (0.55 + 0.9 * min(1, age * 7));
    float wobble = 0.012 * sin(at.y * 2.7 + sign(at.x));
    float broken = smoothstep(gaps - 0.1, gaps + 0.1, noise(vec2(at.y * 1.6 + 9 * sign(at.x), place * 50)) + 0.3 * (1 - age));
    return smoothstep(wide + soft, wide - soft, 2 * abs(abs(at.x) - place + wobble)) * broken;
}

void main()
{
    if (seenInMirror()) discard;
    float foam = max(line(at.z - 0.03, 0.036, 0.1), 0.8 * line(at.z * 0.45, 0.022, 0.5));
    foam *= 0.9 * smoothstep(longest, 0.5 * longest, at.y);
    result = vec4(mix(_FoamColor.rgb * hourlight(), fogColour(gl_FragCoord.xy), fogAmount(world)), foam);
}
#endif
