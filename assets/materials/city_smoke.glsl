// A plume of chimney smoke on one quad, so that a town full of them costs no particles. The red of its colour is its phase.
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour

VARYING vec2 at;
VARYING float time;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    at = aUv2;
    time = _Time * 0.17 + aColor.r * 7.0;
}
#else
void main()
{
    vec4 smoke = vec4(0.0);
    for (int puff = 0; puff < 6; puff++)
    {
        float life = time + float(puff) / 6.0;
        float age = fract(life);
        float sway = sin(floor(life) * 12.9 + float(puff) * 4.1);
        vec2 middle = vec2(0.2 + age * age * (0.45 + 0.08 * sway) + 0.03 * sway * age, 0.08 + 0.7 * age);
        vec2 away = (at - middle) / (0.04 + 0.16 * age);
        float cover = (1.0 - smoothstep(0.55, 1.0, length(away))) * smoothstep(0.0, 0.08, age) * pow(1.0 - age, 1.2) * 0.85;
        smoke = mix(smoke, vec4(vec3(0.92, 0.91, 0.9) + 0.09 * (away.y - away.x), 1.0), cover);
    }

    fragColor = smoke * premultiply(_SpriteColor);
}
#endif
