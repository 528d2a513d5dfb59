// The way of a march: chevrons in its colour that run towards its goal over a faint band. u counts them, v goes across.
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
    fragColor = vec4(colour.rgb * mix(0.45, 1.0, chevron), 1.0) * (colour.a * band * mix(0.3, 1.0, chevron));
}
#endif
