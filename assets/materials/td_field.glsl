// The ground of the tower defence: meadows, the worn way between both castles, and the stream that it fords. It fills the screen and is seen
// from one place only, so pictures are read without smaller levels, and whatever is not seen is left out.
VARYING vec2 at; // in units from the field's middle, towards the enemy's castle and away from the viewer

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    at = (aUv - 0.5) * vec2(64.0, 44.0);
}
#else
uniform sampler2D _Ground;
uniform sampler2D _Patches;
uniform sampler2D _Water;
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour

// From 0 to 1; it may run downwards.
float ramp(float from, float to, float value) { return clamp((value - from) / (to - from), 0.0, 1.0); }

// The player's side is lush. The enemy's is dry, and burnt in places.
vec3 meadow(vec3 grass, vec3 broad, vec3 fine, float grain)
{
    float dryness = 0.7 * broad.r + 0.3 * fine.r + 0.009 * at.x + 0.1 * grain;
    vec3 tone = mix(vec3(0.74, 0.9, 0.92), vec3(1.0, 1.0, 0.95), ramp(0.32, 0.46, dryness));
    vec3 colour = grass * mix(tone, vec3(1.42, 1.16, 0.94), 0.5 * ramp(0.53, 0.57, dryness) + 0.5 * ramp(0.53, 0.8, dryness));
    if (at.y > 2.5)
        colour = mix(colour, vec3(0.35, 0.5, 0.3) * (1.0 + grain), 0.55 * ramp(4.5, 8.5, at.y + 4.0 * (broad.g - 0.5)));
    if (at.x > 4.0)
        colour = mix(colour, vec3(0.47, 0.4, 0.3) * (1.0 + grain), 0.7 * ramp(4.0, 9.0, at.x) * ramp(1.12, 1.24, fine.g + broad.b));
    return colour;
}

vec3 earth(vec3 broad, vec3 fine, float grain)
{
    return mix(vec3(0.84, 0.72, 0.5), vec3(0.7, 0.56, 0.37), ramp(0.35, 0.65, 0.6 * fine.b + 0.4 * broad.g)) * (1.0 + 0.5 * grain);
}

// Where the way crosses it, it is broad, and so shallow that one sees the gravel.
vec3 stream(vec3 colour, float aside, float ford, vec3 broad, vec3 fine, float grain)
{
    vec3 ripples = textureLod(_Water, vec2(aside, at.y + 0.5 * _Time) / 8.0, 0.0).rgb;
    float shore = abs(aside) - 0.9 - 0.8 * ford + 0.8 * (fine.r - 0.5);
    vec3 ground = earth(broad, fine, grain);
    vec3 sand = mix(vec3(0.9, 0.82, 0.6), ground * 0.94, 0.85 * ford) * (1.0 + 0.5 * grain);
    colour *= 1.0 - 0.2 * ramp(0.75, 0.4, shore);
    colour = mix(colour, sand * (0.8 + 0.2 * ramp(0.0, 0.25, shore)), ramp(0.42, 0.34, shore + 0.3 * (fine.b - 0.5)));
    if (shore > 0.0)
        return colour;

    float depth = -shore;
    vec3 water = mix(vec3(0.4, 0.79, 0.77), vec3(0.17, 0.5, 0.7), smoothstep(0.1, 1.0, depth + 0.3 * (ripples.b - 0.5)));
    vec3 gravel = ground * vec3(0.8, 0.98, 1.08) * (1.0 + 0.6 * grain);
    water = mix(water, mix(gravel, vec3(0.44, 0.74, 0.72), 0.1 + 0.5 * ramp(0.42, 0.62, fine.b) * ramp(0.0, 0.8, depth)), 0.95 * ford);
    water += vec3(0.13, 0.12, 0.08) * ripples.r + 0.3 * ripples.g;
    water = mix(water, vec3(0.96, 1.0, 0.98), (0.75 - 0.45 * ford) * ramp(0.13, 0.06, depth - 0.08 * ripples.r));
    return mix(colour, water, ramp(0.0, 0.04, depth));
}

void main()
{
    vec3 broad = textureLod(_Patches, at / 43.0, 0.0).rgb;
    vec3 fine = textureLod(_Patches, at.yx / 15.0, 0.0).rgb;
    vec3 grass = textureLod(_Ground, at / 18.0, 0.0).rgb;
    float grain = 0.917 * (grass.r + grass.g) - 1.0;

    // Grass survives on the way here and there, and carts have left their ruts.
    float aside = abs(at.y - 0.03 * at.x);
    float end = max(abs(at.x) - 6.0, 0.0) / 7.5;
    float inside = 4.1 * (1.0 - end * end * end) - aside + 2.4 * (fine.g - 0.5) + 0.4 * grain;
    float worn = ramp(0.0, 0.12, inside) * (1.0 - 0.75 * ramp(1.2, 1.28, fine.r + broad.b + 0.4 * grain));
    vec3 colour = vec3(0.0);
    if (worn < 1.0)
        colour = meadow(grass, broad, fine, grain) * (1.0 - 0.2 * ramp(-0.7, 0.0, inside));
    if (worn > 0.0)
    {
        float rut = abs(abs(abs(aside + 0.5 * (fine.r - 0.5)) - 1.3) - 0.3);
        colour = mix(colour, earth(broad, fine, grain) * (1.0 - 0.1 * ramp(0.1, 0.04, rut) * ramp(0.3, 0.5, broad.r)), worn);
    }

    float across = at.x - 0.2 - 1.2 * sin(at.y * 0.36 + 0.3) - 0.05 * at.y;
    if (abs(across) < 3.0)
        colour = stream(colour, across, ramp(5.2, 3.4, abs(at.y + 0.1) + 2.0 * (fine.g - 0.5)), broad, fine, grain);
    fragColor = vec4(colour * _SpriteColor.rgb, 1.0);
}
#endif
