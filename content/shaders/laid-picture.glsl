// A picture that lies on the ground to show the player something. It glows by itself, and people stand on it.
#include "common.glsl"
#include "laid.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 uv;
passed vec4 tint;
uniform sampler2D _MainTex;

#ifdef VERTEX
void main()
{
    uv = uv0;
    tint = colour;
    gl_Position = laid(toWorld(position));
}
#else
void main()
{
    if (seenInMirror()) discard;
    result = texture(_MainTex, uv) * tint;
}
#endif
