// Trees: each picture stands for something round. A broad one is a flat pad of leaves, an upright one a stem.
// uv1: the picture's corner from the foot of the tree. colour.r: what makes a tree differ from the next.
#include "common.glsl"
#include "baked.glsl"
#include "fog.glsl"
#include "ground.glsl"
#pragma cull none
#pragma blend coverage

passed vec3 around;     // its way from the middle of the pad or, along the stem, from its foot
passed vec3 world;
passed vec2 extent;     // of a pad: radius and half its thickness; of a stem: half its width and its height
passed float luck;
passed vec4 veil;
uniform sampler2D _MainTex;
uniform vec4 _TreeColor = vec4(0.247, 0.416, 0.384, 1);
uniform vec4 _UpColor = vec4(0.486, 0.624, 0.424, 1);    // of leaves that face the sky
uniform vec4 _Blossom;  // instead of both, where it is set
uniform vec4 _BlossomBelow;
uniform vec4 _WindDir = vec4(0.94, 0, 0.34, 0);
uniform float _WindSpeed = 1;

const float sunkBy = 0.06;   // the ground that is walked on lies lower than the turf
uniform vec4 _Bark = vec4(0.416, 0.318, 0.278, 1);

// How far the wind has moved what is so high up a tree.
vec3 bent(float height)
{
    float lean = 0.33 * height * height + 0.008 * _WindSpeed * height * sin(_Time.x * 1.1 + luck * 9);
    return vec3(_WindDir.x, 0, _WindDir.z) * lean;
}

#ifdef VERTEX
void main()
{
    luck = colour.r;
    mat3 viewer = transpose(mat3(_View));   // right, up and ahead
    vec3 foot = toWorld(position);
    vec2 corner = uv0 * 2 - 1;
    corner.x *= sign(corner.x * uv1.x);     // mirrored pictures
    vec2 size = vec2(textureSize(_MainTex, 0));
    float halfWidth = abs(uv1.x), halfHeight = halfWidth * size.y / size.x;
    if (size.x > size.y)
    {
        const float lumps = 1.12;
        float seenFrom = viewer[2].y;
        vec3 middle = foot + vec3(0, uv1.y - corner.y * halfHeight + sunkBy, 0);
        middle += bent(middle.y - foot.y);
        extent = vec2(halfWidth, halfHeight);
        float high = length(vec2(halfHeight * 1.3 * sqrt(1 - seenFrom * seenFrom), halfWidth * seenFrom));
        around = (viewer[0] * corner.x * halfWidth + viewer[1] * corner.y * high) * lumps;
        world = middle + around;
    }
    else
    {
        float height = halfHeight * 2;
        extent = vec2(halfWidth, height);
        float side = halfWidth + 0.08 * height * height;   // room for its bend
        around = vec3(corner.x * side, height * uv0.y, 0);
        world = foot + bent(around.y) + viewer[0] * around.x + vec3(0, around.y, 0);
    }
    gl_Position = toScreen(world);
    veil = veiled(gl_Position, world);
}
#else
// Where a ray passes closest by the middle of a ball, and how far from it.
vec4 closest(vec3 from, vec3 way, vec3 axes)
{
    vec3 o = from / axes, d = way / axes;
    float t = -dot(o, d) / dot(d, d);
    return vec4(from + way * t, length(o + d * t));
}

// A dome over a level underside. Gives a point on it and its normal; returns how near the ray comes, 1 being the edge.
float pad(vec3 from, vec3 way, out vec3 point, out vec3 up)
{
    vec3 dome = vec3(extent.x, extent.y * 1.3, extent.x), below = vec3(extent.x, extent.y * 0.7, extent.x);
    vec4 pass = closest(from, way, dome);
    float angle = atan(pass.z, pass.x) + luck * 21 + extent.x * 40;
    vec3 uneven = vec3(1, 0, 1) * (0.97 + 0.045 * sin(angle * 3) + 0.03 * sin(angle * 5 + 1.7)) + vec3(0, 1, 0);
    dome *= uneven;
    below *= uneven;
    pass = closest(from, way, pass.y > 0 ? dome : below);
    vec3 axes = dome;
    for (int i = 0; i < 2; i++)
    {
        vec4 near = closest(from, way, axes);
        point = near.xyz - way * sqrt(max(0, 1 - near.w * near.w)) / length(way / axes);
        if (point.y >= 0) break;
        axes = below;
    }
    up = normalize(point / (axes * axes));
    return pass.w;
}

void main()
{
    vec3 ahead = transpose(mat3(_View))[2];
    vec3 up, albedo, at = world;
    float edge, air = 1;
    if (extent.x > extent.y)
    {
        vec3 point;
        edge = pad(around, ahead, point, up);
        at += point - around;
        float lumps = noise(point.xz / extent.x * 2.4 + luck * 37) - 0.5;
        float top = smoothstep(-0.2, 1.15, up.y + lumps * 0.5);
        albedo = _Blossom.a > 0 ? mix(_BlossomBelow.rgb, _Blossom.rgb, top) : mix(_TreeColor.rgb, _UpColor.rgb, top);
        albedo *= 0.95 + 0.1 * luck;
        albedo = mix(albedo, _SnowColor.rgb, snowAt(0.6 - 0.5 * up.y) * smoothstep(0.3, 0.45, up.y + lumps * 0.15));
        air = mix(0.62, 1, smoothstep(-0.6, 0.5, up.y));
        up = normalize(up + vec3(lumps, 0, -lumps) * 0.35);
    }
    else
    {
        vec3 right = transpose(mat3(_View))[0];
        float thick = extent.x * mix(1.25, 0.6, around.y / extent.y);
        float across = around.x / thick;
        edge = abs(across);
        up = normalize(right * across - vec3(ahead.x, 0, ahead.z) * sqrt(max(0, 1 - across * across)));
        albedo = _Bark.rgb;
        air = 0.85;
    }
    float cover = clamp((1 - edge) / max(fwidth(edge), 1e-4) + 0.5, 0, 1);
    if (cover <= _LeastCover) discard;
    vec4 place = toScreen(at);
    gl_FragDepth = place.z / place.w * 0.5 + 0.5;
    vec3 shade = pale(shaded(albedo, up, bakedLight(at + 0.12 * up), air));
    shade += albedo * ember * firelight(at);
    result = behind(shade, veil, at);
    if (!seenInMirror()) result.a = cover;
}
#endif
