// How people and what they carry are lit: flat, so that they are read at once, by the light of the place where they stand.
#include "baked.glsl"

vec3 litPerson(vec3 albedo, vec3 place)
{
    vec2 light = bakedLight(place);
    vec3 air = mix(mix(_AmbientCorner.rgb, vec3(1), 0.45), vec3(1), light.x);
    return albedo * (vec3(0.80, 0.84, 0.90) * air + vec3(0.26, 0.20, 0.10) * light.y);
}
