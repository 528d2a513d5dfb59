using SkiaSharp;

namespace Content;

/// <summary>Draws models as everything in a city is drawn.</summary>
public static class HouseLens
{
    public const float PixelsPerCell = 50;

    /// <summary>A cell is a tenth of a world unit, which is ten logical pixels.</summary>
    public const float Density = PixelsPerCell / 10;

    /// <summary>The cells by which a shadow may reach past what casts it.</summary>
    private const float ShadowReach = 0.9f;

    /// <summary>The sky is brighter than elsewhere, because eaves keep the sun off most walls.</summary>
    public static Lens Daylight { get; } = new(PixelsPerCell)
    {
        Mask = true,
        Occlusion = 9,
        InnerLines = 0.5f,
        GroundShadow = 0.36f,
        Sun = Vector3.Normalize(new(-0.66f, 0.72f, -0.2f)),
        SkyColour = new(0.74f, 0.74f, 0.83f),
        SunColour = new(0.47f, 0.39f, 0.2f),
    };

    /// <summary>Lets the shadow fade out a little past the model, so that a tower does not darken half a city or fill an atlas.</summary>
    public static ModelPicture Draw(Model model, Lens? lens = null)
    {
        lens ??= Daylight;
        var (view, least, most) = (lens.View, Vector3.Zero, Vector3.Zero);
        foreach (var (position, _, _) in model.Corners)
        {
            var point = Vector3.Transform(position, view);
            var shadow = Vector3.Transform(position - lens.Sun * (Math.Max(0, position.Y) / lens.Sun.Y), view) with { X = point.X };
            (least, most) = (Vector3.Min(least, point), Vector3.Max(most, Vector3.Max(point, shadow)));
        }

        var reach = (int)(ShadowReach * lens.PixelsPerUnit);
        var frame = new SKRectI((int)least.X - 6, (int)least.Y - 6, (int)most.X + 3 + reach, (int)most.Y + 7);
        var drawn = (lens with { Frame = frame }).Draw(model);
        using var canvas = new SKCanvas(drawn.Picture);
        using var strip = Paints.Box(frame.Width - reach, 0, reach, frame.Height);
        using var fade = Paints.Linear(new(frame.Width - reach, 0), new(frame.Width - 1, 0), SKColors.Transparent, SKColors.Black);
        canvas.Fill(strip, fade, SKBlendMode.DstOut);
        return drawn;
    }
}
