// The fog over unexplored land, or its SHADOW. The coordinates span the whole map, as the masks do. BEYOND is the fog around the
// kingdom, and a TILE is fogged throughout. It is laid on the ground, so that it hides the very tiles that a tap finds there.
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
uniform vec4 _CloudColor = vec4(1.0);
uniform float _FogShade = 0.0;         // rises to 1 as the whole kingdom comes into view

#if !defined(BEYOND) && !defined(TILE)
#define MASKED
uniform sampler2D _FogAround;          // how much of the country there is fogged
uniform float _FogMarks = 0.0;         // above 0 while a block is marked
#endif

vec4 readBillows(vec2 at) { return texture(_Billows, at); }

vec4 readMask(vec2 at)
{
#if defined(BEYOND)
    vec2 inside = 3600.0 - abs(at - 3600.0) - mix(12.0, 200.0, _FogShade) * mix(texture(_Billows, at / 900.0).r, texture(_Billows, at / 3100.0).r, 0.5 * _FogShade);
    return vec4(0.5 - 0.5 * smoothstep(8.0, 30.0, min(inside.x, inside.y)));
#elif defined(TILE)
    return vec4(0.5);
#else
    return texture(_MaskTexAlpha, uv + (at - place) / 7200.0);
#endif
}

// shared: the sheets of the content compiler run this part too
const float Whole = 2.0;

// Four looks around the place round the corners of the fog's square tiles.
float maskAround(vec2 at)
{
    vec2 arm = vec2(6.5, 3.0);
    vec2 across = vec2(-arm.y, arm.x);
    return readMask(at + arm).a + readMask(at - arm).a + readMask(at + across).a + readMask(at - across).a;
}

vec4 fogOf(float mask, vec2 at, float time, float pixel)
{
    vec2 large = readBillows(at / 310.0 + time * vec2(0.0005, 0.0002)).rg;
    vec2 small = readBillows(at / 83.0 - time * vec2(0.002, 0.0005)).rg;
    float swell = large.r * 0.38 + small.r * 0.44;
    if (pixel < 0.2)
    {
        vec2 fine = readBillows(at / 29.0 + time * vec2(0.004, 0.001)).rg;
        float nearness = 1.0 - smoothstep(0.06, 0.2, pixel);
        swell += (fine.r - 0.5) * 0.16 * nearness;
        small.g = mix(small.g, fine.g, 0.4 * nearness);
    }

    float depth = min(mask / 2.0, 1.0) - 0.86 + swell * smoothstep(0.0, 0.3, mask);

    // Small billows stay at the rim when seen from afar, where their repeats would show.
    float sun = mix(large.g, small.g, mix(0.75, 0.16, smoothstep(0.06, 0.3, pixel) * smoothstep(0.2, 0.6, depth)));
    vec3 colour = mix(vec3(0.56, 0.66, 0.83), vec3(1.0, 0.985, 0.95), sun * (0.8 + 0.2 * large.r));
    return vec4(colour, 1.0) * (0.3 * smoothstep(-0.2, 0.05, depth) + 0.7 * smoothstep(0.03, 0.1, depth));
}

vec4 fogAt(vec2 at, float time, float pixel) { return fogOf(maskAround(at), at, time, pixel); }

vec4 shadowOf(float cover) { return vec4(0.1, 0.12, 0.25, 1.0) * (0.26 * cover); }

vec4 shadowAt(vec2 at, float time, float pixel) { return shadowOf(fogAt(at + vec2(-3.0, 3.0), time, pixel).a); }
// shared: end

#ifdef MASKED
// The same as a ragged rim: from 0 in known land to 1 where all is unknown. It frays more widely the farther away it is.
float unknownAround(float pixel)
{
    vec2 frayed = 40.0 * (readBillows(place / 110.0 + _Time * 0.001).rg - 0.5);
    if (pixel > 0.5)
        frayed += 130.0 * smoothstep(0.5, 1.7, pixel) * (readBillows(place.yx / 300.0 - _Time * 0.0005).rg - 0.5);
    if (pixel > 1.3)
        frayed += 170.0 * smoothstep(1.3, 4.0, pixel) * (readBillows(place / 900.0 + _Time * 0.0002).gr - 0.5);
    return 0.5 * (textureLod(_FogAround, (place + frayed) / 7200.0, 0.0).a + textureLod(_FogAround, (place - 0.6 * frayed.yx) / 7200.0, 0.0).a);
}
#endif

