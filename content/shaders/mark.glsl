// Marks where a squad is going: a ring that lies on the ground, with a breath of its colour inside.
// uv1: the place in its cell, 0 to 1.
#include "common.glsl"
#include "laid.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 at;
uniform vec4 _Color = vec4(1);
uniform float _Outline;
uniform float _Fill;
uniform float _Shade;

#ifdef VERTEX
void main()
{
    at = uv1 - 0.5;
    gl_Position = laid(toWorld(position));
}
#else
void main()
{
    if (hidesSigns()) discard;
    const float radius = 0.39, width = 0.02;
    float distance = length(at), away = abs(distance - radius), soft = 0.7 * fwidth(distance);
    float ring = max(_Outline * smoothstep(width + soft, width - soft, away), 0.15 * _Fill * step(distance, radius));
    float shade = _Shade * smoothstep(0.09, 0.01, away);
    float opacity = max(ring, shade);
    if (opacity * _Color.a < 0.02) discard;
    result = vec4(mix(vec3(0.11, 0.17, 0.21), _Color.rgb, ring / opacity), _Color.a * opacity * (1 - fogAt(-0.2, world.y)));
}
#endif
