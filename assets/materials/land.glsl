// The ground of a province. Its textures lie in world space, so any two pieces of it join. A TILE adds water, woods and foothills;
// a FRONTIER is drawn over another province's tile and fades out between its corners.
VARYING vec2 place;
VARYING vec2 uv;
VARYING vec2 texel;           // on the tile's picture
VARYING float uplands;        // whether lone mountains are drawn here
flat VARYING float afar;      // from 0 to 1 as the view rises
flat VARYING float wooded;    // the same: the chart tells where woods stand, not the tile
flat VARYING float widening;  // of rivers
flat VARYING vec4 perAverage; // one by the average colour, and by the sum of its red and green
flat VARYING float fogged;    // above 0 where fog may change what is worked out

#ifdef VERTEX
uniform sampler2D _FreeHand;
uniform sampler2D _Tile;
uniform vec4 _Average;
uniform float _FogHides = 0.0; // 1 while fog is drawn over the tiles

// The farther the view, the freer the hand that draws the land: it bends what the tiles have straight.
void main()
{
    vec4 world = worldPosition();
    place = world.xz;
    uv = aUv;
    uplands = 1.0;
    perAverage = 1.0 / vec4(_Average.rgb, _Average.r + _Average.g);
    afar = smoothstep(110.0, 480.0, _CameraPosition.y);
    wooded = smoothstep(195.0, 215.0, _CameraPosition.y);
    widening = afar * min(_CameraPosition.y, 1900.0) / 9000.0;
    fogged = afar < 1.0 ? _FogHides : 0.0;
#ifdef TILE
    // The middles of the outermost texels lie on the tile's edges, where its neighbours have the same values.
    vec2 size = vec2(textureSize(_Tile, 0));
    texel = (uv * (size - 1.0) + 0.5) / size;
    float free = smoothstep(430.0, 520.0, _CameraPosition.y);
    if (free > 0.0 && place.x < 7200.5 && place.y < 7200.5)
    {
        float freest = smoothstep(880.0, 1230.0, _CameraPosition.y);
        vec3 hand = textureLod(_FreeHand, place / 7200.0, 0.0).rgb;
        world.xz += mix(0.35 * free, 1.0, freest) * (hand.rg * 255.0 - 128.0);
        uplands = mix(1.0, hand.b, freest);
    }
#endif
    gl_Position = _ViewProjection * world;
}
#else
uniform sampler2D _Ground;
uniform sampler2D _Patches;
uniform sampler2D _Water;
uniform sampler2D _Tile;
uniform sampler2D _Chart;
uniform vec4 _Corners = vec4(1.0);     // this province's share at uv (0, 0), (1, 0), (0, 1) and (1, 1)
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour
uniform vec3 _Turf = vec3(0.0);        // a city's middle, and how far to each side its turf hides all land
uniform sampler2D _FogAround;          // how much of the country is fogged
uniform float _FogShade = 0.0;         // above 0 the fog is a veil, through which land can be seen

vec4 readGround(vec2 at) { return texture(_Ground, at); }
vec4 readPatches(vec2 at) { return texture(_Patches, at); }
vec4 readWater(vec2 at) { return texture(_Water, at); }

// shared: the sheets of the content compiler run this part too
uniform vec4 _Average; // of the ground's texture
uniform vec4 _Open;
uniform vec4 _Hills;
uniform vec4 _Lush;
uniform vec4 _Dry;
uniform vec4 _Earth;
uniform vec4 _Floor;
uniform vec4 _Scree;
uniform vec4 _Sand;
uniform vec4 _Shallows;
uniform vec4 _Depths;
uniform float _Bare;
uniform float _Pools;

// Unlike smoothstep, it may run downwards.
float ease(float from, float to, float value) { return smoothstep(0.0, 1.0, (value - from) / (to - from)); }

float past(float edge, float softness, float value) { return ease(edge - softness, edge + softness, value); }

// Grass is drawn larger from afar, where its own size would blur into one colour. A pixel is that many units wide.
vec3 grassAt(vec2 at, float pixel)
{
    vec3 grass = readGround(at / 19.0).rgb;
    if (pixel < 0.014)
        grass = mix(readGround(at / 4.0).rgb, grass, ease(0.005, 0.014, pixel));
    return grass;
}

// The grass is given by its share of the average colour, and the grain by how far it is above or below that.
vec3 openGround(vec3 grass, float grain, vec2 at, vec3 near, vec3 far)
{
    // Turned by an eighth, or bare patches would have straight sides. The fields know where pools are, and those stay.
    vec3 fine = readPatches(_Pools > 0.0 ? at.yx / 27.0 : vec2(at.x - at.y, at.x + at.y) / 38.0).rgb;
    float dryness = near.r * 0.45 + far.r * 0.37 + fine.r * 0.18 + grain * 0.22;
    vec3 tone = mix(_Open.rgb, _Dry.rgb, 0.4 * past(0.54, 0.02, dryness) + 0.6 * ease(0.5, 0.76, dryness));
    tone = mix(tone, _Lush.rgb, 0.35 * past(0.56, 0.02, 1.0 - dryness) + 0.65 * ease(0.5, 0.76, 1.0 - dryness));
    vec3 colour = grass * tone;

    float cover = mix(near.g * 0.65 + far.g * 0.35, fine.g, 0.45 + 0.15 * _Pools) + grain * (0.26 - 0.19 * _Pools) - _Bare;
    colour *= 1.0 - vec3(0.26, 0.18, 0.12) * _Pools * ease(0.06, 0.0, cover);
    vec3 earth = _Earth.rgb * (1.0 + grain * mix(0.55, 0.12, _Pools) + _Pools * (0.3 * ease(0.0, -0.1, cover) - 0.14));
    colour = mix(colour, earth, ease(mix(0.022, 0.004, _Pools), -0.004, cover) * mix(0.8, 0.95, _Pools));
    return colour * (1.0 + _Hills.rgb * (near.b * 0.7 + far.b * 0.8 - 0.75));
}

