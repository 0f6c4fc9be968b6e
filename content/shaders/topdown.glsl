// An island from straight above: which way its ground faces, and in the opacity how much of it is there.
#include "common.glsl"

passed vec3 facing;

#ifdef VERTEX
void main()
{
    facing = directionToWorld(normal);
    gl_Position = toScreen(toWorld(position));
}
#else
void main() { result = vec4(normalize(facing) * 0.5 + 0.5, 1); }
#endif
