// The way of a march: chevrons in its colour that run towards its goal over a faint band.
// Red is no lighter than grass, so its band is dark. u counts the chevrons, v goes across.
VARYING vec2 uv;
VARYING vec4 colour;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv;
    colour = aColor;
}
#else
void main()
{
    float across = abs(uv.y - 0.5) * 2.0;
    float along = abs(fract(uv.x + 0.3 * across - _Time * 1.2) - 0.5);
    float chevron = 1.0 - smoothstep(0.2, 0.2 + fwidth(uv.x) * 1.5, along);
    float band = 1.0 - smoothstep(1.0 - fwidth(across) * 1.5, 1.0, across);
    float rim = smoothstep(0.15, 0.15 + fwidth(uv.x) * 1.5, along);
    float light = smoothstep(0.4, 0.8, max(colour.g, colour.b));
    vec3 shown = mix(colour.rgb * mix(0.15, 0.45, light), mix(colour.rgb, vec3(1.0, 0.95, 0.82), rim), chevron);
    fragColor = vec4(shown, 1.0) * (colour.a * band * mix(mix(0.65, 0.3, light), 1.0, chevron));
}
#endif