// Small distances to the shore are stored more finely than great ones.
float shoreOf(float stored)
{
    float far = 2.0 * stored - 1.0;
    return 0.5 + 0.5 * far / (5.0 - 4.0 * abs(far));
}

// The tile's red is the distance to the shore, its green the woods, its blue the foot of mountains.
vec3 dryGround(vec3 colour, vec3 tile, float ragged, float grain)
{
    colour = mix(colour, _Floor.rgb * (1.0 + grain), 0.7 * ease(0.2, 0.8, tile.g + ragged * tile.g));
    return mix(colour, _Scree.rgb * (1.0 + grain * 0.8), 0.8 * ease(0.25, 0.75, tile.b + 2.0 * ragged * tile.b));
}

vec3 tileGround(vec3 colour, vec3 tile, vec2 at, vec3 near, float grain, float pixel, float time)
{
    if (max(tile.g, tile.b) > 0.1)
        colour = dryGround(colour, tile, (near.g - 0.5) * 0.5 + grain * 0.5, grain);

    float shore = (tile.r - 0.5) * 32.0;
    if (shore > 8.0 + 4.0 * pixel)
        return colour;

    shore += (near.r - 0.5) * 2.2;
    float beach = 0.3 + 1.3 * ease(0.35, 0.75, near.g) + pixel;
    float turf = shore - beach + grain * 1.2;

    // Nothing of beach and sea is seen from here on. Whatever reads a texture comes before that, since it needs its neighbours.
    vec3 ripples = readWater(at / 17.0 + time * vec2(0.006, 0.003)).rgb;
    if (turf > max(2.4, 0.02 + pixel) && shore > pixel)
        return colour;

    colour *= 1.0 - 0.13 * ease(2.4, 0.0, turf);
    vec3 sand = _Sand.rgb * (1.0 + grain * 0.45) * (0.8 + 0.2 * ease(0.05, 0.4, shore));
    sand *= 1.0 - vec3(0.16, 0.2, 0.2) * ease(-0.3, 0.0, turf);
    colour = mix(sand, colour, past(0.0, 0.02 + pixel, turf));

    float depth = -shore + (ripples.b - 0.5) * 0.5 * ease(0.0, -2.0, shore) - near.g * 9.0 * ease(-3.0, -14.0, shore);
    vec3 water = mix(_Shallows.rgb, _Depths.rgb, 0.4 * ease(0.3, 3.2, depth) + 0.6 * ease(1.5, 12.0, depth));
    water = mix(mix(_Sand.rgb, _Shallows.rgb, 0.6), water, ease(0.0, 0.9, depth));
    water *= 0.84 + 0.16 * near.b + 0.18 * near.r;
    water += vec3(0.1, 0.09, 0.05) * ripples.r * ease(7.0, 0.5, depth) + 0.2 * ripples.g * ease(1.5, 4.0, depth) * ease(0.3, 0.05, pixel);
    float surf = ease(0.8, 0.95, sin(depth * 6.0 + time * 1.2 + near.g * 14.0)) * ease(1.6, 0.3, depth);
    float foam = max(ease(0.14 + pixel, 0.06, depth - 0.1 * ripples.r), 0.55 * surf * ease(0.12, 0.04, pixel));
    water = mix(water, vec3(0.96, 1.0, 0.98), 0.85 * foam);
    return mix(water, colour, past(0.0, pixel, shore));
}

// All provinces ask the same patches, so that they agree on where one ends.
float frontier(vec4 corners, vec2 within, vec3 near, vec3 far, float grain)
{
    float share = mix(mix(corners.x, corners.y, within.x), mix(corners.z, corners.w, within.x), within.y);
    return past(0.5, 0.014, share + grain * 0.07 + ((near.r - 0.5) * 0.14 + (far.g - 0.5) * 0.26) * 4.0 * share * (1.0 - share));
}

vec3 nearPatches(vec2 at) { return readPatches(at / 67.0).rgb; }

vec3 farPatches(vec2 at) { return readPatches(at / 293.0).rgb; }
// shared: end

// The kingdom's chart: red is how wooded the country is, green the light on its slopes, blue how much water lies around.
vec3 chartAt(vec2 at)
{
    vec3 chart = texture(_Chart, at / 7200.0).rgb;
    return max(at.x, at.y) > 7200.5 ? vec3(1.0, 0.5, 0.0) : chart;
}

