// Light that lamps and windows throw on the ground. uv0: -1 to 1 around the lamp. colour.a: whether it burns.
#include "common.glsl"
#include "fog.glsl"
#pragma corners few
#pragma cull none
#pragma blend add

passed vec2 place;
passed vec3 world;
passed float burning;
uniform float _Lamps;
uniform vec4 _Color = vec4(1, 0.62, 0.27, 1);

#ifdef VERTEX
void main()
{
    place = uv0;
    burning = colour.a;
    world = toWorld(position);
    gl_Position = _Lamps > 0 ? toScreen(world) : vec4(0, 0, 2, 1);
}
#else
void main()
{
    float near = max(0, 1 - length(place));
    result = vec4(_Color.rgb, 0.75 * burning * _Lamps * near * near * (3 - 2 * near) * (1 - fogAmount(world)) * mirrored(world));
}
#endif
