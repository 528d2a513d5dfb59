// As much arithmetic for each pixel as the land takes at most, and nothing to see. It needs no picture, so that it can be drawn at once.
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv;
}
#else
void main()
{
    // Each line takes eight instructions and needs the one before. The values never settle, so no compiler can leave any out.
    vec4 value = vec4(uv, 1.0 - uv) * 0.8 + 0.1;
    for (int i = 0; i < 22; i++)
    {
        value *= 3.9 - 3.9 * value;
        value *= 3.9 - 3.9 * value;
        value *= 3.9 - 3.9 * value;
    }

    fragColor = value * 0.001;
}
#endif
