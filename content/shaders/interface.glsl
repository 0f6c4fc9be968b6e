// Pictures and letters from a texture, and rounded boxes that need none: panels, pills, discs, rings, wedges, their edges
// and soft shadows, each in one rectangle and sharp at any size. One program for both, so that a menu's boxes and words are
// drawn together. With _MASK only what is really there leaves its mark for the things inside.
#include "interface-vertex.glsl"

uniform sampler2D _SecondTex, _ThirdTex, _FourthTex;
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

// Pictures can be darkened and greyed: uv3 says how much of their brightness and saturation is missing, below zero.
vec3 toned(vec3 colour)
{
    return mix(vec3(max(max(colour.r, colour.g), colour.b)), colour, detail3.y + 1) * (detail3.x + 1);
}

void main()
{
    // Boxes have a sweep; pictures say there in which texture they are.
    if (edge.w > 0) result = vec4(1, 1, 1, box());
    else if (edge.w > -0.5) result = texture(_MainTex, uv);
    else if (edge.w > -1.5) result = texture(_SecondTex, uv);
    else if (edge.w > -2.5) result = texture(_ThirdTex, uv);
    else result = texture(_FourthTex, uv);
    result *= tint;
    if (edge.w <= 0) result.rgb = toned(result.rgb);
#ifdef _MASK
    if (result.a < 0.5) discard;
#endif
}
#endif
