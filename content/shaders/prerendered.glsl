// A picture of something that was drawn by itself on a clear ground: its colours are as faint as it is there.
#include "interface-vertex.glsl"
#pragma corners few
#pragma blend premultiplied

#ifdef FRAGMENT
void main()
{
    result = texture(_MainTex, uv) * vec4(tint.rgb * tint.a, tint.a);
#ifdef _MASK
    if (result.a < 0.5) discard;
#endif
}
#endif
