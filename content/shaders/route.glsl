// The way that a squad goes, in round dots that lie on the ground.
// position: the middle of a dot. uv0: a corner of the square in which it lies. uv1.x: how far it is from there to the end.
#include "common.glsl"
#include "laid.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 at;
passed float shown;
uniform vec4 _Color = vec4(1);
uniform float _NavDist;    // what is left of the way
uniform float _Fill = 1;
uniform float _Shade = 0.3;
uniform float _Radius;     // 1 while the squad is chosen

#ifdef VERTEX
void main()
{
    shown = smoothstep(0, 0.35, _NavDist - uv1.x);   // the squad eats them up
    float size = mix(0.045, 0.055, _Radius) * (0.4 + 0.6 * shown);
    at = uv0 * 2;
    gl_Position = laid(toWorld(position) + vec3(uv0.x, 0, uv0.y) * 2 * size);
}
#else
void main()
{
    if (hidesSigns()) discard;
    float away = length(at), soft = fwidth(away);
    float dot = smoothstep(1, 1 - soft, away), shade = _Shade * smoothstep(1.4, 0.8, away);
    float opacity = mix(shade, 1, dot * _Fill);
    result = vec4(mix(vec3(0.11, 0.17, 0.21), _Color.rgb, dot * _Fill / max(opacity, 0.01)), opacity * shown * (1 - fogAt(-0.2, world.y)));
}
#endif
