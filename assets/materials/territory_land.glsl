// Ground that an alliance holds, in the colour of its flag. It grows stronger as it grows smaller.
VARYING vec2 place;
flat VARYING vec4 colour;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    place = worldPosition().xz;
    colour = aColor;
}
#else
void main()
{
    float unitsPerPixel = fwidth(place.x);
    float strength = mix(0.05, 0.36, smoothstep(0.04, 0.6, unitsPerPixel));
    fragColor = vec4(colour.rgb, 1.0) * (colour.a * strength);
}
#endif
