// A soft puff of smoke with a light side towards the sun and a dark one. Bulges make its edge uneven and the light side lumpy.
#include "noise.glsl"
#include "light.glsl"

// place: -1 to 1 in the puff, as its picture stands. seen: the same as the viewer sees it.
// Returns how light it is there.
float puff(vec2 place, vec2 seen, float luck, out float thick)
{
    float bulges = cloudNoise(place * 1.6 + luck * 97) - 0.5;
    vec3 normal = vec3(seen, -sqrt(max(0, 1 - dot(seen, seen))));
    thick = smoothstep(1, 0.25, length(place) + bulges * 0.55);
    return smoothstep(-0.5, 0.7, dot(normal, mat3(_View) * sunDirection()) + bulges);
}
