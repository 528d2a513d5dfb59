// A figure that turns to light: the alpha of the second colour says how far.
uniform sampler2D _MainTex;
uniform vec4 _Color2 = vec4(1.0, 0.95, 0.75, 0.0);

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv;
    tint = premultiply(aColor);
}
#else
void main()
{
    fragColor = texture(_MainTex, uv) * tint;
    fragColor.rgb = mix(fragColor.rgb, _Color2.rgb * fragColor.a, _Color2.a);
}
#endif
