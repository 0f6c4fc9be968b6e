// The corner part of every interface shader: hands all of a graphic's vertex on to its pixels.
#include "common.glsl"
#pragma blend alpha
#pragma cull none
#pragma depth off

passed vec4 tint;
passed vec2 uv;
passed vec2 detail1, detail2, detail3;   // the other three texture coordinates, for what a shader likes
passed vec3 side;                        // normal and tangent as the graphic wrote them
passed vec4 edge;
passed float height;                     // the graphic's local z scale, which its canvas multiplies into the z of both

uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);           // the whole element's colour, beside that of its corners

#ifdef VERTEX
void main()
{
    tint = colour * _Color;
    uv = uv0;
    detail1 = uv1;
    detail2 = uv2;
    detail3 = uv3;
    side = normal;
    edge = tangent;
    height = max(abs(normal.z), abs(tangent.z));
    gl_Position = toScreen(toWorld(position));
}
#endif
