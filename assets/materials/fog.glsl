// The fog over unexplored land, or its SHADOW. The coordinates span the whole map, as the masks do.
VARYING vec2 place;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    vec4 world = worldPosition();
    world.y = 0.0;
    gl_Position = _ViewProjection * world;
    place = world.xz;
    uv = aUv;
}
#else
uniform sampler2D _Billows;
uniform sampler2D _MaskTexAlpha;       // 0 open, 0.5 fogged, up to 0.62 while a block is marked
uniform sampler2D _MaskTex;            // above 0 where scouts are exploring
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour

vec4 readBillows(vec2 at) { return texture(_Billows, at); }

vec4 readMask(vec2 at)
{
#if defined(BEYOND)
    vec2 inside = 3600.0 - abs(at - 3600.0);
    return vec4(0.5 - 0.5 * smoothstep(0.0, 100.0, min(inside.x, inside.y)));
#elif defined(TILE)
    return vec4(0.5);
#else
    return texture(_MaskTexAlpha, uv + (at - place) / 7200.0);
#endif
}

// shared: the sheets of the content compiler run this part too
vec4 fogAt(vec2 at, float time, float pixel)
{
    // Four looks around the place round the corners of the fog's square tiles.
    vec2 arm = vec2(6.5, 3.0);
    vec2 across = vec2(-arm.y, arm.x);
    float mask = readMask(at + arm).a + readMask(at - arm).a + readMask(at + across).a + readMask(at - across).a;
    vec2 large = readBillows(at / 310.0 + time * vec2(0.0005, 0.0002)).rg;
    vec2 small = readBillows(at / 83.0 - time * vec2(0.002, 0.0005)).rg;
    small = mix(small, readBillows(at / 29.0 + time * vec2(0.004, 0.001)).rg, 0.45 * (1.0 - smoothstep(0.06, 0.2, pixel)));
    float depth = min(mask / 2.0, 1.0) - 0.84 + large.r * 0.38 + small.r * 0.36;

    // Small billows stay at the rim when seen from afar, where their repeats would show.
    float sun = mix(large.g, small.g, mix(0.75, 0.16, smoothstep(0.06, 0.3, pixel) * smoothstep(0.2, 0.6, depth)));
    vec3 colour = mix(vec3(0.56, 0.66, 0.83), vec3(1.0, 0.985, 0.95), sun * (0.8 + 0.2 * large.r));
    return vec4(colour, 1.0) * (0.35 * smoothstep(-0.1, 0.05, depth) + 0.65 * smoothstep(0.03, 0.12, depth));
}

vec4 shadowAt(vec2 at, float time, float pixel)
{
    return vec4(0.1, 0.12, 0.25, 1.0) * (0.26 * fogAt(at + vec2(-3.0, 3.0), time, pixel).a);
}
// shared: end

void main()
{
    float pixel = length(dFdx(place));
#ifdef SHADOW
    fragColor = shadowAt(place, _Time, pixel);
#else
    vec4 fog = fogAt(place, _Time, pixel);
    float mask = readMask(place).a;
    vec3 mark = texture(_MaskTex, uv).a > 0.002 ? vec3(0.78, 1.0, 0.86) : vec3(1.06, 0.98, 0.76);
    fragColor = vec4(fog.rgb * mix(vec3(1.0), mark, clamp((mask - 0.504) * 8.0, 0.0, 1.0)) * _SpriteColor.rgb, fog.a);
#endif
}
#endif
