// Plain colours over everything that was drawn before.
#include "common.glsl"
#pragma cull none
#pragma blend alpha
#pragma depth off

passed vec4 tint;

#ifdef VERTEX
void main()
{
    tint = colour;
    gl_Position = toScreen(toWorld(position));
}
#else
void main() { result = tint; }
#endif
