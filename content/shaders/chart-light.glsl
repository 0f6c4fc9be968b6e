// A round light without an edge. uv: from −1 to 1 on both axes.
#include "interface-vertex.glsl"

#ifdef FRAGMENT
void main()
{
    float left = max(0, 1 - dot(uv, uv));
    float opacity = tint.a * left * left;
    // The colours of a screen are so few that a light this soft would show rings, unless its pixels are a little uneven.
    float uneven = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) * 1.5 - 0.75;
    result = vec4(tint.rgb + uneven / 255 / max(opacity, 0.02), opacity);
}
#endif
