// Drops and flakes, each in the place that its pixel tells. Mesh: uv0 picture, uv1 corner, uv2 pixel.
// With _STREAKS they are drawn out along their way.
#include "common.glsl"
#include "fog.glsl"
#include "wind.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 uv;
passed vec4 tint;     // with the fog before it, which is the same all over so small a thing
uniform sampler2D _MainTex;
uniform sampler2D _PosTex0;
uniform sampler2D _PosTex1;
uniform float _Interpolator;           // 0 to 1 from the first to the second, 1 to 2 back to the first
uniform mat4 _Tex2World;
uniform vec4 _Color = vec4(1);
uniform float _FallSpeed = 1;
uniform float _Lightness = 1;

#ifdef VERTEX
void main()
{
    ivec2 pixel = ivec2(uv2 * textureSize(_PosTex0, 0) + 0.5);
    vec4 from = texelFetch(_PosTex0, pixel, 0), to = texelFetch(_PosTex1, pixel, 0);
    if (_Interpolator >= 1) { vec4 other = from; from = to; to = other; }
    bool jumps = any(greaterThan(abs(to.xyz - from.xyz), vec3(0.4)));
    vec4 now = jumps ? to : mix(from, to, fract(_Interpolator));

    uv = uv0;
    vec3 world = (_Tex2World * vec4(now.xyz, 1)).xyz;
    mat3 viewer = transpose(mat3(_View));
    vec3 up = viewer[1], right = viewer[0];
#ifdef _STREAKS
    up = normalize(vec3(0, _FallSpeed, 0) - windAt(world) * _Lightness);
    right = normalize(cross(up, viewer[2]));
#endif
    gl_Position = now.a == 0 ? vec4(0, 0, -2, 1) : toScreen(world + right * uv1.x + up * uv1.y);
    float far = fogAmount(world);
    vec3 fog = fogColour((gl_Position.xy * 0.5 + 0.5) * _TargetSize.xy);
    tint = vec4(mix(_Color.rgb, fog, 0.5 * far), _Color.a * (1 - 0.85 * far));
}
#else
void main()
{
    result = texture(_MainTex, uv) * tint;
}
#endif
