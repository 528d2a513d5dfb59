// The ground of the tower defence: one CELL that is lit, or the trodden road between both castles.
uniform vec4 _MainTex_ST = vec4(25.0, 7.0, 1.0, 1.0);
uniform vec4 _SpriteColor = vec4(1.0);

VARYING vec2 at;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    at = aUv;
}
#else
void main()
{
#ifdef CELL
    vec2 cell = abs(at * _MainTex_ST.xy + _MainTex_ST.zw - 0.5);
    float edge = max(cell.x, cell.y);
    float fill = mix(0.95, 0.3, smoothstep(0.0, 0.12, 0.5 - edge));
    fragColor = vec4(1.0, 0.93, 0.55, 1.0) * fill * step(edge, 0.5);
#else
    float side = abs(at.y - 0.5) * 2.0 + 0.1 * sin(at.x * 31.0) + 0.05 * sin(at.x * 83.0 + 1.7);
    fragColor = premultiply(vec4(0.72, 0.6, 0.4, 0.75) * _SpriteColor) * smoothstep(0.95, 0.55, side)
        * smoothstep(0.0, 0.07, min(at.x, 1.0 - at.x) - 0.02 * side);
#endif
}
#endif
