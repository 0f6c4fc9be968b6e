// Fills a target with a texture of twice its size: between four pixels the device gives their mean.
// Opaque, since shaders of the world use the opacity for other things.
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
void main() { result = vec4(texture(_MainTex, uv).rgb, 1); }
#endif
