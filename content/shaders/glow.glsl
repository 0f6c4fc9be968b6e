// Light in the air around lamps and windows.
#include "common.glsl"
#include "billboard.glsl"
#include "fog.glsl"
#pragma cull none
#pragma depth off
#pragma blend add

passed vec2 place;
passed vec3 world;
uniform float _Lamps;
uniform vec4 _Color = vec4(1, 0.62, 0.27, 1);

#ifdef VERTEX
void main()
{
    place = uv3;
    world = toWorld(position);
    gl_Position = toScreen(billboard(uv1));
}
#else
void main()
{
    float near = max(0, 1 - length(place));
    result = vec4(_Color.rgb, 0.42 * _Lamps * near * near * (1 - fogAmount(world)) * mirrored(world));
}
#endif
