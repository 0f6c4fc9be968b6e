// The land: turf, rock, sand and whatever stands on them, in baked light.
// colour.a: how open a corner lies. uv0: its swatch, and how much of that shows over the grass around. uv1: luck of its column of rock.
#include "common.glsl"
#include "fog.glsl"
#include "ground.glsl"
#include "highlight.glsl"

passed vec3 tint;
passed vec3 facing;
passed vec3 world;
passed float air;
passed vec3 kind;     // how much of it is turf, rock (less than nothing: steps) and, where it is level, snow (less than nothing: running water)
passed vec2 column;

#ifdef VERTEX
void main()
{
    int swatch = int(uv0.x + 0.5);
    tint = swatchColour(swatch);
    facing = directionToWorld(normal);
    world = toWorld(position);
    air = colour.a;
    kind = vec3(swatch == grass ? 1 : 1 - uv0.y, swatch >= lightCliff && swatch <= wetCliff ? 1 : swatch == path || swatch == stairs ? -1 : 0, swatch == water ? -1 : holdsSnow(swatch));
    column = uv1;
    gl_Position = toScreen(world);
}
#else
void main()
{
    vec3 up = normalize(facing);
    vec3 albedo = tint;
    float sandy = 0;
    if (kind.y > 0)
    {
        albedo = mix(albedo, rockColour(world, column, tint), kind.y);
        // No two columns look quite the same way, so some catch the sun on a cliff in the shade.
        if (column.y > 0) up = normalize(up + (column.y - 0.5) * kind.y * vec3(up.z, 0, -up.x));
    }
    if (kind.x > 0)
    {
        vec4 ground = groundColour(world);
        albedo = mix(albedo, ground.rgb, kind.z < 0 ? 1 : kind.x);
        sandy = ground.a * kind.x;
        up = normalize(mix(up, vec3(0, 1, 0), kind.x * max(mix(0.3, 0.65, ground.a), 0.75 - 0.75 * up.y)));
    }
    float running = 0;
    if (kind.z < 0)
    {
        vec4 brook = brookColour(world, normalize(facing), 1 - kind.x, albedo);
        albedo = brook.rgb;
        running = brook.a;
    }
    else albedo = mix(albedo, swatchColour(grass), kind.z * smoothstep(0.35, 0.5, up.y));
    albedo = painted(albedo, world);
    // Rock stands back below the turf that hangs over it, and steps behind each other.
    vec2 light = bakedLight(world + mix(0.085, 0.16, abs(kind.y)) * up);
    light.y = mix(light.y, 1, max(0.38 * sandy, -0.5 * kind.y));   // bright sand lights its own shadows, and so do pale steps
    vec3 shade = mix(shaded(albedo, up, light, air), albedo, 0.55 * running);   // like the sea, it has light of its own
    shade = highlighted(shade, world, smoothstep(0.6, 0.8, facing.y));
    result = vec4(mix(shade, fogColour(gl_FragCoord.xy), fogAt(-0.2, world.y)), mirrored(world));
}
#endif
