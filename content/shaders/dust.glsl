// Puffs of dust below running feet. Each moves and fades by itself, from where and when it rose.
// position: where it rose. tangent: how fast, and in w when, by the wind's clock. uv0: the corner, -1 or 1. uv1: what makes one differ from the next.
#include "common.glsl"
#include "fog.glsl"
#include "puff.glsl"
#include "wind.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 place;
passed vec3 world;
passed float luck;
passed float left;      // of its life, from 1 to 0
uniform float _SnowAmount;

#ifdef VERTEX
void main()
{
    place = uv0;
    luck = uv1.x;
    float age = (_WindTime - tangent.w) / mix(0.8, 1.5, uv1.y);
    left = age >= 0 ? 1 - age : 0;
    float way = 0.04 * (1 - exp(-6 * age));     // the air soon takes its pace
    world = position + tangent.xyz * way + windAt(position) * 0.06 * age * age + vec3(0, 0.03 + 0.07 * sqrt(max(age, 0)), 0);
    float radius = left > 0 ? mix(0.03, 0.1, sqrt(age)) * mix(0.8, 1.25, luck) : 0;
    mat3 viewer = transpose(mat3(_View));
    gl_Position = toScreen(world + (viewer[0] * uv0.x + viewer[1] * uv0.y) * radius - 0.1 * viewer[2]);
}
#else
void main()
{
    float thick, light = puff(place, place, luck, thick);
    float sand = smoothstep(0.3, 0.8, groundAt(world).a);
    vec3 dust = mix(mix(vec3(0.80, 0.74, 0.58), vec3(0.97, 0.91, 0.74), sand), vec3(0.95, 0.97, 1), _SnowAmount);
    vec3 colour = dust * hourlight() * mix(vec3(0.82, 0.80, 0.86), vec3(1), light);
    result = vec4(mix(colour, fogColour(gl_FragCoord.xy), fogAt(-0.2, world.y)), 0.85 * thick * smoothstep(0, 0.7, left));
}
#endif
