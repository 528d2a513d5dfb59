// The lamplight on the ground around a building. It follows the darkness of the hour, and by day covers no pixel.
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour

VARYING vec2 at;
VARYING float strength;

#ifdef VERTEX
void main()
{
    at = aUv2 * 2.0 - 1.0;
    strength = 1.0 - smoothstep(0.55, 0.8, _SpriteColor.r);
    gl_Position = strength > 0.0 ? clipPosition() : vec4(0.0);
}
#else
void main()
{
    float near = max(1.0 - dot(at, at), 0.0);
    fragColor = vec4(0.62, 0.36, 0.08, 0.12) * near * near * strength;
}
#endif
