// An island on the sea chart. uv1: how much it is mixed with the sea, and how much with the raiders' dark.
#include "interface-vertex.glsl"

uniform vec4 _ChartSea = vec4(0.773, 0.816, 0.776, 1);

#ifdef FRAGMENT
void main()
{
    const vec3 soot = vec3(0.05, 0.08, 0.1), ash = vec3(0.36, 0.42, 0.44);
    vec4 picture = texture(_MainTex, uv);
    float solid = smoothstep(0.6, 1, picture.a);   // the lines along the shore are not
    vec3 colour = mix(picture.rgb, mix(_ChartSea.rgb, vec3(0.9), 0.25), 0.74 * detail1.x * mix(0.3, 1, solid));
    float light = dot(picture.rgb, vec3(0.3, 0.55, 0.15));
    colour = mix(colour, mix(soot, ash, light), detail1.y);
    result = vec4(colour, picture.a * mix(1, solid, detail1.y)) * tint;
}
#endif
