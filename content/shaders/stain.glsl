// What has seeped into the ground.
// position: a corner on the ground. colour.a: what it is on: ground or a deck.
#include "common.glsl"
#include "baked.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend alpha
#pragma queue 2390

passed vec2 uv;
passed float ground;
passed vec3 world;
uniform sampler2D _MainTex;
#ifdef VERTEX
void main()
{
    uv = uv0;
    ground = colour.a;
    world = toWorld(position) + vec3(0, 0.05, 0);
    gl_Position = toScreen(world - transpose(mat3(_View))[2] * 0.1);    // below the corpses
}
#else
void main()
{
    if (seenInMirror()) discard;
    vec4 drawn = texture(_MainTex, uv);
    vec2 light = mix(vec2(1), bakedLight(world + vec3(0, 0.12, 0)), min(1, 2 * ground));
    vec3 lit = drawn.rgb * (airlight(1) * mix(0.75, 1, light.x) + 0.6 * sunlight(1) * light.y);
    result = vec4(lit, 0.6 * drawn.a * (1 - fogAt(-0.2, world.y)));
}
#endif
