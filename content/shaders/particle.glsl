// Particles and trails: their picture by their colour. With _ADDED they shine.
#include "common.glsl"
#include "billboard.glsl"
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
    gl_Position = toScreen(billboard(uv1));
}
#else
void main() { result = texture(_MainTex, uv) * tint; }
#endif
