// People: flat pictures, upright, whose cloth takes the colours of their squad.
// position: the foot. normal, tangent: right and up. uv1: the corner from the foot.
// colour: r and g say where the squad's colours lie in _PartTex, b how badly somebody is hurt, a what ground he stands on.
#include "common.glsl"
#include "baked.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend coverage

passed vec2 uv;
passed vec4 state;
passed vec3 foot;
passed vec3 world;
uniform sampler2D _MainTex;
uniform sampler2D _PartTex;
uniform vec4 _SelectionColor;   // a: how much
uniform float _Hover;

#ifdef VERTEX
void main()
{
    uv = uv0;
    state = colour;
    foot = toWorld(position);
    world = foot + directionToWorld(normal) * uv1.x + directionToWorld(tangent.xyz) * uv1.y;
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
    vec2 cell = state.gr;
    vec3 squad = mix(texture(_PartTex, cell + vec2(0.1, 0.05)).rgb, texture(_PartTex, cell + vec2(0.02, 0.05)).rgb, smoothstep(0.7, 0.9, albedo.r));
    albedo = mix(albedo, squad, cloth);
    vec2 light = bakedLight(foot + vec3(0, 0.12, 0));
    albedo *= vec3(0.80, 0.84, 0.90) * mix(mix(_AmbientCorner.rgb, vec3(1), 0.45), vec3(1), light.x) + vec3(0.26, 0.20, 0.10) * light.y;
    albedo = mix(albedo, _SelectionColor.rgb, 0.3 * _SelectionColor.a) * (1 + 0.15 * _Hover);
    result = vec4(mix(albedo, fogColour(gl_FragCoord.xy), fogAt(-0.2, world.y)), drawn.a * mirrored(world));
}
#endif
