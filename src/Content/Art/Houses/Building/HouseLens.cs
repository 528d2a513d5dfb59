using SkiaSharp;

namespace Content;

/// <summary>Draws models as everything in a city is drawn.</summary>
public static class HouseLens
{
    /// <summary>What a cell measures on a screen of 1080 lines at the nearest zoom.</summary>
    public const float PixelsPerCell = 70;

    /// <summary>A cell is a tenth of a world unit, which is ten logical pixels.</summary>
    public const float Density = PixelsPerCell / 10;

    /// <summary>The cells by which a shadow may reach past what casts it.</summary>
    private const float ShadowReach = 0.9f;

    /// <summary>The sky is brighter than elsewhere, because eaves keep the sun off most walls.</summary>
    public static Lens Daylight { get; } = new(PixelsPerUnit: 50)
    {
        Mask = true,
        Occlusion = 9,
        InnerLines = 0.5f,
        GroundShadow = 0.36f,
        Sun = Vector3.Normalize(new(-0.66f, 0.72f, -0.2f)),
        SkyColour = new(0.74f, 0.74f, 0.83f),
        SunColour = new(0.47f, 0.39f, 0.2f),
    };

    /// <summary>For what the player can come closest to: the city's own sprites.</summary>
    public static Lens Near { get; } = Daylight with { PixelsPerUnit = PixelsPerCell, Outline = 1.4f, Occlusion = 12, InnerLines = 0.62f };

    /// <summary>The pixels that <see cref="Draw"/> makes, counted from the model's origin with y down.</summary>
    public static SKRectI FrameOf(Model model, Lens lens)
    {
        var (view, least, most) = (lens.View, Vector3.Zero, Vector3.Zero);
        foreach (var (position, _, _) in model.Corners)
        {
            var point = Vector3.Transform(position, view);
            var shadow = Vector3.Transform(position - lens.Sun * (Math.Max(0, position.Y) / lens.Sun.Y), view) with { X = point.X };
            (least, most) = (Vector3.Min(least, point), Vector3.Max(most, Vector3.Max(point, shadow)));
        }

        return new SKRectI((int)least.X - 6, (int)least.Y - 6, (int)most.X + 3 + ReachOf(lens), (int)most.Y + 7);
    }

    /// <summary>Lets the shadow fade out a little past the model, so that a tower does not darken half a city or fill an atlas.</summary>
    public static ModelPicture Draw(Model model, Lens? lens = null)
    {
        lens ??= Near;
        var (frame, reach) = (FrameOf(model, lens), ReachOf(lens));
        var drawn = (lens with { Frame = frame }).Draw(model);
        using var canvas = new SKCanvas(drawn.Picture);
        using var strip = Paints.Box(frame.Width - reach, 0, reach, frame.Height);
        using var fade = Paints.Linear(new(frame.Width - reach, 0), new(frame.Width - 1, 0), SKColors.Transparent, SKColors.Black);
        canvas.Fill(strip, fade, SKBlendMode.DstOut);
        return drawn;
    }

    private static int ReachOf(Lens lens) => (int)(ShadowReach * lens.PixelsPerUnit);
}
