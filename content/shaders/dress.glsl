// What a figure wears. In its picture magenta is cloth, blue the shade of cloth, green hair, and one colour is skin.
// A cell of _PartTex, 16 by 16 in 256ths of it, has the colours: shade at the lower left, cloth in the middle, and only for somebody
// who is known by his looks hair at the upper left and skin at the upper right.
uniform sampler2D _PartTex;

vec4 worn(vec2 cell, vec2 place) { return texture(_PartTex, cell + place / 256); }

vec3 usualHair(float luck)
{
    const vec3 colours[4] = vec3[](vec3(0.545, 0.353, 0.2), vec3(0.36, 0.26, 0.21), vec3(0.8, 0.54, 0.27), vec3(0.6, 0.36, 0.2));
    return colours[int(luck * 3.99)];
}

vec3 dressed(vec3 drawn, vec2 cell, float luck)
{
    const vec3 drawnSkin = vec3(0.965, 0.796, 0.627);
    float cloth = max(0, min(drawn.r, drawn.b) - drawn.g), shade = max(0, drawn.b - max(drawn.r, drawn.g)), hair = max(0, drawn.g - max(drawn.r, drawn.b));
    vec4 ownHair = worn(cell, vec2(2, 13)), ownSkin = worn(cell, vec2(14, 13));
    vec3 rest = drawn - vec3(cloth, hair, cloth + shade);
    rest = mix(rest, ownSkin.rgb, ownSkin.a * smoothstep(0.24, 0.06, distance(drawn, drawnSkin)));
    vec3 light = worn(cell, vec2(8, 6)).rgb;
    return rest + clearer(light) * (cloth * light + shade * worn(cell, vec2(2)).rgb) + hair * mix(usualHair(luck), ownHair.rgb, ownHair.a);
}
