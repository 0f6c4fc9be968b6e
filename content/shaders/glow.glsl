// Light that lamps and windows throw on the ground. uv0: -1 to 1 around the lamp.
#include "common.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend add

passed vec2 place;
passed vec3 world;
uniform float _Lamps;
uniform vec4 _Color = vec4(1, 0.62, 0.27, 1);

#ifdef VERTEX
void main()
{
    place = uv0;
    world = toWorld(position);
    gl_Position = toScreen(world);
}
#else
void main()
{
    float near = max(0, 1 - length(place));
    result = vec4(_Color.rgb, 0.75 * _Lamps * near * near * (3 - 2 * near) * (1 - fogAmount(world)) * mirrored(world));
}
#endif
