// The air: one backdrop of fog and sky, into which everything far away fades without a seam.
#include "noise.glsl"
#include "baked.glsl"

uniform vec4 _FogTop = vec4(0.906, 0.827, 0.761, 1);       // at the upper edge of the picture
uniform vec4 _FogColor = vec4(0.635, 0.749, 0.792, 1);     // at the lower one
uniform vec4 _FogGlow = vec4(1, 0.906, 0.749, 1);
uniform vec4 _FogReach = vec4(100, 200, 0, 0);   // how far from its middle the fog begins and where it is all; then the middle, x and z
uniform float _FogVeil;    // 1: it has come so close that nothing else can be seen
uniform float _WaterLevel;
uniform vec4 _Time;
uniform float _Faded;    // how much of their colour sky, sea and people have lost, as the land has, when all is won

vec3 faded(vec3 colour) { return mix(colour, vec3(dot(colour, vec3(0.3, 0.55, 0.15))), _Faded); }

// A mirror on the water shows things as they are seen from below, upside down.
bool seenInMirror() { return _View[1].z > 0; }

uniform float _Cinematic;    // 1 in pictures and films, which show nothing that only helps the player

// Whether signs for the player are of no use here.
bool hidesSigns() { return seenInMirror() || _Cinematic > 0; }

// How clearly the water shows a place, 0 to 1: what stands high above it fades. 1 for what is seen directly.
float mirrored(vec3 world) { return seenInMirror() ? exp(-0.3 * max(world.y - _WaterLevel, 0)) * step(_WaterLevel, world.y) : 1; }

// The fog's colour depends on the place on the screen alone, and on the side where the sun is.
// right: where that is in the world for who looks.
vec3 fogColourSeen(vec2 pixel, vec3 right)
{
    vec2 screen = pixel * _TargetSize.zw;
    if (seenInMirror()) screen.y = 1 - screen.y;
    vec2 glow = vec2(0.5 + 0.45 * dot(normalize(sunDirection().xz), right.xz), 0.9);
    vec2 away = (screen - glow) * vec2(_TargetSize.x * _TargetSize.w, 1);
    vec3 colour = mix(_FogColor.rgb, _FogTop.rgb, smoothstep(0, 1, screen.y));
    colour = mix(colour, _FogGlow.rgb, 0.9 * exp(-1.9 * dot(away, away)));
    colour = mix(colour, _CloudColor.rgb * mix(0.93, 1.03, screen.y), 0.87 * closedSky()) + 0.3 * flashlight();
    return faded(colour) + (hashOf(pixel) - 0.5) / 255;   // so soft a change would show in steps
}

vec3 fogColour(vec2 pixel) { return fogColourSeen(pixel, transpose(mat3(_View))[0]); }

// Places by how far right and how far away they lie, as the camera is turned. On the water, all that is level lies across.
vec2 acrossView(vec3 world)
{
    vec2 ahead = normalize(transpose(mat3(_View))[2].xz);
    return vec2(dot(world.xz, vec2(ahead.y, -ahead.x)), dot(world.xz, ahead));
}

// distance: from where the fog begins (0) to where it is all (1).
float fogAt(float distance, float height)
{
    float amount = smoothstep(0, 1, distance + 1.7 * _FogVeil);
    // It lies on the water: what stands out of it shows its head first.
    return amount * (1 - 0.35 * smoothstep(0, 1.6, height) * (1 - smoothstep(0.75, 1, amount)));
}

// Nothing but a passing veil of fog comes over an island, and that changes so little from corner to corner that its corners can tell it.
// rgb: the fog's colour by how much of it there is. a: how much is left of what lies behind.
vec4 veiled(vec4 onScreen, vec3 world)
{
    float fog = fogAt(-0.2, world.y);
    return vec4(fogColour((onScreen.xy / onScreen.w * 0.5 + 0.5) * _TargetSize.xy) * fog, 1 - fog);
}

#ifndef VERTEX
// The colour of a place behind its veil and, in the mirror, how clearly the water shows it.
vec4 behind(vec3 colour, vec4 veil, vec3 world) { return vec4(veil.rgb + colour * veil.a, mirrored(world)); }
#endif

// Of the water around an island: where the fog begins and how far it is from there to where it is all, from the shore; and how much
// of that the streaks make.
const float fogBegins = 0.9, fogCloses = 4.2, fogStreaks = 3.2;

// How much of the fog's colour a place has, 0 to 1. The edge is drawn out into slowly drifting streaks.
float fogAmount(vec3 world)
{
    float streaks = noises(acrossView(world) * vec2(0.083, 0.42) + vec2(_Time.x * 0.012, 0)).r - 0.5;
    float distance = (length(world.xz - _FogReach.zw) - _FogReach.x) / (_FogReach.y - _FogReach.x) + 0.9 * streaks;
    // An island keeps the water around its shores clear.
    if (_GroundArea.z > 0) distance = (8 * groundAt(world).g + fogStreaks * streaks - fogBegins) / fogCloses;
    return fogAt(distance, world.y);
}

// So far from any shore nothing is left of the water, whatever the streaks are like.
float wayIntoFog() { return max(0, fogBegins + 0.5 * fogStreaks + fogCloses * (1 - 1.7 * _FogVeil)); }
