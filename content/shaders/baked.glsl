// What an island's baker found out: how much of the sky and of the sun its places see, and where its shore and its paths are.
#include "light.glsl"

uniform sampler2D _GroundTex;          // from above: ways to the shore, in units and in eights of units; a path; nearness to a beach
uniform vec4 _GroundArea;              // its lower left corner, and one by its size

vec4 groundAt(vec3 world) { return _GroundArea.z > 0 ? texture(_GroundTex, (world.xz - _GroundArea.xy) * _GroundArea.zw) : vec4(1, 1, 0, 0); }

uniform sampler2D _LightTex;
uniform vec4 _LightVolume = vec4(1);   // points along x, y and z; then how many a unit
uniform vec4 _LightOrigin;             // where the first one lies
uniform vec4 _LightTexSize = vec4(1);

// Sky and sun, 0 to 1; a: 1 in the air and 0 in the land. Each level of the volume stands beside the one below it, so two looks are enough.
vec4 bakedAt(vec3 world)
{
    vec3 at = clamp((world - _LightOrigin.xyz) * _LightVolume.w, vec3(0), _LightVolume.xyz - 1);
    float level = min(floor(at.y), _LightVolume.y - 2);
    vec2 uv = (vec2(at.x + level * _LightVolume.x, at.z) + 0.5) / _LightTexSize.xy;
    return mix(texture(_LightTex, uv), texture(_LightTex, uv + vec2(_LightVolume.x / _LightTexSize.x, 0)), at.y - level);
}

vec2 bakedLight(vec3 world) { return _LightVolume.w > 1 ? bakedAt(world).rg : vec2(1); }

// crease: less than 1 where two surfaces meet.
vec3 shaded(vec3 albedo, vec3 normal, vec2 light, float crease)
{
    float air = min(1, 1.04 * light.x / mix(0.5, 1, max(0, normal.y)));
    air *= mix(0.88, 1, air) * crease;    // corners a little darker than they would be
    vec3 received = lit(vec3(1), normal, air, smoothstep(0.08, 0.92, light.y));
    return albedo * (received - 0.6 * max(received - 1.05, 0));   // nothing glares
}
