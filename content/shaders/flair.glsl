// An ornament that is drawn point by point and vanishes in the same order: the texture's red tells how late a point comes.
// uv1: how much is drawn, and how much has vanished again.
#include "interface-vertex.glsl"

#ifdef FRAGMENT
void main()
{
    const float soft = 0.3;   // how much of the way is between nothing and all
    vec4 picture = texture(_MainTex, uv);
    vec2 front = detail1 * (1 + soft) - picture.r;
    float seen = clamp(front.x / soft, 0, 1) * clamp(1 - front.y / soft, 0, 1);
    result = vec4(tint.rgb, tint.a * picture.a * seen);
}
#endif
