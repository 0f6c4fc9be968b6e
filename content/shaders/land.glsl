// The land: turf, rock, sand and whatever stands on them, in baked light.
// colour.a: how open a corner lies. uv0: its swatch, and how much of that shows over the grass around. uv1: luck of its column of rock.
// With _TURF there is nothing but grass and what mixes with it, with _BARE no grass at all, and in both no running water.
#include "common.glsl"
#include "fog.glsl"
#include "ground.glsl"
#include "highlight.glsl"

// With _OUTLINE_ON it is seen from behind and a little larger: a line of ink around it. tangent: the way outwards.
passed vec3 tint;
passed vec3 facing;
passed vec3 world;
passed vec4 kind;     // how much of it is turf, rock (less than nothing: steps) and, where it is level, snow (less than nothing: running water); then how open it lies
passed vec4 marks;    // blood and soot; luck of its column
passed float warmth;  // of fires
passed vec4 veil;     // the fog in front of it, and how much one sees through that

#ifdef VERTEX
void main()
{
    int swatch = int(uv0.x + 0.5);
    tint = swatchColour(swatch);
    facing = directionToWorld(normal);
    world = toWorld(position);
    kind = vec4(swatch == grass ? 1 : 1 - uv0.y, swatch >= lightCliff && swatch <= wetCliff ? 1 : swatch == path || swatch == stair ? -uv0.y : 0, swatch == water ? -1 : holdsSnow(swatch), colour.a);
#ifdef _OUTLINE_ON
    world += directionToWorld(tangent.xyz) * 0.02;
#endif
    marks = vec4(marksAt(world), uv1);
    warmth = firelight(world);
    gl_Position = toScreen(world);
    veil = veiled(gl_Position, world);
}
#else
#ifdef _OUTLINE_ON
void main() { result = behind(vec3(0.114, 0.169, 0.212), veil, world); }
#else
void main()
{
    vec3 up = normalize(facing), albedo = tint;
    float sandy = 0, running = 0, before = 0.085;
#ifndef _TURF
    albedo = mix(albedo, rockColour(world, marks.zw, tint), max(0, kind.y));
    // No two columns look quite the same way, so some catch the sun on a cliff in the shade.
    if (marks.w > 0) up = normalize(up + (marks.w - 0.5) * max(0, kind.y) * vec3(up.z, 0, -up.x));
    before += 0.075 * abs(kind.y);    // rock stands back below the turf that hangs over it, and steps behind each other
#endif
#ifndef _BARE
    vec4 ground = groundColour(world);
    albedo = mix(albedo, ground.rgb, kind.z < 0 ? 1 : kind.x);
    sandy = ground.a * kind.x;
    up = normalize(mix(up, vec3(0, 1, 0), kind.x * max(mix(0.3, 0.65, ground.a), 0.75 - 0.75 * up.y)));
#endif
#if !defined(_TURF) && !defined(_BARE)
    if (kind.z < 0)
    {
        vec4 brook = brookColour(world, normalize(facing), 1 - kind.x, albedo);
        albedo = brook.rgb;
        running = brook.a;
    }
#endif
    albedo = mix(albedo, _SnowColor.rgb, max(0, kind.z) * (1 - kind.x) * smoothstep(0.35, 0.5, up.y));
    albedo = painted(albedo, world, marks.xy);
    vec2 light = bakedLight(world + before * up);
    light.y = mix(light.y, 1, max(0.38 * sandy, -0.5 * kind.y));   // bright sand lights its own shadows, and so do pale steps
    vec3 shade = mix(pale(shaded(albedo, up, light, kind.w)), albedo, 0.55 * running);   // like the sea, it has light of its own
    shade += albedo * ember * warmth;
    shade = highlighted(shade, world, (1 - _Cinematic) * smoothstep(0.6, 0.8, facing.y));
    result = behind(shade, veil, world);
}
#endif
#endif
