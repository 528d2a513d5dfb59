// The sails of a windmill: a whole texture that turns about its middle.
uniform sampler2D _MainTex;
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    float turn = _Time * 0.7;
    uv = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * (aUv2 - 0.5) + 0.5;
}
#else
void main()
{
    fragColor = texture(_MainTex, uv, -0.45) * premultiply(_SpriteColor);
}
#endif
