// Houses: like the land they stand on, with light in their windows. Fire chars them from the roof down.
#include "common.glsl"
#include "fog.glsl"
#include "ground.glsl"

passed vec3 tint;
passed vec3 facing;
passed vec3 world;
passed float air;
passed vec4 veil;
passed float warmth;
passed vec2 kind;       // how much of it is lamplight, and how much holds snow
passed float height;    // above its floor
uniform float _Char;    // 0 to 1
uniform float _Lamps;   // 0 by day, 1 at night
uniform float _Glow;    // of gold, for a moment or while a squad could come here

#ifdef VERTEX
void main()
{
    int swatch = int(uv0.x + 0.5);
    tint = swatchColour(swatch);
    facing = directionToWorld(normal);
    world = toWorld(position);
    air = colour.a;
    kind = vec2(swatch == window ? 1 : 0, holdsSnow(swatch));
    height = position.y;
    warmth = firelight(world);
    gl_Position = toScreen(world);
    veil = veiled(gl_Position, world);
}
#else
void main()
{
    // Steep roofs would glare in a low sun.
    vec3 up = normalize(facing);
    up = normalize(mix(up, vec3(0, 1, 0), 0.45 * smoothstep(0.2, 0.6, up.y)));
    float patches = cloudNoise(world.xz * 5 + world.y * 3);
    float black = smoothstep(0, 0.35, _Char * 1.5 + 0.5 * height - 0.45 - 0.5 * patches) * step(0.001, _Char);
    // Snow on a roof is a little greyer than on the ground, on both sides, or the house would be lost before it.
    float snow = kind.y * smoothstep(0.35, 0.5, up.y);
    up = normalize(mix(up, vec3(0, 1, 0), 0.7 * snow));
    vec3 albedo = mix(tint, _SnowColor.rgb * vec3(0.74, 0.78, 0.86), snow * (1 - 0.15 * smoothstep(0.4, 0.9, patches)));
    albedo = mix(albedo, 0.4 * albedo + vec3(0.07, 0.055, 0.07), black);
    vec2 light = mix(bakedLight(world + 0.085 * up), vec2(1), 0.7 * snow);
    vec3 shade = pale(shaded(albedo, up, light, air));
    shade += albedo * ember * warmth;
    shade = mix(shade, tint * mix(0.85, 1.1, _Lamps), kind.x * (1 - smoothstep(0.5, 1, _Char)));
    shade = mix(shade, shade * vec3(1.25, 1.05, 0.75) + vec3(0.34, 0.2, 0.03), _Glow * (0.4 + 0.6 * smoothstep(0.9, 0.2, facing.y)));
    result = behind(shade, veil, world);
}
#endif
