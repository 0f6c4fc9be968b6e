// The fog that closes over the sea chart and opens on it. uv: places on the screen, in its heights.
#include "interface-vertex.glsl"

#ifdef FRAGMENT
#include "fog.glsl"

uniform vec4 _VeilRight = vec4(1, 0, 0, 0);

void main()
{
    float streaks = noises(uv * vec2(0.9, 2.2) + vec2(_Time.x * 0.02, 0)).r;
    float cover = smoothstep(0, 0.45, _FogVeil * 1.45 - streaks * (1 - _FogVeil));
    result = vec4(fogColourSeen(gl_FragCoord.xy, _VeilRight.xyz), cover);
}
#endif
