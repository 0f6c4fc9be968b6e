// A gull far away: one bent stroke. It glides, and now and then beats its wings.
// uv0: from one wing tip (-1) to the other (1), and from the lower (0) to the upper edge (1). uv2.x: a number of its own.
#include "common.glsl"
#include "billboard.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend alpha

passed vec4 tint;
passed vec3 world;
uniform float _Span = 0.3;

#ifdef VERTEX
void main()
{
    float along = abs(uv0.x), time = _Time.x + uv2.x * 40;
    float beats = smoothstep(0.35, 0.8, sin(time * 0.55));
    float wings = mix(0.24, 0.1 + 0.34 * sin(time * 9), beats);
    vec2 line = vec2(uv0.x * (1 - 0.12 * wings), wings * sin(3.0 * pow(along, 0.85)) - 0.16 * along * along);
    float width = 0.085 * pow(1 - along, 0.6) + 0.05 * smoothstep(0.12, 0, along);
    float bank = 0.25 * sin(time * 0.3);
    vec2 corner = (line + vec2(0, (uv0.y - 0.5) * width)) * _Span * 0.5;
    tint = colour;
    world = toWorld(position);
    gl_Position = toScreen(billboard(vec2(corner.x * cos(bank) - corner.y * sin(bank), corner.x * sin(bank) + corner.y * cos(bank))));
}
#else
void main() { result = vec4(mix(tint.rgb, fogColour(gl_FragCoord.xy), 0.25), tint.a * (1 - _FogVeil)); }
#endif
