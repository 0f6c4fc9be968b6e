// Pictures, panels and letters. With _MASK only what is really there leaves its mark for the things inside.
#include "interface-vertex.glsl"

#ifdef FRAGMENT
void main()
{
    result = texture(_MainTex, uv) * tint;
#ifdef _MASK
    if (result.a < 0.5) discard;
#endif
}
#endif
