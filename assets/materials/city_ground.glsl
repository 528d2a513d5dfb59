// The ground of a city: turf that is worn bare along the wall and on the ways from the gates, and frays out into the land around.
uniform sampler2D _Lawn;
uniform sampler2D _Wear;
uniform vec4 _Earth;
uniform vec4 _SpriteColor = vec4(1.0); // the light of the hour

VARYING vec2 cells; // from the city's middle, along its grid
VARYING float wall; // the cells from the middle to the wall

#ifdef VERTEX
const float Apron = 9.0;

void main()
{
    gl_Position = clipPosition();
    float side = length(_Model[0].xyz) * 10.0;
    cells = aPosition.xz * side;
    wall = side / 2.0 - Apron;
}
#else
// How far a point lies beside the way that leaves a gate. It winds more the farther it gets.
float besideWay(vec2 at, float bend)
{
    float beyond = -at.y - wall;
    return abs(at.x - 0.5 - bend * max(beyond - 1.0, 0.0) * sin(beyond * 0.45)) + max(-beyond - 0.6, 0.0);
}

void main()
{
    // The turf is painted as the camera sees it.
    vec3 turf = texture(_Lawn, vec2(cells.x - cells.y, (cells.x + cells.y) * 0.707) * (0.707 / 16.0), -0.45).rgb;
    vec3 wear = texture(_Wear, cells / 36.0).rgb;
    float beyond = max(abs(cells.x), abs(cells.y)) - wall;
    float fray = wear.b - 0.5;

    vec3 colour = turf * mix(vec3(0.92, 0.97, 0.96), vec3(1.1, 1.04, 0.94), smoothstep(0.3, 0.7, wear.r));
    float bare = smoothstep(0.66, 0.72, wear.g + fray * 0.3) * 0.45;
    float cover = 1.0;

    // Well inside the wall there is neither its foot nor a way.
    if (beyond > -1.7)
    {
        float way = 1.0 - smoothstep(0.55, 0.68, min(besideWay(cells, 0.13), besideWay(cells.yx, -0.13)) + fray * 0.6);
        float foot = 1.0 - smoothstep(0.6, 0.95, abs(beyond) + fray * 1.2);
        bare = max(way, max(foot * 0.75, bare));
        cover = max(1.0 - smoothstep(1.0, 4.5, beyond + fray * 3.0), way * (1.0 - smoothstep(5.0, 8.8, beyond)));
    }

    vec3 earth = _Earth.rgb * (0.62 + 0.55 * turf.g);
    colour = mix(colour, earth, bare);
    fragColor = vec4(colour, 1.0) * cover * premultiply(_SpriteColor);
}
#endif
