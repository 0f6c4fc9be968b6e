// The ground around single spots, lit by whoever has something to say about them: a soft patch with a rim.
// _SPOTS_ON: there is such a spot. Without a graphics card every pixel of the land would pay for them all the time.

uniform sampler2D _HighlightTex;       // a spot each; times its opacity
uniform vec4 _AoTexVolume;             // spots along x, y and z
uniform mat4 _World2Voxel;

#ifndef VERTEX
// colour: with light and shade already, since the patch has a light of its own.
vec3 highlighted(vec3 colour, vec3 ground, float strength)
{
#ifdef _SPOTS_ON
    if (_AoTexVolume.y < 1) return colour;
    vec3 at = (_World2Voxel * vec4(ground, 1)).xyz + vec3(0, 0.35, 0);
    float soft = 0.5 * length(fwidth(at.xz));
    vec3 spot = clamp(floor(at), vec3(0), _AoTexVolume.xyz - 1);
    vec4 light = texelFetch(_HighlightTex, ivec2(spot.x + spot.y * _AoTexVolume.x, spot.z), 0);
    if (light.a == 0) return colour;
    strength *= smoothstep(0.2, 0.14, abs(ground.y - round(ground.y)));   // squads stand on level ground, not on stairs
    const float reach = 0.44, corner = 0.2, line = 0.03;
    vec2 beyond = abs(at.xz - spot.xz - 0.5) - (reach - corner);
    float inside = corner - length(max(beyond, 0)) - min(max(beyond.x, beyond.y), 0);
    float area = smoothstep(-soft, soft, inside);
    float rim = area * smoothstep(line + soft, line - soft, inside);
    float shade = smoothstep(-0.05, 0, inside) * smoothstep(line + 0.05, line, inside);   // a light line needs it on light ground
    colour *= 1 - 0.3 * strength * shade * light.a;
    vec3 tint = light.rgb / light.a * mix(0.7, 1, smoothstep(0.1, 0.5, dot(colour, vec3(0.333))));    // calmer at night
    colour = mix(colour, tint, strength * max(area * 0.6 * light.a, rim * min(1, 1.7 * light.a)));
#endif
    return colour;
}
#endif
