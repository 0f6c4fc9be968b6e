// Soft puffs with a light side towards the sun and a dark one.
#include "common.glsl"
#include "billboard.glsl"
#include "noise.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 place;    // -1 to 1 in the puff, as its picture stands
passed vec3 round;    // the same as a way from its middle, as the viewer sees it
passed vec4 tint;
passed float luck;
uniform vec4 _Shade = vec4(0.6, 0.55, 0.65, 1);    // what is left of the colour on the dark side
uniform float _FogVeil;
uniform vec3 _SunDirection = vec3(-0.84, 0.53, 0.11);
uniform vec4 _SunColour = vec4(1, 0.839, 0.596, 1);
uniform vec4 _AmbientUp = vec4(0.533, 0.576, 0.659, 1);

#ifdef VERTEX
void main()
{
    place = uv3;
    round = vec3(uv1 / max(length(uv1), 0.0001) * length(uv3), 0);
    tint = colour;
    luck = uv2.y;
    gl_Position = toScreen(billboard(uv1));
}
#else
void main()
{
    // Bulges make the edge uneven and the light side lumpy.
    float bulges = cloudNoise(place * 1.6 + luck * 97) - 0.5;
    float r = length(place) + bulges * 0.55;
    vec3 normal = vec3(round.xy, -sqrt(max(0, 1 - dot(round.xy, round.xy))));
    vec3 sun = mat3(_View) * _SunDirection;
    float light = smoothstep(-0.5, 0.7, dot(normal, sun) + bulges);
    vec3 hour = min(_AmbientUp.rgb + 0.5 * _SunColour.rgb, vec3(1));   // smoke is not white at night
    result = vec4(tint.rgb * hour * mix(_Shade.rgb, vec3(1), light), tint.a * (1 - _FogVeil) * smoothstep(1, 0.25, r));
}
#endif
