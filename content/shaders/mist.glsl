// Long soft shreds of mist over the water, in the fog's own colour.
#include "common.glsl"
#include "billboard.glsl"
#include "fog.glsl"
#pragma corners few
#pragma cull none
#pragma blend alpha

passed vec2 place;    // -1 to 1 in the shred
passed float luck;
passed float thickness;
passed vec2 below;    // the place on the water under it
uniform sampler2D _TopdownTex;    // an island from straight above; its opacity is 1 where there is land
uniform float _TopdownReach;      // from its middle to its edges. 0: there is no island

#ifdef VERTEX
void main()
{
    place = uv3;
    luck = uv2.y;
    thickness = colour.a;
    below = (toWorld(position) + transpose(mat3(_View))[0] * uv1.x).xz;
    gl_Position = toScreen(billboard(uv1));
}
#else
void main()
{
    float frayed = cloudNoise(place * vec2(2.6, 0.9) + vec2(luck * 91 + _Time.y * 0.03, luck * 37)) - 0.5;
    float soft = smoothstep(1, 0, length(place) + frayed * 0.9);
    if (_TopdownReach > 0) soft *= 1 - texture(_TopdownTex, below / _TopdownReach * 0.5 + 0.5).a;    // it lies on the water only
    result = vec4(fogColour(gl_FragCoord.xy), soft * soft * thickness);
}
#endif
