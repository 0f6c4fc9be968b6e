// Tufts and flowers: small pictures that stand in the turf and turn towards whoever looks. Fallen leaves lie on it.
// _OUTLINE_OUTER: only a line of ink around the plant, for bushes that stand out from the turf. _OUTLINE_INNER: what is inside of it.
#include "common.glsl"
#include "baked.glsl"
#include "fog.glsl"
#include "ground.glsl"
#include "highlight.glsl"
#pragma cull none
#pragma blend coverage

passed vec2 uv;
passed vec3 world;
passed vec3 foot;
passed vec4 veil;
passed float luck;      // what makes one differ from the next
passed float warmth;
uniform sampler2D _MainTex;
uniform vec4 _WindDir = vec4(0.94, 0, 0.34, 0);
uniform float _WindSpeed = 1;
uniform vec4 _TuftColor = vec4(0.45, 0.58, 0.38, 1);    // of the season
uniform sampler2D _TuftYear;                            // the same over the whole year
uniform float _Year;
uniform float _Seasonal;    // 1: the plant has the colour of the season, and the picture only says how light each part of it is

#ifdef VERTEX
void main()
{
    const float sunkBy = 0.09;   // the ground that is walked on lies lower than the turf
    vec3 right = transpose(mat3(_View))[0];
    uv = uv0;
    luck = colour.r;
    warmth = firelight(toWorld(position));
    foot = toWorld(position) + vec3(0, uv1 == vec2(0) ? sunkBy + 0.015 : sunkBy, 0);
    world = foot + (right * uv1.x + vec3(0, uv1.y, 0)) * (1 - snowAt(0.5));   // nothing grows through it
    world += _WindDir.xyz * max(0, uv1.y) * 0.1 * _WindSpeed * (1 + sin(_Time.x * 2.3 + dot(foot, vec3(3))));
    gl_Position = toScreen(world);
    veil = veiled(gl_Position, world);
}
#else
void main()
{
    vec4 picture = texture(_MainTex, uv);
#ifdef _OUTLINE_OUTER
    const int directions = 8;
    vec2 thick = 3 / vec2(textureSize(_MainTex, 0));
    float inside = picture.a;
    for (int i = 0; i < directions; i++)
    {
        float turn = i * 6.2831853 / directions;
        picture.a = max(picture.a, texture(_MainTex, uv + thick * vec2(cos(turn), sin(turn))).a);
    }
    picture.a *= 1 - inside;
#endif
    if (picture.a <= max(_LeastCover, 0.02)) discard;
    const float ahead = 0.08;   // how much of the year some plants are ahead of others
    vec3 season = mix(_TuftColor.rgb, texture(_TuftYear, vec2(_Year + ahead, 0.5)).rgb, luck);
    picture.rgb = mix(picture.rgb, season * dot(picture.rgb, vec3(0.6, 1.1, 0.3)), _Seasonal);
    vec3 shade = pale(shaded(picture.rgb, vec3(0, 1, 0), bakedLight(foot + vec3(0, 0.1, 0)), 1)) + picture.rgb * ember * warmth;
    shade = highlighted(shade, foot, 1 - _Cinematic);
#ifdef _OUTLINE_OUTER
    shade = vec3(0.114, 0.169, 0.212);
#endif
    result = behind(shade, veil, world);
    if (!seenInMirror()) result.a = picture.a;
}
#endif
