// Soft light: from the air above, from the ground below, and from one sun. The first hour is a spring morning.

uniform vec4 _SunDirection = vec4(-0.841, 0.530, 0.110, 0);   // towards it
uniform vec4 _SunColour = vec4(1, 0.839, 0.596, 1);
uniform vec4 _AmbientUp = vec4(0.533, 0.576, 0.659, 1);
uniform vec4 _AmbientDown = vec4(0.427, 0.435, 0.537, 1);
uniform vec4 _AmbientCorner = vec4(0.373, 0.400, 0.561, 1);    // what is left of it where little air gets in

// air, sun: how much of each reaches the place, 0 to 1.
vec3 lit(vec3 albedo, vec3 normal, float air, float sun)
{
    vec3 ambient = mix(_AmbientDown.rgb, _AmbientUp.rgb, 0.5 + 0.5 * normal.y) * mix(_AmbientCorner.rgb, vec3(1), air);
    return albedo * (ambient + _SunColour.rgb * max(0, dot(normal, _SunDirection.xyz)) * sun);
}
