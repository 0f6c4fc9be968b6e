// People: flat pictures that stand upright, each with one outline around it, in clothes of their squad's colours.
// In the pictures magenta is cloth, blue its shade and green hair.
// position: the foot. tangent: up. uv1: the corner from the foot. uv2.x: what makes one differ from the next.
// colour: r and g say where the squad's colours lie in _PartTex, b how badly somebody is hurt, a what he stands on: ground or a deck.
#include "common.glsl"
#include "baked.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend coverage

passed vec2 uv;
passed vec2 corner;
passed float luck;
passed vec4 state;
passed vec3 foot;
passed vec3 world;
uniform sampler2D _MainTex;
uniform sampler2D _PartTex;
uniform vec4 _SelectionColor;   // a: how much
uniform float _Hover;

const vec3 ink = vec3(0.149, 0.188, 0.235);

#ifdef VERTEX
void main()
{
    // All of it is as near as its head. So neither uneven ground nor stairs cut into the legs, and people never cut into each other.
    const float head = 0.56;
    vec3 ahead = transpose(mat3(_View))[2];
    vec3 up = directionToWorld(tangent.xyz);
    uv = uv0;
    corner = uv1;
    luck = uv2.x;
    state = colour;
    foot = toWorld(position);
    float breath = 1 + 0.012 * sin(2.2 * _Time.x + 40 * luck);
    world = foot + normalize(cross(up, ahead)) * uv1.x + up * uv1.y * breath;
    gl_Position = toScreen(world - ahead * 0.5 * max(0, head - uv1.y));
}
#else
// How wide the outline is, in pixels: wider on larger figures, but less so than they are.
float outlineWidth()
{
    float viewHeight = 2 / length(vec3(_ViewProjection[0].y, _ViewProjection[1].y, _ViewProjection[2].y));
    return 0.0058 * _TargetSize.y / sqrt(viewHeight);
}

// How much of the place the figure covers when it is drawn that much wider all around.
float widened(float width)
{
    vec2 right = dFdx(uv) * width, up = dFdy(uv) * width;
    float most = 0;
    for (int i = 0; i < 12; i++)
    {
        float angle = i * 0.5236;
        most = max(most, texture(_MainTex, uv + right * cos(angle) + up * sin(angle)).a);
    }
    return most;
}

vec3 hairColour()
{
    const vec3 colours[4] = vec3[](vec3(0.545, 0.353, 0.2), vec3(0.36, 0.26, 0.21), vec3(0.8, 0.54, 0.27), vec3(0.6, 0.36, 0.2));
    return colours[int(luck * 3.99)];
}

vec3 dressed(vec3 drawn)
{
    vec2 cell = state.gr * 255 / 256;
    float cloth = max(0, min(drawn.r, drawn.b) - drawn.g), shade = max(0, drawn.b - max(drawn.r, drawn.g)), hair = max(0, drawn.g - max(drawn.r, drawn.b));
    vec3 rest = drawn - vec3(cloth, hair, cloth + shade);
    return rest + cloth * texture(_PartTex, cell + vec2(0.125, 0.1)).rgb + shade * texture(_PartTex, cell + vec2(0.03)).rgb + hair * hairColour();
}

// One pixel from nothing to all.
float sharp(float cover) { return clamp((cover - 0.5) / max(fwidth(cover), 0.01) + 0.5, 0, 1); }

void main()
{
    vec4 drawn = texture(_MainTex, uv);
    float width = outlineWidth();
    float figure = sharp(max(drawn.a, widened(width))), halo = 0;
    if (_SelectionColor.a > 0) halo = sharp(widened(width * (1 + 0.9 * _SelectionColor.a)));
    if (max(figure, halo) <= (seenInMirror() ? 0.5 : 0)) discard;

    vec3 albedo = dressed(drawn.rgb);
    float stains = noise(mat2(0.8, 0.6, -0.6, 0.8) * corner * 34 + luck * 90);
    float blood = smoothstep(0.3, 0.2, corner.y) * state.b * smoothstep(0, 0.04, stains - 0.86 + 0.28 * state.b);
    albedo = mix(albedo, vec3(0.55, 0.13, 0.12), min(0.85, 2 * blood));
    albedo = mix(ink, albedo, drawn.a);

    vec2 light = mix(vec2(1), bakedLight(foot + vec3(0, 0.12, 0)), min(1, 2 * state.a));
    vec3 ambient = 0.79 * _AmbientUp.rgb + 0.36, sun = 0.29 * _SunColour.rgb * _SunColour.rgb;
    albedo *= ambient * mix(mix(_AmbientCorner.rgb, vec3(1), 0.45), vec3(1), light.x) + sun * light.y;
    albedo *= 1 + 0.12 * max(_SelectionColor.a, _Hover);
    albedo = mix(mix(_SelectionColor.rgb, vec3(1), 0.45), albedo, figure);
    result = vec4(mix(albedo, fogColour(gl_FragCoord.xy), fogAt(-0.2, world.y)),
        seenInMirror() ? mirrored(world) * exp(-0.66 * max(0, world.y - _SeaLevel)) : max(figure, halo));
}
#endif
