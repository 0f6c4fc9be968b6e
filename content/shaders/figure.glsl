// People: flat pictures that stand upright, each with one outline around it, in clothes of their squad's colours.
// position: the foot. tangent: up. uv1: the corner from the foot. uv2.x: what makes one differ from the next.
// _MARK_ON: it is no person but what his blade leaves in the air.
// _LYING_ON: the mesh is a corpse on the ground, and the colour's b says whether he lies where a squad stands.
// colour: r and g say where the squad's colours lie in _PartTex, b how badly somebody is hurt, a what he stands on: ground or a deck.
#include "common.glsl"
#include "person.glsl"
#include "dress.glsl"
#ifdef _LYING_ON
#include "ground.glsl"
#endif
#pragma corners few
#pragma cull none
#pragma blend coverage
#pragma blend alpha if _MARK_ON

passed vec2 corner;
passed float luck;
passed vec4 state;
passed vec3 foot;
passed vec3 world;
#ifdef VERTEX
#ifdef _LYING_ON
void main()
{
    uv = uv0;
    luck = uv2.x;
    state = colour;
    corner = vec2(1);
    foot = world = toWorld(position);
    // Turf and stairs rise above the ground that is walked on.
    gl_Position = toScreen(world + vec3(0, 0.06, 0) - transpose(mat3(_View))[2] * 0.26);
}
#else
void main()
{
    // All of it is as near as a point above its head. So neither uneven ground nor stairs cut into the legs, and people never cut into each other.
    // And a little nearer still, for a wall would cut off whoever stands close to it.
    const float height = 0.5, offTheWall = 0.25;
    // Missiles are as far down as a shield, so that an arrow in it is seen, but not over whoever stands before it.
    float below = mix(max(0, height - uv1.y), 0.33, _Flying);
    vec3 ahead = transpose(mat3(_View))[2];
    vec3 up = directionToWorld(tangent.xyz);
    uv = uv0;
    corner = uv1;
    luck = uv2.x;
    state = colour;
    foot = toWorld(position);
    float breath = 1 + 0.012 * sin(2.2 * _Time.x + 40 * luck);
    world = foot + normalize(cross(up, ahead)) * uv1.x + up * uv1.y * breath;
    // Aboard, legs stand behind the rail.
    gl_Position = toScreen(world - ahead * (offTheWall + 0.5 * below) * min(1, 2 * state.a));
}
#endif
#else
void main()
{
    vec4 drawn = texture(_MainTex, uv);
#ifdef _MARK_ON
    if (seenInMirror()) discard;
    result = drawn;
    return;
#endif
    vec2 cover = outlined(drawn.a);
    if (cover.y <= _LeastCover) discard;

    vec3 albedo = dressed(drawn.rgb, state.gr * 255 / 256, luck);
    vec3 rim = ink;
    float blood = 0;
#ifdef _LYING_ON
    // The dead take on the colour of what they lie on, most of all where a squad has its place. So those who still stand are seen before
    // them. Scarves and belts no longer shine.
    const vec3 deck = vec3(0.49, 0.37, 0.29);
    float loud = max(0, albedo.r - max(albedo.g, albedo.b));
    vec3 below = 0.8 * mix(deck, groundColour(world).rgb, min(1, 2 * state.a));
    albedo = mix(albedo, vec3(dot(albedo, vec3(0.33))), 0.3 + 0.7 * loud);
    albedo = mix(albedo, below, 0.5 + 0.12 * state.b);
    rim = mix(ink, below, 0.6);
#else
#ifdef _BLOOD_ON
    float stains = noise(mat2(0.8, 0.6, -0.6, 0.8) * corner * 27 + luck * 90);
    blood = smoothstep(0.3, 0.2, corner.y) * state.b * smoothstep(0, 0.04, stains - 0.9 + 0.2 * state.b);
#endif
    // The sky lies on heads and shoulders. So they stand out from the dark clothes behind them, and one can count a band of raiders.
    albedo += 0.11 * (1 - albedo) * smoothstep(0.1, 0.3, corner.y);
    // By night they would be lost before the dark sea, and raiders in front of each other. The moon edges them, most of all aboard, and one
    // sees who comes, with a bow or a blade.
    float night = smoothstep(0.95, 0.6, dot(hourlight(), vec3(0.33)));
    rim = mix(ink, vec3(0.5, 0.57, 0.68), night * max(0.5, 1 - 2 * state.a));
#endif
    albedo = mix(albedo, vec3(0.48, 0.145, 0.133), min(0.7, 2 * blood));
    vec2 light = mix(vec2(1), bakedLight(foot + vec3(0, 0.12, 0)), min(1, 2 * state.a));
    vec3 shown = shownPerson(mix(rim, albedo, drawn.a), cover.x / max(cover.y, 0.001), light, world);
    if (state.a < 0.25) shown = mix(shown, fogColour(gl_FragCoord.xy), fogAmount(world));    // out on a ship
    result = vec4(shown, seenInMirror() ? mirroredPerson(world) : cover.y);
}
#endif
