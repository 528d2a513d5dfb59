// Dashes that creep along a line.
VARYING float along;
VARYING float across;
VARYING vec4 tint;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    along = aUv2.x - _Time;
    across = aUv.y * 2.0 - 1.0;
    tint = premultiply(aColor);
}
#else
void main()
{
    float dash = 1.0 - abs(fract(along) * 2.0 - 1.0) / 0.7;
    fragColor = tint * clamp(dash * 8.0, 0.0, 1.0) * clamp((1.0 - abs(across)) * 3.0, 0.0, 1.0);
}
#endif
