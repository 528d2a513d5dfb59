// Land in the vertex colour, and water wherever the height in the second coordinates is below 0.
uniform vec4 _Sand;
uniform vec4 _Shallows;
uniform vec4 _Depths;

VARYING vec3 land;
VARYING vec2 heightAndTide;

#ifdef VERTEX
void main()
{
    vec4 world = worldPosition();
    gl_Position = _ViewProjection * world;
    land = aColor.rgb;
    heightAndTide = vec2(aUv2.x, 0.003 * sin(_Time * 1.3 + world.x * 0.35 + world.z * 0.2));
}
#else
void main()
{
    float height = heightAndTide.x;
    float sharpness = 1.0 / max(fwidth(height), 1e-5);
    float shore = height + heightAndTide.y;
    vec3 water = mix(_Shallows.rgb, _Depths.rgb, clamp(shore * -7.0, 0.0, 1.0));
    water = mix(water, vec3(1.0), 0.6 * clamp(1.0 + shore * 130.0, 0.0, 1.0));
    vec3 ground = mix(_Sand.rgb, land, clamp((height - 0.012) * 60.0, 0.0, 1.0));
    fragColor = vec4(mix(water, ground, clamp(shore * sharpness, 0.0, 1.0)), 1.0);
}
#endif