// From afar the small patches give way to the chart's broad ones.
vec3 broadGround(vec3 chart, vec3 far)
{
    float dryness = readPatches(place / 2300.0).r + 0.3 * (far.r - 0.5) - 0.16 * chart.r - 0.3 * chart.b + 0.06;
    return mix(mix(_Open.rgb, _Dry.rgb, ease(0.45, 0.75, dryness)), _Lush.rgb, ease(0.48, 0.22, dryness));
}

vec3 slopes(vec3 chart) { return vec3(1.15, 1.0, 0.6) * (chart.g - 0.5); }

#ifdef TILE
vec3 readTile(vec3 chart, vec3 far)
{
    // Rivers widen with the height, so that they stay visible.
    vec3 tile = textureLod(_Tile, texel, 0.0).rgb;
    tile.r = shoreOf(tile.r) - widening * (0.6 + 0.8 * far.b);
    tile.b *= uplands;
    // Near by, the woods' floor is faint: around buildings it lies open, since the trees keep away from them.
    tile.g = mix(0.55 * tile.g * ease(0.22, 0.42, chart.r), ease(0.62, 0.95, chart.r), wooded);

    // Low graphics do without the woods' floor or the scree.
#ifndef _MAP_TILE_G_BLEND
    tile.g = 0.0;
#endif
#ifndef _MAP_TILE_B_BLEND
    tile.b = 0.0;
#endif
    return tile;
}
#endif

void main()
{
    // Above 0 where something will be drawn that hides this place wholly. A city's grid is turned by 45 degrees.
    float hidden = 1.414 * _Turf.z - abs(place.x - _Turf.x) - abs(place.y - _Turf.y);
#ifdef TILE
    // Where the country is fogged throughout, no rim of the fog is near.
    float veiled = 0.0;
    if (fogged > 0.0)
    {
        veiled = step(0.998, textureLod(_FogAround, place / 7200.0, ceil(_FogShade)).a);
        hidden = max(hidden, veiled * (1.0 - ceil(_FogShade)));
    }
#endif
    if (hidden > 0.0)
    {
        fragColor = vec4(0.0, 0.0, 0.0, 1.0);
        return;
    }

    vec3 chart = chartAt(place);
    vec3 far = farPatches(place);
#ifdef TILE
    vec3 tile = readTile(chart, far);

#ifndef FRONTIER
    // Of dry land only the broad colours shine through a veil.
    if (veiled > 0.0 && tile.r > 0.7)
    {
        fragColor = vec4(dryGround(broadGround(chart, far) * (1.0 + slopes(chart)), tile, 0.0, 0.0) * _SpriteColor.rgb, 1.0);
        return;
    }
#endif
#endif

    // A tile knows its shore for only 16 units, so edges cannot grow softer than this, nor rivers wider.
    float pixel = min(length(dFdx(place)), 2.5);
    vec3 grass = grassAt(place, pixel);
    float grain = (grass.r + grass.g) * perAverage.a - 1.0;
    vec3 near = nearPatches(place);
    vec3 colour = vec3(0.0);
    if (afar < 1.0)
        colour = openGround(grass * perAverage.rgb, grain, place, near, far);
    if (afar > 0.0)
        colour = mix(colour, broadGround(chart, far) * (0.95 + 0.1 * near.b), afar);
    colour *= 1.0 + slopes(chart) * (0.25 + 0.75 * afar);
    float alpha = 1.0;
#ifdef TILE
    // Low graphics do without the water's motion.
    float time = 0.0;
#ifdef _MAP_TILE_R_BLEND
    time = _Time;
#endif
    colour = tileGround(colour, tile, place, mix(near, vec3(0.5), 0.8 * afar), grain, pixel, time);

#ifdef _ENABLEDEPTHTEXTURE
    // The highest graphics let mist drift around the feet of the mountains.
    float wisps = readPatches(place / 83.0 + _Time * vec2(0.004, 0.0015)).r + readPatches(place.yx / 47.0 - _Time * 0.003).g;
    colour = mix(colour, vec3(0.93, 0.95, 1.0), 0.62 * ease(0.02, 0.5, tile.b) * ease(0.75, 1.25, wisps));
#endif

    // A sea deepens in steps from its shelf.
    if (tile.r < 0.4 && chart.b > 0.25)
    {
        float offshore = chart.b + 0.16 * (far.g - 0.5);
        float depth = 0.6 * ease(0.5, 1.0, offshore) + 0.2 * (past(0.7, 0.02, offshore) + past(0.9, 0.015, offshore));
        vec3 sea = mix(vec3(1.25, 1.24, 1.06), vec3(0.72, 0.84, 0.93), depth) * (0.88 + 0.24 * far.b);
        colour *= mix(vec3(1.0), sea, ease(0.4, 0.1, tile.r) * ease(0.25, 0.5, chart.b));
    }
#endif
#ifdef FRONTIER
    alpha = frontier(_Corners, uv, near, far, grain);
#endif
    fragColor = vec4(colour * _SpriteColor.rgb, 1.0) * alpha;
}
#endif
