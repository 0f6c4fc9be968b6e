// Leaves new particles in a texture that holds the state of all.
#include "common.glsl"
#pragma depth off

passed vec2 uv;
uniform sampler2D _MainTex;

#ifdef VERTEX
void main()
{
    uv = uv0;
    gl_Position = toScreen(toWorld(position));
}
#else
void main()
{
    result = texture(_MainTex, uv);
    if (result.a == 0) discard;
}
#endif
