// A shaft of light on somebody who was just chosen. Its corners stand on its axis.
// uv1.x: to which side the corner goes, -1 or 1. uv1.y: how bright it is there, from -1 down to nothing at 0.
#include "common.glsl"
#include "fog.glsl"
#pragma cull none
#pragma blend alpha

passed vec2 place;
passed vec3 world;
uniform float _Radius;
uniform vec4 _Color = vec4(1);

const float widest = 0.1;

#ifdef VERTEX
void main()
{
    place = uv1;
    mat3 viewer = transpose(mat3(_View));   // right, up and ahead
    world = toWorld(position) + viewer[0] * uv1.x * _Radius;
    gl_Position = toScreen(world - 0.35 * viewer[2]);   // before the one whom it lights
}
#else
void main()
{
    float across = 1 - abs(place.x);
    float soft = across * across * (3 - 2 * across) * pow(max(-place.y, 0), 14);
    vec3 light = mix(_Color.rgb, vec3(1), 0.35 + 0.4 * across);
    result = vec4(light, 0.65 * soft * smoothstep(0, 0.5 * widest, _Radius) * (1 - fogAmount(world)));
}
#endif
