// Shapes with soft edges at any size: the texture says how deep inside the shape a point lies, from 0 to 1.
// uv1: where the edge lies, less a half; its width in pixels, less one. uv2.x: how much of the inside is seen, less one.
// uv2.y: the number of lines inside, and as the fraction the strength of a shadow.
#include "interface-vertex.glsl"

#ifdef FRAGMENT
void main()
{
    float depth = texture(_MainTex, uv).r;
    // Shapes grow deeper evenly towards the middle of their texture. The depth's own change would show the texture's few steps.
    float limit = detail1.x + 0.5, soft = (detail1.y + 1) * (fwidth(uv.x) + fwidth(uv.y));
    float inside = smoothstep(limit - soft, limit + soft, depth);
    float bands = floor(detail2.y), shadow = fract(detail2.y) / 0.99;
    float across = clamp((depth - limit) / max(1 - limit, 0.0001), 0, 1);
    float line = smoothstep(4 * soft, 2 * soft, abs(depth - limit - 2 * soft));
    if (bands > 0) line = max(line, smoothstep(0.35, 0.5, abs(fract(across * bands) - 0.5)) * (1 - across));
    float seen = inside * max(line, detail2.x + 1);
    float below = shadow * smoothstep(limit - 0.25, limit, depth) * (1 - inside);
    result = vec4(mix(vec3(0.11, 0.17, 0.21), tint.rgb, seen / max(seen + below, 0.001)), tint.a * max(seen, below));
}
#endif
