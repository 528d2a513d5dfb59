// The ground of the tower defence: meadows, the worn way between both castles, and the stream that it fords.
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

// Unlike smoothstep, it may run downwards.
float ease(float from, float to, float value) { return smoothstep(0.0, 1.0, (value - from) / (to - from)); }

// The player's side is lush. The enemy's is dry, and burnt in places.
vec3 meadow(vec3 grass, vec3 broad, vec3 fine, float grain)
{
    float dryness = 0.7 * broad.r + 0.3 * fine.r + 0.009 * at.x + 0.1 * grain;
    vec3 tone = mix(vec3(0.74, 0.9, 0.92), vec3(1.0, 1.0, 0.95), ease(0.32, 0.46, dryness));
    tone = mix(tone, vec3(1.42, 1.16, 0.94), 0.5 * ease(0.53, 0.57, dryness) + 0.5 * ease(0.5, 0.8, dryness));
    vec3 colour = mix(grass * tone, vec3(0.35, 0.5, 0.3) * (1.0 + grain), 0.55 * ease(4.5, 8.5, at.y + 4.0 * (broad.g - 0.5)));
    float burnt = ease(4.0, 9.0, at.x) * ease(0.56, 0.62, fine.g * 0.5 + broad.b * 0.5);
    return mix(colour, vec3(0.47, 0.4, 0.3) * (1.0 + grain), 0.7 * burnt);
}

// Grass survives on it here and there, and carts have left their ruts.
vec3 wornWay(vec3 colour, vec3 earth, vec3 broad, vec3 fine, float grain)
{
    float aside = at.y - 0.5 * sin(at.x * 0.3 + 0.5);
    float end = max(abs(at.x) - 6.0, 0.0) / 7.5;
    float inside = 4.1 * (1.0 - end * end * end) - abs(aside) + 2.4 * (fine.g - 0.5) + 0.4 * grain;
    colour *= 1.0 - 0.2 * ease(-0.7, 0.0, inside);

    float lane = abs(abs(aside + 0.5 * (fine.r - 0.5)) - 1.3);
    earth *= 1.0 - 0.1 * ease(0.1, 0.04, abs(lane - 0.3)) * ease(0.3, 0.5, broad.r);
    float grown = ease(0.6, 0.64, 0.5 * fine.r + 0.5 * broad.b + 0.2 * grain);
    return mix(colour, earth, ease(0.0, 0.12, inside) * (1.0 - 0.75 * grown));
}

// Where the way crosses it, it is broad, and so shallow that one sees the gravel.
vec3 stream(vec3 colour, vec3 earth, vec3 fine, vec3 ripples, float middle, float grain)
{
    float ford = ease(5.2, 3.4, abs(at.y + 0.1) + 2.0 * (fine.g - 0.5));
    float shore = abs(at.x - middle) - 0.9 - 0.8 * ford + 0.8 * (fine.r - 0.5);
    vec3 sand = mix(vec3(0.9, 0.82, 0.6), earth * 0.94, 0.85 * ford) * (1.0 + 0.5 * grain);
    colour *= 1.0 - 0.2 * ease(0.75, 0.4, shore);
    colour = mix(colour, sand * (0.8 + 0.2 * ease(0.0, 0.25, shore)), ease(0.42, 0.34, shore + 0.3 * (fine.b - 0.5)));

    float depth = -shore;
    vec3 water = mix(vec3(0.4, 0.79, 0.77), vec3(0.17, 0.5, 0.7), ease(0.1, 1.0, depth + 0.3 * (ripples.b - 0.5)));
    vec3 gravel = earth * vec3(0.8, 0.98, 1.08) * (1.0 + 0.6 * grain);
    water = mix(water, mix(gravel, vec3(0.44, 0.74, 0.72), 0.1 + 0.5 * ease(0.42, 0.62, fine.b) * ease(0.0, 0.8, depth)), 0.95 * ford);
    water += vec3(0.13, 0.12, 0.08) * ripples.r + 0.3 * ripples.g;
    water = mix(water, vec3(0.96, 1.0, 0.98), (0.75 - 0.45 * ford) * ease(0.13, 0.06, depth - 0.08 * ripples.r));
    return mix(colour, water, ease(0.0, 0.04, depth));
}

void main()
{
    vec3 broad = texture(_Patches, at / 43.0).rgb;
    vec3 fine = texture(_Patches, at.yx / 15.0).rgb;
    vec3 grass = texture(_Ground, at / 13.0).rgb;
    float grain = (grass.r + grass.g) / 1.09 - 1.0;
    vec3 earth = mix(vec3(0.84, 0.72, 0.5), vec3(0.7, 0.56, 0.37), ease(0.35, 0.65, 0.6 * fine.b + 0.4 * broad.g)) * (1.0 + 0.5 * grain);
    vec3 colour = wornWay(meadow(grass, broad, fine, grain), earth, broad, fine, grain);

    float middle = 0.2 + 1.2 * sin(at.y * 0.36 + 0.3) + 0.05 * at.y;
    if (abs(at.x - middle) < 3.5)
        colour = stream(colour, earth, fine, texture(_Water, vec2(at.x - middle, at.y + 0.5 * _Time) / 6.5).rgb, middle, grain);
    fragColor = vec4(colour * _SpriteColor.rgb, 1.0);
}
#endif
