// A building's sprite. The mask lies like the sprite's page: red takes the owner's colour, green shines at night, blue is lamplight.
uniform sampler2D _MainTex;
uniform sampler2D _Mask;
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour
uniform vec4 _Color_1 = vec4(0.0);     // the owner's colour; without alpha, pennants stay as they are drawn
uniform vec4 _Color = vec4(1.0);
uniform float _Bouncing = 0.0;
uniform float _Pulse = 0.0;

VARYING vec2 uv;
VARYING vec4 tint;
VARYING float pulse;
VARYING float flicker;

#ifdef VERTEX
void main()
{
    vec4 position = worldPosition();
    position.y += _Bouncing * 0.008 * abs(sin(_Time * 5.0));
    gl_Position = _ViewProjection * position;
    uv = aUv;
    tint = premultiply(aColor * _Color);
    pulse = _Pulse * (0.6 + 0.4 * sin(_Time * 5.0));
    float phase = position.x * 9.0 + position.z * 5.0;
    flicker = 0.93 + 0.04 * sin(_Time * 3.1 + phase) + 0.03 * sin(_Time * 7.7 + phase * 2.0);
}
#else
#ifdef DISSOLVE
uniform float _StartTime = 0.0;
uniform float _DissolveSpeed = 1.25;
uniform float _CutReversal = 1.0; // 1 vanishes, 0 appears

float remaining()
{
    float done = clamp((_Time - _StartTime) * _DissolveSpeed, 0.0, 1.0);
    vec2 at = uv * _MainTexSize * 0.11;
    float blotch = 0.5 + 0.25 * (sin(at.x + 2.0 * sin(at.y * 0.7)) + sin(at.y * 1.3 + 2.0 * sin(at.x * 0.6)));
    return clamp((mix(done, 1.0 - done, _CutReversal) * 1.1 - blotch) * 10.0, 0.0, 1.0);
}
#endif

// Takes the larger picture for longer than the driver would, which keeps outlines crisp.
uniform float _Sharpness = -0.45;

void main()
{
    vec4 colour = texture(_MainTex, uv, _Sharpness);
    vec3 daylight = _SpriteColor.rgb;
#ifdef ROAD
    colour.rgb *= daylight;
#else
    vec3 mask = texture(_Mask, uv).rgb;

    // Pennants flutter: wherever one is, or is blown to, the picture is read from a little higher or lower.
    vec2 texels = _MainTexSize;
    float gust = uv.x * texels.x * 0.2 - _Time * 6.5 + uv.y * texels.y * 0.03;
    vec2 blown = uv + vec2(0.0, 3.2 * sin(gust)) / texels;
    float pennant = texture(_Mask, blown).r;
    if (max(pennant, mask.r) > 0.02)
    {
        colour = textureLod(_MainTex, blown, 0.0);
        colour.rgb *= 1.0 + 0.2 * pennant * cos(gust);
        mask.r = pennant;
    }

    colour.rgb = mix(colour.rgb, _Color_1.rgb * max(colour.r, max(colour.g, colour.b)), mask.r * _Color_1.a);
#ifdef NIGHT
    vec3 lit = colour.rgb * (daylight + vec3(1.05, 0.62, 0.05) * mask.b * flicker);
    colour.rgb = mix(lit, vec3(1.0, 0.74, 0.3) * flicker * colour.a + colour.rgb * 0.2, mask.g);
#else
    colour.rgb *= daylight;
#endif
#endif
    // Multiplying keeps the outlines dark, so that a highlighted building does not look washed out.
    colour.rgb *= 1.0 + vec3(2.0, 1.85, 1.4) * pulse;
    fragColor = colour * tint * _SpriteColor.a;
#ifdef DISSOLVE
    fragColor *= remaining();
#endif
}
#endif
