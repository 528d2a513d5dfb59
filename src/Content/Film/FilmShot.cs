/*
 * Draws one shot of a film at a time counted from the shot's own start. Each step of the recipe
 * becomes a Layer, which reads its settings at once but looks up its picture only when drawn, as
 * the dictionary is filled in between. Draw stacks the layers in the order of the recipe, the
 * first at the back, and fades them as a whole.
 */
using SkiaSharp;

namespace Content;

/// <summary>One view of a film: painted layers, each on its own way, so that near things pass faster than far ones.</summary>
internal sealed class FilmShot(KitRecipe recipe, IReadOnlyDictionary<string, SKImage> pictures)
{
    /// <summary>The kit paints two pixels a unit.</summary>
    private const float Density = 2;

    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly List<Layer> _layers = [.. recipe.Steps.Select(step => new Layer(step, pictures))];

    public float Seconds { get; } = SecondsOf(recipe.Head);

    public void Draw(SKCanvas canvas, float time, float opacity)
    {
        using var paint = new SKPaint();
        paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
        // The layers are joined at full strength and then faded together; faded singly, the far
        // ones would show through the near ones.
        canvas.SaveLayer(paint);
        foreach (var layer in _layers)
            layer.Draw(canvas, time, Math.Min(1, time / Seconds));
        canvas.Restore();
    }

    private static float SecondsOf(RecipeLine head)
    {
        head.Allow("seconds");
        head.AllowWords(1);
        return head.Positive("seconds");
    }

    /// <summary>
    /// Ways are x, y and the scale about the middle of the picture's foot. A flickering layer burns, a striding one goes up and down.
    /// <c>light</c> multiplies the colours, of which <c>pale</c> has taken a share away.
    /// </summary>
    private sealed class Layer(RecipeLine line, IReadOnlyDictionary<string, SKImage> pictures)
    {
        private readonly float[] _from = WayOf(line, "from"), _to = WayOf(line, "to");
        private readonly float _flicker = line.Number("flicker", 0), _appears = line.Number("appears", 0), _fade = line.Number("fade", 0);
        private readonly bool _isMirrored = line.Has("mirrored");
        private readonly float _stride = line.Number("stride", 0);
        private readonly SKColorFilter? _grade = Grade(line.Number("pale", 0), line.Colour("light", SKColors.White));

        public void Draw(SKCanvas canvas, float time, float share)
        {
            // Starts and ends gently: a share of 0.25 gives 0.156, so a way from 100 to 300 is
            // then at about 131.
            var eased = share * share * (3 - (2 * share));
            var way = _from.Zip(_to, (from, to) => from + ((to - from) * eased)).ToArray();
            // Stays within 1 plus or minus the flicker. The line number shifts the first wave, so
            // that layers do not burn in step.
            var burn = 1 + (_flicker * (MathF.Sin(time * 11 + line.Place.Line) + MathF.Sin(time * 17.3f)) / 2);
            // Without a fade the layer is there from the start, whatever 'appears' says.
            var opacity = _fade == 0 ? 1 : Math.Clamp((time - _appears) / _fade, 0, 1);

            using var paint = new SKPaint();
            paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity));
            paint.ColorFilter = _grade;
            var picture = pictures[line.Name];
            var (width, height) = (picture.Width / Density, picture.Height / Density);
            canvas.Save();
            // The origin moves to the middle of the foot, so scaling leaves the foot in place. A
            // picture of 200 by 100 units at 10, 20 has it at 110, 120. The stride only lifts, as
            // the sine loses its sign.
            canvas.Translate(way[0] + (width / 2), way[1] + height - (_stride * MathF.Abs(MathF.Sin((time * 4) + line.Place.Line))));
            canvas.Scale(_isMirrored ? -way[2] : way[2], way[2] * burn);
            canvas.DrawImage(picture, new SKRect(-width / 2, -height, width / 2, 0), s_smooth, paint);
            canvas.Restore();
        }

        private static float[] WayOf(RecipeLine line, string key)
        {
            line.Allow("from", "to", "flicker", "appears", "fade", "stride", "pale", "light");
            line.AllowWords(1, "mirrored");
            return line.Numbers(key) is { Length: 3 } way ? way : throw line.Error($"'{key}' needs x, y and the scale");
        }

        private static SKColorFilter? Grade(float pale, SKColor light)
        {
            if (pale == 0 && light == SKColors.White)
                return null;

            // The shares of grey add up to 1, so paling leaves white and greys as they are; at a
            // pale of 1 just the grey is left.
            var (red, green, blue, kept) = (0.3f * pale, 0.59f * pale, 0.11f * pale, 1 - pale);
            var (r, g, b) = (light.Red / 255f, light.Green / 255f, light.Blue / 255f);
            return SKColorFilter.CreateColorMatrix(
            [
                r * (red + kept), r * green, r * blue, 0, 0,
                g * red, g * (green + kept), g * blue, 0, 0,
                b * red, b * green, b * (blue + kept), 0, 0,
                0, 0, 0, 1, 0,
            ]);
        }
    }
}
