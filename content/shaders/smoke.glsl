// Puffs of smoke, dust and steam.
#include "common.glsl"
#include "billboard.glsl"
#include "puff.glsl"
#pragma corners few
#pragma cull none
#pragma blend alpha

passed vec2 place;
passed vec2 seen;
passed vec4 tint;
passed float luck;
uniform vec4 _Shade = vec4(0.6, 0.55, 0.65, 1);    // what is left of the colour on the dark side
uniform float _FogVeil;

#ifdef VERTEX
void main()
{
    place = uv3;
    seen = uv1 / max(length(uv1), 0.0001) * length(uv3);
    tint = colour;
    luck = uv2.y;
    gl_Position = toScreen(billboard(uv1));
}
#else
void main()
{
    float thick, light = puff(place, seen, luck, thick);
    result = vec4(tint.rgb * hourlight() * mix(_Shade.rgb, vec3(1), light), tint.a * (1 - _FogVeil) * thick);
}
#endif
