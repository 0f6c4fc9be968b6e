// A longship in soft light and fog.
// uv2, uv3.x: its colour. colour.r: blood. colour.a: how open a corner lies, 1 in the free air.
// uv0.x: how far the wind moves it, for the sail.
// tangent: for an oar, the way from where it rests on the rail; w: on which side that is, or 0 for all that doesn't row.
#include "common.glsl"
#include "light.glsl"
#include "fog.glsl"

passed vec3 albedo;
passed vec3 facing;
passed vec3 world;
passed float air;
uniform float _OarsUp;       // 1: out of the water, and still
uniform float _Wind = 1;
uniform float _Dyed;         // 1 for what a soldier carries: colour is that of his clothes, which all white parts take

#ifdef VERTEX
const float stroke = 1.6;    // seconds

vec3 rowed(vec3 rest, vec3 arm, float side)
{
    float phase = _Time.x * 6.2832 / stroke;
    float back = (0.3 * sin(phase) - 0.12) * (1 - _OarsUp), lift = mix(0.1 * max(0, cos(phase)), 0.5, _OarsUp);
    arm = vec3(arm.x * cos(back) + arm.z * sin(back), arm.y, arm.z * cos(back) - arm.x * sin(back) * side);
    return rest + vec3(arm.x * cos(lift) - side * arm.y * sin(lift), arm.y * cos(lift) + side * arm.x * sin(lift), arm.z);
}

void main()
{
    albedo = vec3(uv2, uv3.x);
    if (_Dyed != 0 && albedo == vec3(1)) albedo = colour.rgb;
#ifdef _BLOOD_ON
    if (_Dyed == 0) albedo = mix(albedo, vec3(0.45, 0.11, 0.1), 0.75 * colour.r);
#endif
    air = max(colour.a, _Dyed);
#ifdef _BACK_ON              // of a sail, which lies in its own shade
    albedo *= 0.86;
    facing = directionToWorld(vec3(-normal.x, normal.y, -normal.z));
    vec3 at = position;
#else
    facing = directionToWorld(normal);
    vec3 at = tangent.w == 0 ? position : rowed(position - tangent.xyz, tangent.xyz, tangent.w);
#endif
    world = toWorld(at) + facing * 0.022 * _Wind * uv0.x * sin(_Time.x * 2.3 + 4 * uv0.x + 3 * position.x);
    gl_Position = toScreen(world);
}
#else
void main()
{
    vec3 shade = lit(albedo, normalize(facing), air, air);
    result = vec4(mix(shade, fogColour(gl_FragCoord.xy), fogAmount(world)), mirrored(world));
}
#endif
