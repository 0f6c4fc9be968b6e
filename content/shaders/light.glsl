// Soft light: from the air above, from the ground below, and from one sun. The first hour is a spring morning.

uniform vec4 _SunDir = vec4(-0.841, 0.530, 0.110, 0);                       // towards it; at night it is below the world
uniform vec4 _SideSunColor = vec4(1, 0.839, 0.596, 1);                      // on what stands upright
uniform vec4 _UpSunColor = vec4(1, 0.839, 0.596, 1);                        // on what lies level
uniform vec4 _MaxAmbientColor = vec4(0.533, 0.576, 0.659, 1);               // from above
uniform vec4 _MinAmbientColor = vec4(0.427, 0.435, 0.537, 1);               // from below
uniform vec4 _ShadowColor = vec4(0.373, 0.400, 0.561, 1);                   // what is left of both where little air gets in
uniform vec4 _CloudColor = vec4(0.7, 0.72, 0.74, 1);
uniform vec4 _CloudCoverage = vec4(0, 1, 1, 0);                             // of the sky; how colourful the land is below it; how much sun comes through
uniform vec4 _FlashColor;                                                   // of lightning
uniform vec4 _FlashDir = vec4(0, 1, 0, 0);                                  // towards it

// Lightning, at its brightest like a second sun.
vec3 flashlight() { return 0.09 * _FlashColor.rgb; }

// Towards the sun or, at night, towards the moon across from it.
vec3 sunDirection() { return _SunDir.y < 0 ? -_SunDir.xyz : _SunDir.xyz; }

// The first clouds pass beside the sun.
float closedSky() { return _CloudCoverage.x * _CloudCoverage.x; }

// The light of the sun on a surface that faces it. up: how level the surface lies, 0 to 1.
vec3 sunlight(float up) { return mix(_SideSunColor.rgb, _UpSunColor.rgb, up) * _CloudCoverage.z * _CloudCoverage.z; }

// The light of the air on what faces up (1) or down (-1). Clouds spread the light evenly.
vec3 airlight(float up)
{
    float share = 0.5 + 0.5 * up;
    return mix(mix(_MinAmbientColor.rgb, _MaxAmbientColor.rgb, share), _CloudColor.rgb * mix(0.84, 1, share), 0.72 * closedSky());
}

// What a small thing receives that has no shape of its own, such as smoke: it is not white at night.
vec3 hourlight() { return min(airlight(1) + 0.5 * sunlight(1) + 0.5 * flashlight(), vec3(1)); }

// air, sun: how much of each reaches the place, 0 to 1.
vec3 lit(vec3 albedo, vec3 normal, float air, float sun)
{
    vec3 light = airlight(normal.y) * mix(_ShadowColor.rgb, vec3(1), air) + sunlight(max(0, normal.y)) * max(0, dot(normal, sunDirection())) * sun;
    return albedo * (light + flashlight() * air * (0.35 + 0.65 * max(0, dot(normal, _FlashDir.xyz))));
}

uniform vec4 _FireA;    // burning houses: where they stand, and how strongly they shine
uniform vec4 _FireB;
uniform vec4 _FireC;
const vec3 ember = vec3(1.15, 0.55, 0.18);

// How much of the light of fires reaches a place. It changes so slowly that corners can tell it.
float firelight(vec3 world)
{
    const float reach = 3.6;
    vec3 near = max(vec3(0), 1 - vec3(distance(world, _FireA.xyz), distance(world, _FireB.xyz), distance(world, _FireC.xyz)) / reach);
    vec3 light = near * near * vec3(_FireA.w, _FireB.w, _FireC.w);
    return 1 - (1 - light.x) * (1 - light.y) * (1 - light.z);    // a row of burning houses doesn't dazzle
}

uniform vec4 _LutLerp;    // a tinge that the hour gives to the land

// The land pales below clouds. People don't: one has to tell whose they are.
vec3 pale(vec3 colour) { return mix(vec3(dot(colour, vec3(0.3, 0.55, 0.15))), colour, _CloudCoverage.y) + _LutLerp.rgb; }
