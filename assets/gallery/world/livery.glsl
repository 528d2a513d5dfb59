// A sprite whose magenta parts take the vertex colour, so that all players share one picture and one draw.
uniform sampler2D _MainTex;

VARYING vec2 uv;
VARYING vec4 livery;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv;
    livery = vec4(aColor.rgb - vec3(1.0, 0.0, 1.0), aColor.a);
}
#else
void main()
{
    vec4 color = texture(_MainTex, uv);
    color.rgb += livery.rgb * max(min(color.r, color.b) - color.g, 0.0);
    fragColor = color * livery.a;
}
#endif
