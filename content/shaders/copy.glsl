// Fills a target with a texture, as it is. From one of twice the size it takes the mean of four pixels each.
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
#ifdef _STAMP
    if (result.a == 0) discard;   // leaves what was there
#endif
#ifdef _OPAQUE
    result.a = 1;   // shaders of the world use it for other things
#endif
}
#endif
