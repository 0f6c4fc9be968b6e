// What lies on the ground to show the player something.
#include "fog.glsl"

passed vec3 world;

#ifdef VERTEX
// People walk a little below the ground that is seen, by more where it bulges. So what lies there is drawn as if it were nearer.
vec4 laid(vec3 point)
{
    const float above = 0.05, nearer = 0.12;
    world = point + vec3(0, above, 0);
    vec3 ahead = transpose(mat3(_View))[2];
    return toScreen(world - ahead * nearer);
}
#endif
