// What lies on the ground while a building is placed: a CELL under it, the OUTLINE of a footprint, an ARROW, or else a cell of the grid.
// PATCH is the trodden earth around a town hall.
uniform vec4 _Color = vec4(1.0);
uniform vec4 _SpriteColor = vec4(1.0);
uniform float _Scale = 1.0; // the side of an outline, in cells

VARYING vec2 at;

#ifdef VERTEX
void main()
{
    gl_Position = clipPosition();
    at = aUv - 0.5;
}
#else
// The distance outside a square with round corners.
float square(vec2 point, float reach, float rounding)
{
    vec2 past = abs(point) - reach + rounding;
    return length(max(past, 0.0)) + min(max(past.x, past.y), 0.0) - rounding;
}

float within(float distance) { return clamp(0.5 - distance / fwidth(distance), 0.0, 1.0); }

void main()
{
#if defined(CELL)
    float edge = square(at, 0.47, 0.1);
    vec3 colour = mix(vec3(0.96, 0.2, 0.16), vec3(0.36, 0.95, 0.36), _Color.g);
    colour *= 1.0 - 0.55 * (1.0 - _Color.g) * within((abs(fract((at.x + at.y) * 3.0) - 0.5) - 0.17) / 4.2); // hatched where taken
    fragColor = mix(vec4(colour * 0.7 + 0.3, 1.0), vec4(colour, 1.0) * 0.8, within(edge + 0.05)) * within(edge);
#elif defined(OUTLINE)
    float edge = square(at * _Scale, _Scale / 2.0 - 0.02, 0.12);
    fragColor = vec4(1.0, 0.97, 0.85, 1.0) * mix(0.85, 0.2, within(edge + 0.06)) * within(edge);
#elif defined(ARROW)
    vec2 point = vec2(abs(at.x), at.y - 0.04 * sin(_Time * 5.0));
    float head = max(dot(point - vec2(0.0, 0.42), vec2(0.75, 0.66)), -point.y);
    float edge = min(head, max(point.x - 0.18, abs(point.y + 0.08) - 0.26));
    vec3 gold = mix(vec3(1.0, 0.7, 0.16), vec3(1.0, 0.95, 0.55), point.y + 0.5);
    fragColor = vec4(mix(vec3(0.3, 0.17, 0.08), gold, within(edge + 0.045)), 1.0) * within(edge);
#elif defined(PATCH)
    fragColor = premultiply(_Color * _SpriteColor) * (1.0 - smoothstep(-0.16, 0.0, square(at, 0.5, 0.25)));
#else
    float edge = square(at, 0.48, 0.07);
    fragColor = mix(vec4(1.0, 1.0, 0.9, 1.0) * 0.42, vec4(0.0, 0.02, 0.0, 0.1), within(edge)) * _Color.a;
#endif
}
#endif
