// The wind over the island, as it was worked out for each of its voxels.

uniform sampler2D _WindTex;            // a voxel a pixel: each level of a row stands beside the one below it
uniform vec4 _WindTexVolume;           // voxels along x, y and z
uniform vec4 _WindDir = vec4(0, 0, 1, 0);
uniform float _WindSpeed = 1;          // 1 in a calm, 4 in a storm
uniform float _WindTime;               // seconds that pass faster in a storm

// In units a second.
vec3 windAt(vec3 world)
{
    if (_WindTexVolume.x < 1) return _WindDir.xyz * _WindSpeed;
    ivec3 last = ivec3(_WindTexVolume.xyz) - 1;
    ivec3 at = clamp(ivec3(round(world + vec3(last.x, 1, last.z) * 0.5)), ivec3(0), last);
    return (texelFetch(_WindTex, ivec2(at.x + at.y * (last.x + 1), at.z), 0).rgb - 0.5) * 4 * _WindSpeed;
}
