// The sea where the fog has closed over it. It is drawn first, so that nobody works out the water below.
#include "common.glsl"
#include "fog.glsl"
#pragma corners few
#pragma queue 1990

#ifdef VERTEX
void main()
{
    // Of the merged water only the band around it counts. Its inner edge keeps as far from the land as the fog does.
    vec3 world = toWorld(position);
    world.xz += sign(world.xz) * wayIntoFog();
    gl_Position = uv0.x > 0 ? vec4(0) : toScreen(world);
}
#else
void main() { result = vec4(fogColour(gl_FragCoord.xy), 1); }
#endif
