// A solid among sprites: lit from where their painted sun stands, with the dark edges that they have.
uniform vec4 _Color = vec4(1.0);
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour
uniform float _Glow = 0.0;

VARYING vec2 uv;
VARYING float lit;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    uv = aUv;
    lit = 0.72 + 0.36 * dot(worldNormal(), normalize(vec3(-0.6, 0.75, -0.25)));
}
#else
void main()
{
    vec2 inside = min(uv, 1.0 - uv) / fwidth(uv);
    float edge = smoothstep(0.4, 1.4, min(inside.x, inside.y));
    vec3 colour = _Color.rgb * mix(lit * _SpriteColor.rgb, vec3(0.4 + 0.7 * lit), _Glow) * (0.92 + 0.16 * uv.y);
    fragColor = vec4(mix(colour * vec3(0.42, 0.36, 0.36), colour, edge), 1.0);
}
#endif
