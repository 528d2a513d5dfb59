// The cells of the tower defence's field, one of which is lit.
uniform vec4 _MainTex_ST = vec4(25.0, 7.0, 1.0, 1.0);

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
    vec2 cell = abs(at * _MainTex_ST.xy + _MainTex_ST.zw - 0.5);
    float edge = max(cell.x, cell.y);
    float fill = mix(0.95, 0.3, smoothstep(0.0, 0.12, 0.5 - edge));
    fragColor = vec4(1.0, 0.93, 0.55, 1.0) * fill * step(edge, 0.5);
}
#endif
