// How much of the sky each place on the land sees, for developers: right of _Split as the island's baker found it, left of it as rays found
// it for each corner.
#include "common.glsl"
#include "baked.glsl"

passed float own;
passed vec3 facing;
passed vec3 world;
uniform float _Split;   // pixels from the left

#ifdef VERTEX
void main()
{
    own = colour.r;
    facing = directionToWorld(normal);
    world = toWorld(position);
    gl_Position = toScreen(world);
    gl_Position.z -= 0.0005 * gl_Position.w;   // in front of the land itself
}
#else
void main()
{
    float open = gl_FragCoord.x < _Split ? own : bakedLight(world + 0.085 * normalize(facing)).x;
    result = vec4(vec3(open) * (abs(gl_FragCoord.x - _Split) < 1.5 ? 0.2 : 1), 1);
}
#endif
