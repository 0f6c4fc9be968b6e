// A way on the sea chart, drawn onto a broad strip: dots, or dashes of ink that grow out of them.
// uv1: how much is inked from either end. uv2: units along the strip and across it. uv3: the stretch along it that no island covers.
#include "interface-vertex.glsl"

uniform float _Inked, _Thickness = 0.35;
uniform vec4 _Ink = vec4(0.114, 0.169, 0.212, 1);

#ifdef FRAGMENT
const float dash = 1.1, gap = 0.85, bend = 0.045;
const float whole = 0.8;    // a way that leads on is inked to its end

void main()
{
    float length = max(detail3.y - detail3.x, 0.01), at = detail2.x - detail3.x, way = at / length;
    float count = max(floor(length / (dash + gap) + 0.5), 1), gait = length / count;
    float mark = clamp(floor(at / gait), 0, count - 1);
    vec2 inked = clamp(detail1 / whole * count - vec2(mark, count - 1 - mark), 0, 1);
    float ink = _Inked * max(inked.x, inked.y);
    float reach = 0.5 * (dash - _Thickness) * ink;
    float across = detail2.y - 4 * bend * length * way * (1 - way);
    float away = distance(vec2(max(abs(at - (mark + 0.5) * gait) - reach, 0), across), vec2(0)) - 0.5 * _Thickness;
    float pixel = distance(vec2(dFdx(detail2.y), dFdy(detail2.y)), vec2(0));
    float cover = clamp(0.5 - away / pixel, 0, 1) * step(0, way) * step(way, 1);
    vec4 colour = _Inked > 0.5 ? _Ink * vec4(1, 1, 1, step(0.001, ink)) : vec4(0.318, 0.376, 0.416, 0.55);
    result = colour * tint * vec4(1, 1, 1, cover);
}
#endif
