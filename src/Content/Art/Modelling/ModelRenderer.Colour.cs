/*
 * Turns the samples of each pixel into one colour and, if asked, one mask value. Resolve takes a
 * part's colour from Shade or the ground's shadow from Ground, inks it if IsOnRim finds an
 * outlined part in front, and averages. It reads the spots, depths and light that FindSpots and
 * GatherLight leave behind, so both must have run. Colours are multiplied by their opacity
 * throughout.
 */
namespace Content;

// Turns samples into pixels: pattern, warm sun and cool sky, lines, and the mask.
internal sealed partial class ModelRenderer
{
    private static readonly Vector3 s_ink = Surface.ToVector(Colours.Ink);
    private static readonly Vector3 s_shadow = Surface.ToVector(Colours.Shadow);
    private static readonly Vector3 s_glint = new(0.7f, 0.66f, 0.52f);
    private static readonly Vector3 s_fill = Vector3.Normalize(new(-0.45f, 0.6f, -0.66f));

    /// <summary>
    /// Lies between the directions to the viewer and to the sun; a normal along it mirrors the sun
    /// to the viewer, which is where gloss shines.
    /// </summary>
    private readonly Vector3 _halfway;

    private void Resolve(Span<uint> pixels, Span<uint> masks)
    {
        var (samples, rim) = (_lens.Samples, RimOffsets());
        for (var pixel = 0; pixel < pixels.Length; pixel++)
        {
            var (top, left) = Math.DivRem(pixel, _frame.Width);
            var (colour, mask) = (Vector4.Zero, Vector3.Zero);
            for (var y = top * samples; y < (top + 1) * samples; y++)
            {
                for (var x = left * samples; x < (left + 1) * samples; x++)
                {
                    ref readonly var spot = ref _spots[y * _width + x];
                    var own = spot.Part == DepthMap.Empty ? Ground(x, y) : new Vector4(Shade(x, y, spot), 1);
                    // The outline is laid on the samples outside an outlined part, be they ground
                    // or a part behind it, so it does not eat into the part.
                    colour += !spot.Outlined && IsOnRim(x, y, rim) ? Vector4.Lerp(own, new Vector4(s_ink, 1), 0.82f) : own;
                    if (spot.Part != DepthMap.Empty && !masks.IsEmpty)
                        mask += MaskOf(x, y, spot);
                }
            }

            // Since ground colours are already scaled by opacity, a plain average is right at
            // edges: one opaque sample among four clear ones' worth of pixel gives a quarter of
            // its colour at opacity 0.25.
            pixels[pixel] = Pack(colour / (samples * samples));
            if (!masks.IsEmpty)
                masks[pixel] = Pack(new Vector4(mask / (samples * samples), 1));
        }
    }

    private Vector4 Ground(int x, int y)
    {
        var light = _light[y * _width + x];
        // Full light gives opacity 0. With a strength of 0.4, lost sun under an open sky gives
        // 0.4, and the clamp stops at 0.56 where the sky is hidden too.
        return new Vector4(s_shadow, 1) * (_lens.GroundShadow * Math.Clamp(1 - light.X + (1 - light.Y) * 0.9f, 0, 1.4f));
    }

    private Vector3 Shade(int x, int y, in Spot spot)
    {
        var (surface, normal, position) = (_model.Parts[spot.Part], spot.Normal, PositionAt(x, y));
        var own = Patterns.ColourAt(surface, spot.Uv, position);
        own = surface.Paint?.Invoke(position, normal, own) ?? own;

        var (sunshine, open) = (_light[y * _width + x].X, Math.Clamp(_light[y * _width + x].Y, 0.3f, 1));
        var sun = sunshine * Noise.Step(-0.15f, 0.85f, Vector3.Dot(normal, _lens.Sun));
        var sky = (0.92f + 0.24f * Vector3.Dot(normal, s_fill)) * (0.35f + 0.65f * open);
        // Hidden corners lose some sun as well as sky: at the lowest openness of 0.3 the sun keeps
        // 0.72 of its strength.
        var colour = own * (_lens.SkyColour * sky + _lens.SunColour * (sun * (0.6f + 0.4f * open)));

        // Shade that only darkens looks muddy; it deepens the colour as well.
        colour *= Vector3.Lerp(Vector3.One, own + new Vector3(0.3f), 0.25f * (1 - sun * open));
        if (surface.Metal)
            colour *= 0.66f + 0.42f * Noise.Step(-0.3f, 0.5f, Vector3.Reflect(-_toViewer, normal).Y - normal.X * 0.7f);
        if (surface.Gloss > 0)
            colour += s_glint * (surface.Gloss * (0.3f + 0.7f * sunshine) * Noise.Step(0.88f, 1, Vector3.Dot(normal, _halfway)));
        if (_lens.InnerLines > 0 && spot.Outlined)
            colour = WithLines(x, y, spot, colour);
        // Coming after light, gloss and lines, a glow of 1 wipes them all out and shows the plain
        // colour; only the atmosphere still changes it.
        colour = Vector3.Lerp(colour, own, surface.Glow);
        return Vector3.Clamp(_lens.Atmosphere?.Invoke(position, normal, colour) ?? colour, Vector3.Zero, Vector3.One);
    }

