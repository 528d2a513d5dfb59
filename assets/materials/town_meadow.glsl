// Grass without a texture, for the picture of the town.
VARYING vec2 place;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    place = worldPosition().xz;
}
#else
void main()
{
    vec2 at = place * 2.2;
    float patches = 0.5 + 0.25 * (sin(at.x + 1.7 * sin(at.y * 0.8)) + sin(at.y * 1.1 + 1.3 * cos(at.x * 0.7)));
    fragColor = vec4(mix(vec3(0.36, 0.59, 0.36), vec3(0.52, 0.70, 0.36), patches), 1.0);
}
#endif
