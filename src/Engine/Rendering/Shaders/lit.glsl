uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
uniform vec4 _Color = vec4(1.0);

VARYING vec2 uv;
VARYING vec4 tint;
#ifdef CLIP_RECT
VARYING vec2 place;
#endif

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef CLIP_RECT
    place = worldPosition().xy;
#endif
    tint = premultiply(aColor * _Color * vec4(light(worldNormal()), 1.0));
}
#else
void main()
{
    fragColor = texture(_MainTex, uv) * tint;
#ifdef CLIP_RECT
    if (isClipped(place))
        discard;
#endif
}
#endif