    private Vector3 WithLines(int x, int y, in Spot spot, Vector3 colour)
    {
        var step = Math.Max(1, _lens.Samples / 2);
        if (x < step || y < step || x >= _width - step || y >= _height - step)
            return colour;

        var (index, dark, bright) = (y * _width + x, 0f, false);
        foreach (var offset in (ReadOnlySpan<int>)[-step, step, -step * _width, step * _width])
        {
            ref readonly var other = ref _spots[index + offset];
            // Positive when the neighbour is closer to the viewer. The dark line thus falls on the
            // farther of two parts, while a sharp bend within one part is brightened.
            var nearer = _map.Depths[index] - _map.Depths[index + offset];
            if (other.Part == spot.Part)
                bright |= Vector3.Dot(other.Normal, spot.Normal) < 0.75f && Math.Abs(nearer) < 4 * step;
            else if (other.Outlined && nearer > 0)
                dark = Math.Max(dark, nearer > 5 * step ? 1.2f : 0.6f);
        }

        // A line between parts wins over a bright edge. At InnerLines 0.6 a small gap in depth
        // gives 0.36 ink and a large one 0.72.
        if (dark > 0)
            return Vector3.Lerp(colour, s_ink, Math.Min(1, dark * _lens.InnerLines));
        return bright ? colour + (colour + new Vector3(0.2f, 0.18f, 0.1f)) * (0.25f * _lens.InnerLines) : colour;
    }

    private int[] RimOffsets()
    {
        var radius = _lens.Outline * _lens.Samples;
        // An outline of 0 rounds each offset to 0, which leaves none and so draws no rim. Small
        // circles round several turns to one sample, hence Distinct.
        return [.. Enumerable.Range(0, radius > 3 ? 16 : 8).Select(Offset).Where(offset => offset != 0).Distinct()];

        int Offset(int turn)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau / (radius > 3 ? 16 : 8));
            return (int)MathF.Round(sin * radius) * _width + (int)MathF.Round(cos * radius);
        }
    }

    private bool IsOnRim(int x, int y, int[] offsets)
    {
        var (index, border) = (y * _width + x, _lens.Outline * _lens.Samples + 1);
        // Near the border an offset could leave the array or wrap into the next row.
        if (x < border || y < border || x >= _width - border || y >= _height - border)
            return false;
        foreach (var offset in offsets)
        {
            var other = index + offset;
            if (_spots[other].Outlined && (_spots[index].Part == DepthMap.Empty || _map.Depths[other] < _map.Depths[index]))
                return true;
        }

        return false;
    }

    private Vector3 MaskOf(int x, int y, in Spot spot)
    {
        var (surface, position, lit) = (_model.Parts[spot.Part], PositionAt(x, y), 0f);
        foreach (var (lamp, reach) in _model.Lamps)
        {
            var way = lamp - position;
            // Also skips a lamp whose reach is 0, before the division by reach.
            if (way.LengthSquared() >= reach * reach)
                continue;
            var distance = way.Length() + 1e-4f;
            var near = 1 - distance / reach;
            // Half way to the reach about 0.35 is left. The 0.45 lets light creep round to faces
            // turned somewhat away from the lamp.
            lit += near * MathF.Sqrt(near) * Math.Clamp(0.45f + Vector3.Dot(way, spot.Normal) / distance, 0, 1);
        }

        return new Vector3(surface.Tint, surface.NightLight, Math.Min(1, lit));
    }

    private static uint Pack(Vector4 colour)
    {
        // The cast cuts off fractions, so adding 0.5 rounds: 0.5 becomes 128, and 1 stays at 255.
        colour = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)colour.X | (uint)colour.Y << 8 | (uint)colour.Z << 16 | (uint)colour.W << 24;
    }
}
