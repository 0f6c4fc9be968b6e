// Moves drops and flakes, a pixel each: rgb is the place in the box of air around the island, a whether it can be seen.
#include "common.glsl"
#include "noise.glsl"
#include "wind.glsl"
#pragma depth off

uniform sampler2D _MainTex;
uniform sampler2D _NoiseTex;
uniform mat4 _Tex2World;
uniform float _DeltaTime;
uniform float _Steps = 1;              // of that time each
uniform float _Amount;                 // the share of them that falls
uniform vec4 _Random;
uniform float _FallSpeed = 1;
uniform float _Lightness = 1;          // how much the wind takes them along
uniform float _Flutter;

#ifdef VERTEX
void main() { gl_Position = toScreen(toWorld(position)); }
#else
void main()
{
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec4 now = texelFetch(_MainTex, pixel, 0);
    vec4 own = texelFetch(_NoiseTex, pixel, 0);
    vec3 size = vec3(_Tex2World[0].x, _Tex2World[1].y, _Tex2World[2].z);
    vec4 luck = _Random;
    for (int i = 0; i < int(_Steps); i++)
    {
        vec3 world = (_Tex2World * vec4(now.xyz, 1)).xyz;
        vec3 speed = windAt(world) * _Lightness - vec3(0, _FallSpeed * mix(0.8, 1.2, own.a), 0);
#ifdef _FLUTTERS
        speed.xz += _Flutter * (vec2(noise(world.xy * 1.3 + own.rg * 7), noise(world.zy * 1.3 + own.gb * 7)) - 0.5);
#endif
        vec3 next = now.xyz + speed / size * _DeltaTime;
        if (next.y < 0 || _DeltaTime > 0.3)
        {
            now.a = hashOf(pixel * 3 + 11 + luck.xz * 977) < _Amount ? 1 : 0;
            if (next.y < 0) next.xz += own.rg + luck.xy;
        }
        now.xyz = fract(next);
        luck = fract(luck + 0.618);
    }
    // The texture keeps 10 bits. Luck decides whether to round up or down: slow ones would stand still or drift aside otherwise.
    vec3 finest = intBitsToFloat(floatBitsToInt(max(now.xyz, 1e-4)) & 0x7f800000) / 1024, exact = now.xyz / finest;
    vec3 chance = vec3(hashOf(pixel + luck.xy * 977), hashOf(pixel + luck.yz * 977), hashOf(pixel + luck.zw * 977));
    now.xyz = (floor(exact) + vec3(lessThan(chance, fract(exact)))) * finest;
    result = now;
}
#endif
