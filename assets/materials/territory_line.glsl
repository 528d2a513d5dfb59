// A border in its vertex colour: a bright line at v = 0 whose glow fades into the territory. DASHED repeats along u.
uniform float _Opacity = 1.0;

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
// shared: the sheets of the content compiler run this part too
vec4 borderAt(vec3 owner, float across, float pixel)
{
    // From close by the line stays as thin as from afar.
    float edge = min(0.2, 7.0 * pixel);
    float line = 1.0 - smoothstep(edge, edge + pixel, across);
    float core = 1.0 - smoothstep(0.15 * edge, 0.15 * edge + pixel, abs(across - 0.5 * edge));
    float glow = 0.5 * (1.0 - across) * (1.0 - across);
    return vec4(mix(owner, vec3(1.0), 0.55 * core), 1.0) * (max(0.95 * line, glow) * smoothstep(0.0, pixel, across));
}
// shared: end

void main()
{
    fragColor = borderAt(colour.rgb, uv.y, fwidth(uv.y)) * colour.a * _Opacity;
#ifdef DASHED
    fragColor *= 1.0 - smoothstep(0.3, 0.3 + fwidth(uv.x), abs(fract(uv.x) - 0.5));
#endif
}
#endif
