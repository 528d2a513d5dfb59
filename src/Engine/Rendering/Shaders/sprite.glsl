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
    tint = premultiply(aColor * _Color);
#ifdef LIT
    tint.rgb *= light(worldNormal());
#endif
}
#else
void main()
{
    fragColor = texture(_MainTex, uv) * tint;
#ifdef CLIP_RECT
    if (isClipped(place))
        discard;
#endif
#ifdef GREY
    fragColor.rgb = vec3(dot(fragColor.rgb, vec3(0.299, 0.587, 0.114)));
#endif
#ifdef ALPHA_CLIP
    if (fragColor.a < 0.02)
        discard;
#endif
}
#endif
