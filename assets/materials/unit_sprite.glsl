// A frame of a figure. The mask lies like the frame's page; its red takes the owner's colour. Fades use the renderer's own alpha.
uniform sampler2D _MainTex;
uniform sampler2D _Mask;
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour
uniform vec4 _Color_G = vec4(0.0);     // the owner's colour; without alpha, cloth stays as it is drawn

VARYING vec2 uv;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * worldPosition();
    uv = aUv;
    // Figures keep half of their daylight, or a fight at night would be specks on dark ground.
    tint = premultiply(aColor * mix(vec4(1.0), _SpriteColor, 0.5));
}
#else
void main()
{
    vec4 colour = texture(_MainTex, uv);
    float brightness = max(colour.r, max(colour.g, colour.b));
    colour.rgb = mix(colour.rgb, _Color_G.rgb * brightness, texture(_Mask, uv).r * _Color_G.a);
    fragColor = colour * tint;
}
#endif
