// The cloth of flags.
// uv2, uv3.x: where the corner is in the world. uv1.x: how far along the cloth, 0 to 1. colour: its hero's.
#include "common.glsl"
#include "person.glsl"
#pragma corners few
#pragma cull none
#pragma blend coverage

passed vec3 world;
passed vec3 hue;
passed float fold;      // -1 to 1: how the cloth is turned to the light
uniform float _WindTime;
uniform float _WindInterpolator;    // 1 in a storm

#ifdef VERTEX
void main()
{
    uv = uv0;
    // Waves run from the pole to the free end and grow on their way. Each colour has its own beat.
    hue = colour.rgb;
    float along = uv1.x, phase = along * 8.5 - _WindTime * 5.5 + dot(colour.rgb, vec3(7, 13, 29));
    float swing = mix(0.7, 1.1, _WindInterpolator) * smoothstep(0, 0.4, along);
    mat3 viewer = transpose(mat3(_View));   // right, up and ahead
    vec3 aside = 0.05 * viewer[0] * cos(phase);     // seen from its edge, the cloth still has folds
    world = vec3(uv2, uv3.x) + swing * (vec3(0, 0.032 * sin(phase), 0) + aside);
    fold = swing * cos(phase);
    gl_Position = toScreen(world + 0.02 * viewer[2]);   // behind its pole
}
#else
void main()
{
    vec4 drawn = texture(_MainTex, uv);
    vec2 cover = outlined(drawn.a);
    if (cover.y <= _LeastCover) discard;
    vec3 shade = mix(vec3(1), vec3(0.74, 0.76, 0.80), smoothstep(0.25, 0.4, fold));
    vec3 albedo = mix(ink, min(drawn.rgb * clearer(hue), 1) * shade, drawn.a);
    vec3 shown = shownPerson(albedo, cover.x / cover.y, bakedLight(world), world);
    float atSea = min(1, 8 * groundAt(world).g);    // with those who leave on a ship
    shown = mix(shown, fogColour(gl_FragCoord.xy), atSea * fogAmount(world));
    result = vec4(shown, seenInMirror() ? mirroredPerson(world) : cover.y);
}
#endif
