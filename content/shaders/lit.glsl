// Solid things in soft light and fog. A corner's opacity says how open it lies: 1 in the free air, less in nooks.
#include "common.glsl"
#include "light.glsl"
#include "fog.glsl"

passed vec3 albedo;
passed vec3 facing;
passed vec3 world;
passed float air;
passed float shadow;
uniform vec4 _Color = vec4(1);
uniform float _Shadowed;    // 1 where uv1.x says how much of the sun other things keep off

#ifdef VERTEX
void main()
{
    albedo = colour.rgb * _Color.rgb;
    facing = directionToWorld(normal);
    world = toWorld(position);
    air = colour.a;
    shadow = uv1.x * _Shadowed;
    gl_Position = toScreen(world);
}
#else
void main()
{
    vec3 shade = lit(albedo, normalize(facing), air, air * (1 - shadow));
    result = vec4(mix(shade, fogColour(gl_FragCoord.xy), fogAmount(world)), mirrored(world));
}
#endif
