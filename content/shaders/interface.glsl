// Pictures and letters. With _MASK only what is really there leaves its mark for the things inside.
#include "interface-vertex.glsl"
#pragma corners few

#ifdef FRAGMENT
// Pictures can be darkened and greyed: uv3 says how much of their brightness and saturation is missing, below zero.
vec3 toned(vec3 colour)
{
    return mix(vec3(max(max(colour.r, colour.g), colour.b)), colour, detail3.y + 1) * (detail3.x + 1);
}

void main()
{
    result = texture(_MainTex, uv) * tint;
    result.rgb = toned(result.rgb);
#ifdef _MASK
    if (result.a < 0.5) discard;
#endif
}
#endif
