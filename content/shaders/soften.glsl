// Fills a target with a texture of the same size, each point mixed with those around it.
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
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec4 sum = vec4(0);
    // Between four points each, so that nine looks cover sixteen of them.
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
            sum += texture(_MainTex, uv + vec2(x, y) * 1.2 * texel) * float((2 - abs(x)) * (2 - abs(y)));
    result = vec4(sum.rgb / 16.0, 1);
}
#endif
