// Hatches a cell on which nothing can stand. The colour is 1 for each side with free ground: west, east, south, north.
VARYING vec2 place;
VARYING vec2 uv;
VARYING vec4 open;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    place = worldPosition().xz;
    uv = aUv;
    open = aColor;
}
#else
void main()
{
    vec4 edges = open * (1.0 - smoothstep(0.03, 0.045, vec4(uv.x, 1.0 - uv.x, uv.y, 1.0 - uv.y)));
    float outline = max(max(edges.x, edges.y), max(edges.z, edges.w));
    float stripe = smoothstep(0.2, 0.3, abs(fract((place.x + place.y) / 3.0) - 0.5));
    fragColor = vec4(0.9, 0.16, 0.12, 1.0) * max(0.24 + 0.14 * stripe, 0.85 * outline);
}
#endif
