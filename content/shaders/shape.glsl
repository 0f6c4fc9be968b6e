// Rounded boxes that need no texture: panels, pills, discs, rings, wedges, their edges and soft shadows, each in one rectangle and
// sharp at any size. Pictures have a shader of their own: where there is no graphics card, every pixel costs what any pixel may need.
#include "interface-vertex.glsl"
#pragma corners few

uniform float _LineWidth = 1;           // no line is thinner, in pixels

#ifdef FRAGMENT
const float pi = 3.14159265;

// How far a point lies outside a box with round corners; less than nothing inside.
float outside(vec2 point, vec2 halfSize, float radius)
{
    vec2 corner = abs(point) - halfSize + radius;
    return length(max(corner, 0)) + min(max(corner.x, corner.y), 0) - radius;
}

// The share of a bell curve of width 1 that lies below x.
float below(float x)
{
    float a = abs(x) * 0.70710678;
    float tail = 1 + a * (0.278393 + a * (0.230389 + a * (0.000972 + a * 0.078108)));
    tail = 0.5 / (tail * tail * tail * tail);
    return x < 0 ? tail : 1 - tail;
}

// A blurred box, nearly as a bell curve would blur it: its corners get rounder, and what is narrow gets fainter.
float blurred(vec2 point, vec2 halfSize, float radius, float blur)
{
    float narrow = min(halfSize.x, halfSize.y);
    float away = outside(point, halfSize, min(length(vec2(radius, 1.6 * blur)), narrow));
    return below(-away / blur) - below(-(away + 2 * narrow) / blur);
}

// How much of a pixel the box covers.
float box()
{
    vec2 halfSize = detail1;
    float radius = detail2.x, blur = detail2.y, line = detail3.x;
    float depth = edge.z, sweep = edge.w;   // the canvas has multiplied the depth by the height
    float pixel = length(dFdx(uv));         // in the shape's own units
    float seen;
    if (blur > 0) seen = blurred(uv + vec2(0, depth), halfSize, radius, max(blur, pixel * 0.5));
    else
    {
        float away = outside(uv + vec2(0, depth / 2), halfSize + vec2(0, depth / 2), radius);
        if (line > 0) away = max(away, -away - max(line, _LineWidth * pixel));
        seen = clamp(0.5 - away / pixel, 0, 1);
    }
    if (sweep < 1)
    {
        // Round from the top like the hand of a clock, with both edges smooth.
        float turn = atan(uv.x, uv.y) / (2 * pi);
        float past = (turn < 0 ? turn + 1 : turn) * 2 * pi;
        float end = sweep * 2 * pi;
        float far = length(uv);
        float inside = min(past, end - past);
        if (past > end) inside = -min(past - end, 2 * pi - past);
        seen *= clamp(0.5 + inside * far / pixel, 0, 1);
    }
    return seen;
}

void main()
{
    result = vec4(tint.rgb, tint.a * box());
#ifdef _MASK
    if (result.a < 0.5) discard;
#endif
}
#endif
