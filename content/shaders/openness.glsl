// How much of the sky each place on the land sees, for developers: right of _Split as the island's baker found it, left of it as rays
// found it for each corner. With _VOXELS the island's coarse grid tells it, whose values are blended: right of _Split the light from the
// east in red, from above in green and from the west in blue; left of it which way the land faces, darker where little is open.
#include "common.glsl"
#include "baked.glsl"

passed float own;
passed vec3 facing;
passed vec3 world;
uniform float _Split;   // pixels from the left

#ifdef VERTEX
void main()
{
    own = colour.r;
    facing = directionToWorld(normal);
    world = toWorld(position);
    gl_Position = toScreen(world);
    gl_Position.z -= 0.0005 * gl_Position.w;   // in front of the land itself
}
#else
#ifdef _VOXELS
uniform sampler2D _AoTex;
uniform vec4 _AoTexVolume;      // points along x, y and z
uniform sampler2D _NormalTex;
uniform vec4 _NormalTexVolume;
uniform mat4 _World2Voxel;

// What the eight points around a place say of it.
vec4 blended(sampler2D grid, vec3 size, vec3 at)
{
    vec3 lowest = floor(at), inside = at - lowest;
    vec4 sum = vec4(0);
    for (int i = 0; i < 8; i++)
    {
        vec3 corner = vec3(i & 1, i >> 1 & 1, i >> 2), share = mix(1 - inside, inside, corner);
        vec3 spot = clamp(lowest + corner, vec3(0), size - 1);
        sum += share.x * share.y * share.z * texelFetch(grid, ivec2(spot.x + spot.y * size.x, spot.z), 0);
    }
    return sum;
}

vec3 left(vec3 at)
{
    vec4 cell = blended(_NormalTex, _NormalTexVolume.xyz, at - 1);
    return cell.rgb * (0.3 + 0.7 * cell.a);
}

vec3 right(vec3 at)
{
    const float brightest = 0.28;    // what a place in the open gets from each side
    return blended(_AoTex, _AoTexVolume.xyz, at - 0.5).rgb / brightest;
}
#endif

void main()
{
    bool isLeft = gl_FragCoord.x < _Split;
#ifdef _VOXELS
    vec3 at = (_World2Voxel * vec4(world, 1)).xyz;
    vec3 shown = isLeft ? left(at) : right(at);
#else
    vec3 shown = vec3(isLeft ? own : bakedLight(world + 0.085 * normalize(facing)).x);
#endif
    result = vec4(shown * (abs(gl_FragCoord.x - _Split) < 1.5 ? 0.2 : 1), 1);
}
#endif
