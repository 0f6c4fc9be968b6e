// Fills a target with a texture, as it is.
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
void main() { result = texture(_MainTex, uv); }
#endif
