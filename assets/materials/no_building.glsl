// Darkens a cell on which nothing can stand. The colour is 1 for each side with free ground: west, east, south, north.
VARYING vec2 uv;
VARYING vec4 open;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv;
    open = aColor;
}
#else
void main()
{
    vec4 edges = open * (1.0 - smoothstep(0.03, 0.045, vec4(uv.x, 1.0 - uv.x, uv.y, 1.0 - uv.y)));
    float outline = max(max(edges.x, edges.y), max(edges.z, edges.w));
    fragColor = mix(vec4(0.01, 0.01, 0.04, 0.22), vec4(0.77, 0.14, 0.1, 0.85), outline);
}
#endif
