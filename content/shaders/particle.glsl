// Particles and trails: their picture by their colour. With _ADDED they shine. With _FIGHT_ON they are seen before the people who fight.
#include "common.glsl"
#include "billboard.glsl"
#pragma corners few
#pragma cull none
#pragma blend alpha
#pragma blend add if _ADDED

passed vec2 uv;
passed vec4 tint;
uniform sampler2D _MainTex;

#ifdef VERTEX
void main()
{
    uv = uv0;
    tint = colour;
    vec3 world = billboard(uv1);
#ifdef _FIGHT_ON
    const float beforePeople = 0.4;
    world -= beforePeople * transpose(mat3(_View))[2];
#endif
    gl_Position = toScreen(world);
}
#else
void main() { result = texture(_MainTex, uv) * tint; }
#endif
