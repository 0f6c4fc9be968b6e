// Shows what an ability is going to do, in the colours of its vertices: flat on the ground below all people, or with _OVERLAY over everything.
#include "common.glsl"
#include "laid.glsl"
#pragma cull none
#pragma blend alpha
#pragma depth off if _OVERLAY

passed vec4 tint;
uniform float _Alpha = 1;

#ifdef VERTEX
void main()
{
    tint = colour;
#ifdef _OVERLAY
    gl_Position = toScreen(toWorld(position));
#else
    gl_Position = laid(toWorld(position));
#endif
}
#else
void main()
{
    if (hidesSigns()) discard;
    result = vec4(tint.rgb, tint.a * _Alpha);
}
#endif
