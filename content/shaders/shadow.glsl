// The soft shadow of somebody who stands: a blot at the feet, drawn out away from the sun.
// position: the foot. normal, tangent: right and up on the ground, and how wide. colour.a: what he stands on: ground or a deck.
#include "common.glsl"
#include "baked.glsl"
#include "fog.glsl"
#pragma corners few
#pragma cull none
#pragma blend multiply
#pragma queue 2400

passed vec2 way;          // from the foot: along the shadow and across it
passed vec3 foot;
passed vec3 world;
passed float ground;
passed float radius;
uniform sampler2D _MainTex;

// Decks have no room for long ones.
float reach() { return 0.28 * length(sunDirection().xz) / max(sunDirection().y, 0.2) * clamp(2 * ground, 0.05, 1); }

#ifdef VERTEX
void main()
{
    foot = toWorld(position);
    ground = colour.a;
    radius = tangent.w;
    vec3 up = cross(directionToWorld(normal), directionToWorld(tangent.xyz));
    vec2 away = -normalize(sunDirection().xz);
    way = vec2(uv1.x > 0 ? reach() * radius * 10 + 2 * radius : -2 * radius, sign(uv1.y) * 2 * radius);
    vec2 place = away * way.x + vec2(-away.y, away.x) * way.y;
    world = foot + vec3(place.x, -dot(up.xz, place) / max(up.y, 0.3), place.y);
    gl_Position = toScreen(world - transpose(mat3(_View))[2] * 0.28);    // turf and stairs rise above the ground that is walked on
    if (seenInMirror()) gl_Position = vec4(0, 0, 2, 1);
}
#else
void main()
{
    float along = clamp(way.x / radius, 0, 10 * reach());
    float dark = (1 - smoothstep(0.3, 1.8, length(way / radius - vec2(along, 0)))) * mix(1, 0.55, along / (10 * reach()));
    if (ground > 0 && _LightVolume.w > 1)    // it lies only where there is land below and air above
        dark *= smoothstep(0.8, 0.3, bakedAt(world - vec3(0, 0.05, 0)).a) * smoothstep(0.3, 0.8, bakedAt(world + vec3(0, 0.17, 0)).a);
    vec2 light = mix(vec2(1), bakedLight(foot + vec3(0, 0.12, 0)), min(1, 2 * ground));
    vec3 air = airlight(1) * mix(_ShadowColor.rgb, vec3(1), light.x), sun = sunlight(1) * sunDirection().y * light.y;
    vec3 left = (air * (1 - 0.25 * dark) + sun * (1 - 0.55 * dark)) / (air + sun);
    result = vec4(mix(left, vec3(1), ground > 0 ? fogAt(-0.2, foot.y) : fogAmount(foot)), 1);
}
#endif
