// Soft light around a picture or letters. uv0 reaches beyond the picture; uv1 and uv2 are its lower left and upper right corner,
// uv3 how much of the texture a unit shows.
#include "interface-vertex.glsl"

uniform vec4 _GlowColor = vec4(1);
uniform float _GlowStrength;   // 0.02 is a usual glow
uniform float _GlowSize;       // how far it reaches, in units of the interface
uniform float _ClipValue;      // pictures are cut at their rectangle from 0 on

#ifdef FRAGMENT
float covered(vec2 place)
{
    vec2 inside = step(detail1, place) * step(place, detail2);
    return texture(_MainTex, place).a * (_ClipValue < 0 ? 1 : inside.x * inside.y);
}

void main()
{
    const int rings = 4, directions = 12;
    vec2 size = detail3 * _GlowSize;
    float sum = covered(uv), weights = 1;
    for (int ring = 1; ring <= rings; ring++)
    {
        float reach = float(ring) / rings, weight = 1.2 - reach;
        for (int i = 0; i < directions; i++)
        {
            float turn = (i + 0.5 * ring) * 6.2831853 / directions;
            sum += weight * covered(uv + reach * (vec2(cos(turn), sin(turn)) * size));
            weights += weight;
        }
    }
    result = vec4(_GlowColor.rgb, _GlowColor.a * tint.a * clamp(100 * _GlowStrength * sum / weights, 0, 1));
}
#endif
