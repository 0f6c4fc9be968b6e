// Long soft shreds of mist over the water, in the fog's own colour.
#include "common.glsl"
#include "billboard.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 place;    // -1 to 1 in the shred
passed float luck;
passed float thickness;

#ifdef VERTEX
void main()
{
    place = uv3;
    luck = uv2.y;
    thickness = colour.a;
    gl_Position = toScreen(billboard(uv1));
}
#else
void main()
{
    float frayed = cloudNoise(place * vec2(2.6, 0.9) + vec2(luck * 91 + _Time.y * 0.03, luck * 37)) - 0.5;
    float soft = smoothstep(1, 0, length(place) + frayed * 0.9);
    result = vec4(fogColour(gl_FragCoord.xy), soft * soft * thickness);
}
#endif
