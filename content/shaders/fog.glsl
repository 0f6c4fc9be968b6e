// The air: one backdrop of fog and sky, into which everything far away fades without a seam.

uniform vec4 _FogTop = vec4(0.906, 0.827, 0.761, 1);
uniform vec4 _FogBottom = vec4(0.635, 0.749, 0.792, 1);
uniform vec4 _FogGlow = vec4(1, 0.906, 0.749, 1);
uniform vec4 _FogGlowPlace = vec4(0.1, 0.9, 0, 0);   // where on the screen the sun is felt, from the lower left corner

// The fog's colour depends on the place on the screen alone.
vec3 fogColour(vec2 pixel)
{
    vec2 screen = pixel * _TargetSize.zw;
    vec2 away = (screen - _FogGlowPlace.xy) * vec2(_TargetSize.x * _TargetSize.w, 1);
    vec3 colour = mix(_FogBottom.rgb, _FogTop.rgb, smoothstep(0, 1, screen.y));
    return mix(colour, _FogGlow.rgb, 0.9 * exp(-1.9 * dot(away, away)));
}