// Over the whole kingdom the fog thins to a veil of great banks, through which ridges and coasts can be guessed. Its rim is loose: wisps
// lie over the known land, which they do not hide, and the banks behind are thinner.
vec4 veil(vec4 fog, bool isWhole, float pixel)
{
    vec2 banks = mix(readBillows(place / 1370.0 + _Time * 0.0002).rg, readBillows(place / 530.0 - _Time * 0.0003).rg, 0.3);
    if (_CameraPosition.y > 1900.0)
        banks = mix(banks, readBillows(place / 5900.0 + _Time * 0.0001).rg, 0.8 * smoothstep(1900.0, 4200.0, _CameraPosition.y));
    vec3 colour = mix(vec3(0.66, 0.72, 0.84), vec3(1.0, 0.975, 0.92), banks.g);
#ifdef BEYOND
    float cover = fog.a;
#else
    float cover = fog.a * (0.72 + 0.25 * banks.r);
#ifdef MASKED
    if (!isWhole)
    {
        float around = unknownAround(pixel);
        cover = max(cover * mix(0.42, 1.0, smoothstep(0.28, 0.9, around)), 0.5 * smoothstep(0.02, 0.5, around));
    }
#endif
#endif
    return mix(fog, vec4(colour, 1.0) * cover, _FogShade);
}

#ifdef MASKED
// How far the tile of the mask at a place is lit up.
float markedAt(vec2 tile) { return clamp((texture(_MaskTexAlpha, (tile + 0.5) / 400.0).a - 0.504) * 8.0, 0.0, 1.0); }

// A soft line inside the rim of a marked block.
float outlineAt(float pixel)
{
    vec2 tile = floor(uv * 400.0);
    vec2 within = fract(uv * 400.0) * 18.0;
    float marked = markedAt(tile);
    if (marked <= 0.0)
        return 0.0;

    vec4 rim = vec4(within.x, 18.0 - within.x, within.y, 18.0 - within.y);
    vec4 inner = vec4(markedAt(tile - vec2(1, 0)), markedAt(tile + vec2(1, 0)), markedAt(tile - vec2(0, 1)), markedAt(tile + vec2(0, 1)));
    rim += step(0.001, inner) * 1000.0;
    float near = min(min(rim.x, rim.y), min(rim.z, rim.w)) + 0.5 * readBillows(place / 40.0).r - 0.25;
    float width = max(0.35, 1.5 * pixel);
    float glow = 1.0 - smoothstep(0.0, 10.0 * width, near);
    return marked * max(0.85 * (1.0 - smoothstep(width, 2.4 * width, near)), 0.3 * glow * glow);
}
#endif

void main()
{
#ifdef _ENABLEDFOGOFWARNOISE
    float pixel = length(dFdx(place));
#else
    float pixel = max(0.2, length(dFdx(place)));
#endif

#ifdef SHADOW
    // Only at the fog's rim is it neither 0 nor 1.
    float cover = textureLod(_FogAround, uv, 0.0).a;
    if (abs(cover - 0.5) < 0.498)
        cover = fogAt(place + vec2(-3.0, 3.0), _Time, pixel).a;
    fragColor = shadowOf(cover * (1.0 - _FogShade));
#else
    bool isWhole = false;
#ifdef MASKED
    // Amid known or unknown land the masks need not be asked. The veil's rim frays the more widely, the more a pixel shows.
    float around = textureLod(_FogAround, uv, ceil(_FogShade) * (1.0 + pixel)).a;
    if (around + _FogShade == 0.0)
    {
        fragColor = vec4(0.0);
        return;
    }

    isWhole = around > 0.998;
#endif
    vec4 fog = vec4(1.0);
    if (!isWhole || _FogShade < 1.0)
        fog = fogOf(isWhole ? Whole : maskAround(place), place, _Time, pixel);
    if (_FogShade > 0.0)
        fog = veil(fog, isWhole, pixel);
    vec3 colour = fog.rgb * _SpriteColor.rgb * _CloudColor.rgb;
#ifdef MASKED
    float outline = _FogMarks > 0.0 ? outlineAt(pixel) : 0.0;
    if (outline > 0.0)
    {
        vec3 light = texture(_MaskTex, uv).a > 0.002 ? vec3(0.2, 0.62, 0.95) : vec3(1.0, 0.7, 0.08);
        colour = mix(colour, light * fog.a, outline);
    }
#endif
    fragColor = vec4(colour, fog.a);
#endif
}
#endif
