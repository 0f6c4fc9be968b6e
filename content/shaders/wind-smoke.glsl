// Smoke that follows the wind around the houses. Each puff goes its way again and again.
// uv0: which way, and how far ahead of the others. uv1: the corner. uv2: luck.
#include "common.glsl"
#include "fog.glsl"
#include "puff.glsl"
#pragma corners few
#pragma cull none
#pragma blend alpha

passed vec2 place;
passed vec2 seen;
passed vec3 world;
passed float luck;
passed float thickness;
uniform sampler2D _PosTex;             // places on the eight ways, and how far along they lie
uniform vec4 _Bounds_Min;
uniform vec4 _Bounds_Max;
uniform float _TotalDistance = 1;
uniform float _Random;
uniform float _Fire;
uniform float _WindTime;
const vec3 smoke = vec3(0.36, 0.31, 0.38), shade = vec3(0.6, 0.55, 0.65);

#ifdef VERTEX
void main()
{
    // One after the other, each a little out of step.
    float way = fract((floor(uv0.x * 8) * 3 + uv0.y) / 8 + _WindTime * mix(0.16, 0.24, uv2.x) / max(_TotalDistance, 1) + _Random);
    // All ways begin alike, and part further on.
    vec4 now = textureLod(_PosTex, vec2(mix(0.5, 7.5, way) / 8, mix(0.35, uv0.x, 0.25 + 0.5 * way)), 0);
    world = mix(_Bounds_Min.xyz, _Bounds_Max.xyz, now.rgb);
    float size = mix(0.16, 0.7, way) * mix(0.6, 1.1, clamp(_Fire, 0, 1));
    place = uv1;
    seen = uv1 * 0.7071;
    luck = uv2.y;
    thickness = 0.62 * clamp(_Fire * 2, 0, 1) * smoothstep(0, 0.1, way) * smoothstep(1, 0.4, way);
    mat3 viewer = transpose(mat3(_View));
    gl_Position = toScreen(world + (viewer[0] * uv1.x + viewer[1] * uv1.y) * size);
}
#else
void main()
{
    float thick, light = puff(place, seen, luck, thick);
    vec3 colour = smoke * mix(shade, vec3(1), light) * (airlight(1) + 0.8 * sunlight(0));
    result = vec4(mix(colour, fogColour(gl_FragCoord.xy), fogAmount(world)), thickness * thick);
}
#endif
