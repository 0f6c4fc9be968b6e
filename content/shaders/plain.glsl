// Colour and texture without light. Solid, or see-through with _BLENDED; with _OVERLAY over all that was drawn before.
#include "common.glsl"
#pragma cull none
#pragma blend alpha if _BLENDED
#pragma depth off if _OVERLAY

passed vec2 uv;
passed vec4 tint;
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

#ifdef VERTEX
void main()
{
    uv = uv0;
    tint = colour;
    gl_Position = toScreen(toWorld(position));
}
#else
void main() { result = texture(_MainTex, uv) * tint * _Color; }
#endif
