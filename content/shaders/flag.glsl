// Flags: the cloth and the pole that carries it. With _MIRROR_ON as the water shows them.
// Of the cloth: uv2 and uv3.x say where its corners are in the world, uv1.x how far along they are, 0 to 1, and colour is its dye.
// Of the pole: position is its foot, normal the way it stands, uv1 a corner from the foot in units, and uv3.y is 0.
#include "common.glsl"
#include "billboard.glsl"
#include "person.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend coverage

passed vec2 uv;
passed vec3 dye;
passed vec3 world;
passed float fold;      // −1 to 1: how the cloth is turned to the light
uniform sampler2D _MainTex;
uniform vec4 _SelectionColor;   // a: how much
uniform float _Hover;
uniform float _WindTime;
uniform float _WindInterpolator;    // 1 in a storm

#ifdef VERTEX
void main()
{
    uv = uv0;
    dye = colour.rgb;
    fold = 0;
    if (uv3.y > 0.5)
    {
        // Waves run from the pole to the free end and grow on their way. Each dye has its own beat.
        float along = uv1.x;
        float phase = along * 8.5 - _WindTime * 5.5 + dot(dye, vec3(7, 13, 29));
        float swing = mix(0.7, 1.1, _WindInterpolator) * smoothstep(0, 0.5, along);
        world = vec3(uv2, uv3.x) + vec3(0, 0.032 * swing * sin(phase), 0);
        fold = swing * cos(phase);
    }
    else world = billboard(uv1);
    gl_Position = toScreen(world);
}
#else
void main()
{
    vec4 drawn = texture(_MainTex, uv);
    if (drawn.a < 0.02) discard;
    vec3 albedo = drawn.rgb / max(drawn.a, 0.01);
    // Purple is cloth: light or dark.
    float cloth = smoothstep(0.1, 0.3, min(albedo.r, albedo.b) - albedo.g);
    float shade = max(smoothstep(0.9, 0.7, albedo.r), smoothstep(0.25, 0.4, fold));
    albedo = mix(albedo, dye * mix(vec3(1), vec3(0.74, 0.76, 0.80), shade), cloth);
    albedo = litPerson(albedo, world);
    albedo = mix(albedo, _SelectionColor.rgb, 0.3 * _SelectionColor.a) * (1 + 0.15 * _Hover);
    float clear = 1;
#ifdef _MIRROR_ON
    clear = exp(-0.96 * max(world.y - _SeaLevel, 0)) * step(_SeaLevel, world.y);
#endif
    result = vec4(mix(albedo, fogColour(gl_FragCoord.xy), fogAt(-0.2, world.y)), drawn.a * clear);
}
#endif
