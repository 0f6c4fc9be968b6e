// Nothing but the air: what the game shows until there is something to see.
#include "common.glsl"
#include "fog.glsl"
#pragma corners few
#pragma cull none

#ifdef VERTEX
void main() { gl_Position = toScreen(toWorld(position)); }
#else
void main() { result = vec4(fogColour(gl_FragCoord.xy), 1); }
#endif
