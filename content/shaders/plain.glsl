// Colour and texture without light. Solid, or see-through with _BLENDED; with _OVERLAY over all that was drawn before. With _BRONZE
// whatever is grey looks like bronze.
#include "common.glsl"
#pragma cull none
#pragma blend alpha if _BLENDED
#pragma depth off if _OVERLAY

passed vec2 uv;
passed vec4 tint;
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

#ifdef VERTEX
void main()
{
    uv = uv0;
    tint = colour;
    gl_Position = toScreen(toWorld(position));
}
#else
void main()
{
    result = texture(_MainTex, uv) * tint * _Color;
#ifdef _BRONZE
    float strongest = max(result.r, max(result.g, result.b)), weakest = min(result.r, min(result.g, result.b));
    float isGrey = smoothstep(0.7, 0.85, weakest / max(strongest, 0.01));
    result.rgb *= mix(vec3(1), vec3(0.95, 0.72, 0.45), isGrey);
#endif
}
#endif
