// Smooth noise without a beginning or an end, 0 to 1 and around one half.

float hashOf(vec2 cell)
{
    // Whole numbers only: a hash from sines differs from one graphics chip to the next.
    uvec2 n = uvec2(ivec2(cell)) * uvec2(1597334673u, 3812015801u);
    return float(((n.x ^ n.y) * 1597334673u) >> 8) / 16777215.0;
}

float noise(vec2 at)
{
    vec2 cell = floor(at), f = at - cell;
    f = f * f * f * (f * (f * 6 - 15) + 10);
    return mix(mix(hashOf(cell), hashOf(cell + vec2(1, 0)), f.x), mix(hashOf(cell + vec2(0, 1)), hashOf(cell + vec2(1, 1)), f.x), f.y);
}

// Three octaves, for clouds, mist and patches.
float cloudNoise(vec2 at)
{
    return noise(at) * 0.57 + noise(at * 2.03 + 17.2) * 0.285 + noise(at * 4.11 + 41.7) * 0.145;
}

uniform sampler2D _Noise;    // made before: red is three octaves, the others one each; it begins anew after eight cells

// Four noises for less than one of those above.
vec4 noises(vec2 at) { return texture(_Noise, at * 0.125); }
