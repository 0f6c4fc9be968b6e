// What all that people wear and carry has in common: one outline around it, flat light, and how it shows that it is chosen.
#include "fog.glsl"

passed vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 _SelectionColor;   // a: how much
uniform float _Hover;
#ifndef _LYING_ON
uniform float _SnowAmount;
uniform float _Flying;          // 1 for missiles
#endif

// What makes a squad's colour as clear in the world as it has to be to be told from afar. Raiders stay dark, and bone is darker on snow.
float clearer(vec3 cloth)
{
    float most = max(max(cloth.r, 0.01), max(cloth.g, cloth.b));    // black, too, can be divided by it
    float clear = mix(1, mix(most, 0.9, 0.75) / most, smoothstep(0.25, 0.45, most));
#ifndef _LYING_ON
    clear *= 1 - 0.24 * _SnowAmount * smoothstep(0.5, 0.7, min(cloth.r, min(cloth.g, cloth.b)));
#endif
    return clear;
}

#ifndef VERTEX
const vec3 ink = vec3(0.149, 0.188, 0.235);

// How wide the outline is, in pixels: wider on larger figures, but less so than they are.
float outlineWidth()
{
    float viewHeight = 2 / length(vec3(_ViewProjection[0].y, _ViewProjection[1].y, _ViewProjection[2].y));
    float width = 0.0048 * _TargetSize.y / sqrt(viewHeight);
#ifdef _LYING_ON
    return 0.6 * width;
#else
    return width * (1 - 0.4 * _Flying);
#endif
}

// How much of the place the figure covers when it is drawn that much wider all around. looks: at its picture, into so many of 8 directions.
float widened(float width, int looks)
{
    vec2 right = dFdx(uv) * width, up = dFdy(uv) * width;
    float most = 0;
    for (int i = 0; i < looks; i++)
    {
        float angle = i * 0.7854;
        most = max(most, texture(_MainTex, uv + right * cos(angle) + up * sin(angle)).a);
    }
    return most;
}

// One pixel from nothing to all.
float sharp(float cover) { return clamp((cover - 0.5) / max(fwidth(cover), 0.01) + 0.5, 0, 1); }

// How much of the pixel the picture covers with its outline, and how much with the bright rim of those who are chosen or pointed at.
vec2 outlined(float drawn)
{
    float width = outlineWidth(), rim = (1 - _Cinematic) * max(_SelectionColor.a, 0.75 * _Hover);
    float figure = sharp(max(drawn, widened(width, 8)));
    // Hardly anybody is chosen, and where there is no graphics card, what is not needed takes its time, too.
    float wider = sharp(widened(width * (1 + 0.9 * rim), rim > 0 ? 8 : 0));
    return vec2(figure, max(figure, wider));
}

// figure: how much of the pixel is not rim. light: sky and sun, from 0 to 1.
vec3 shownPerson(vec3 albedo, float figure, vec2 light, vec3 world)
{
    vec3 ambient = 0.79 * airlight(1) + 0.36 + 0.3 * flashlight(), sun = 0.29 * sunlight(0) * sunlight(0);
    ambient += 0.45 * ember * firelight(world);
    albedo *= ambient * mix(mix(_ShadowColor.rgb, vec3(1), 0.8), vec3(1), light.x) + sun * mix(0.4, 1, light.y);    // in the shade, too, one can tell whose they are
    float chosen = (1 - _Cinematic) * _SelectionColor.a;
    albedo *= 1 + 0.12 * max(chosen, (1 - _Cinematic) * _Hover);
    const vec3 lamp = vec3(1, 0.70, 0.20);    // as around all that is chosen
    albedo = mix(mix(vec3(1), mix(lamp, _SelectionColor.rgb, 0.1), chosen), albedo, figure);
    return mix(faded(albedo), fogColour(gl_FragCoord.xy), fogAt(-0.2, world.y));
}

// How clearly the water shows it: people fade sooner than the land they stand on.
float mirroredPerson(vec3 world) { return mirrored(world) * exp(-0.66 * max(0, world.y - _WaterLevel)); }
#endif
