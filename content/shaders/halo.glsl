// The glow of the air around a fire, before what stands beside it. uv0: -1 to 1 around the fire.
#include "common.glsl"
#include "billboard.glsl"
#include "fog.glsl"
#pragma corners few
#pragma cull none
#pragma blend premultiplied

passed vec2 place;
passed float strength;
uniform float _Fire;
uniform float _Lamps;    // 0 by day, 1 at night

#ifdef VERTEX
void main()
{
    const float reach = 2.1;
    place = uv0;
    vec3 world = billboard(uv0 * reach);
    strength = mix(0.26, 0.4, _Lamps) * min(1, 1.6 * _Fire) * (0.94 + 0.06 * sin(_Time.x * 9) * sin(_Time.x * 5.3)) * (1 - fogAt(-0.2, world.y));
    gl_Position = toScreen(world - 2 * transpose(mat3(_View))[2]);
}
#else
void main()
{
    float near = max(0, 1 - length(place));
    float amount = strength * near * near * (3 - 2 * near);
    result = vec4(vec3(1, 0.54, 0.23) * amount, 0.6 * amount);    // it covers a little of what lies behind, so that many of them don't dazzle
}
#endif
