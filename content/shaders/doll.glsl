// A figure in a picture of its own: dressed and outlined, without light. _Cell: where its colours lie in _PartTex.
#include "common.glsl"
#include "person.glsl"
#include "dress.glsl"
#pragma cull none
#pragma blend alpha
#pragma depth off

uniform vec4 _Cell;
#ifdef VERTEX
void main()
{
    uv = uv0;
    gl_Position = toScreen(toWorld(position));
}
#else
void main()
{
    vec4 drawn = texture(_MainTex, uv);
    float cover = sharp(max(drawn.a, widened(outlineWidth(), 8)));
    if (cover <= 0) discard;
    result = vec4(mix(ink, dressed(drawn.rgb, _Cell.xy, 0), drawn.a), cover);
}
#endif
