// Solid things in soft light and fog. A corner's opacity says how open it lies: 1 in the free air, less in nooks.
#include "common.glsl"
#include "light.glsl"
#include "fog.glsl"

passed vec3 albedo;
passed vec3 facing;
passed vec3 world;
passed float air;
uniform vec4 _Color = vec4(1);
uniform vec4 _FogReach = vec4(100, 200, 0, 0);   // units from the middle of the world where fog begins, and where it is all

#ifdef VERTEX
void main()
{
    albedo = colour.rgb * _Color.rgb;
    facing = directionToWorld(normal);
    world = toWorld(position);
    air = colour.a;
    gl_Position = toScreen(world);
}
#else
void main()
{
    vec3 shade = lit(albedo, normalize(facing), air, air);
    result = vec4(mix(shade, fogColour(gl_FragCoord.xy), smoothstep(_FogReach.x, _FogReach.y, length(world.xz))), 1);
}
#endif
