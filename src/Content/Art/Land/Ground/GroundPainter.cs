/*
 * Paints a ground in two layers: smooth noise between the province's two open colours, then its
 * marks, line by line, so that later lines cover earlier ones. Compose turns each line into a
 * Strewn at once and returns a function that does the painting later. Scatter gives every mark a
 * place, size and colour, records it once and stamps it four times, which is how the square comes
 * to repeat. The caller of the returned function owns the bitmap.
 */
using SkiaSharp;

namespace Content;

/// <summary>Paints a province's ground as a square that repeats: what runs over one edge comes in at the other.</summary>
public static class GroundPainter
{
    public const int Side = 1024;

    /// <summary>
    /// Draws one mark around the origin, with y running down. It may turn, shift or scale the
    /// canvas without undoing it, because each mark has a recording to itself.
    /// </summary>
    private delegate void Mark(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance);

    /// <summary>Reads how the ground is painted, in which all faults of its lines show, and gives what paints it.</summary>
    public static Func<SKBitmap> Compose(Province province)
    {
        var marks = province.Marks.ConvertAll(Strewn.Read);
        return () =>
        {
            // Twelve cells of noise cross the side and the period is 12 too, so the colours meet
            // at opposite edges.
            var ground = Raster.Opaque(Side, (x, y) => Vector3.Lerp(
                Surface.ToVector(province.Open[0]), Surface.ToVector(province.Open[1]), Noise.Smooth(x * 12f / Side, y * 12f / Side, period: 12)));
            using var canvas = new SKCanvas(ground);
            // A Chance for each line, seeded with the province and the line's index, keeps a
            // change to one line from moving the marks of the others. Inserting a line does reseed
            // those after it.
            foreach (var (index, strewn) in marks.Index())
                Scatter(canvas, strewn, new Chance($"{province.Name} {index}"));
            return ground;
        };
    }

    private static void Scatter(SKCanvas canvas, Strewn strewn, Chance chance)
    {
        for (var left = strewn.Count; left > 0; left--)
        {
            var (x, y, size) = (chance.Next(0, Side), chance.Next(0, Side), chance.Next(strewn.Sizes[0], strewn.Sizes[1]));
            var colour = chance.Pick(strewn.Colours);
            // The mark is recorded because drawing it anew for each copy would take new random
            // numbers, and the copies would no longer match at the edges.
            using var recorder = new SKPictureRecorder();
            // Marks should stay within 100 pixels of the origin. Flowers stand up to 9 sizes out,
            // so a size of 10 already reaches 90 before the petals and shadow are counted.
            strewn.Draw(recorder.BeginRecording(new SKRect(-100, -100, 100, 100)), size, colour, strewn.Tips ?? colour, chance);
            using var drawn = recorder.EndRecording();
            // The copies lie one side away, towards the nearer edge: a mark at x = 1010 has its
            // twin at -14, which shows at the left what runs over at the right.
            var (otherX, otherY) = (x < Side / 2 ? x + Side : x - Side, y < Side / 2 ? y + Side : y - Side);
            foreach (var at in (ReadOnlySpan<SKPoint>)[new(x, y), new(otherX, y), new(x, otherY), new(otherX, otherY)])
                canvas.DrawPicture(drawn, at);
        }
    }

    private static Mark MarkOf(RecipeLine line) => line.Name switch
    {
        "dabs" => Dab,
        "tufts" => Tuft,
        "flowers" => Flowers,
        "pebbles" => Pebble,
        "cracks" => Crack,
        "drifts" => Drift,
        _ => throw line.Error($"'{line.Name}' is no kind of mark"),
    };

    private static void Dab(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance)
    {
        canvas.RotateDegrees(chance.Next(-25, 25));
        Spot(canvas, 0, 0, size, size * chance.Next(0.45f, 0.75f), colour);
    }

    // Blades are drawn tall, because the camera sees the ground from a slant.
    private static void Tuft(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance)
    {
        Spot(canvas, size * 0.25f, 0, size * 0.6f, size * 0.25f, colour.Lit(-0.35f).Faded(0.3f));
        using var shades = Paints.Linear(new(0, 0), new(0, -size * 1.2f), colour, tip);
        var blades = 3 + chance.Below(3);
        for (var blade = 0; blade < blades; blade++)
        {
            // Spreads the blades evenly from left to right, then jitters them: four blades start
            // from -0.75, -0.25, 0.25 and 0.75. The outer ones lean further out and are shorter.
            var lean = (blade + 0.5f) / blades * 2 - 1 + chance.Next(-0.15f, 0.15f);
            var (foot, half, height) = (lean * size * 0.3f, size * 0.11f, size * chance.Next(1, 1.45f) * (1 - 0.35f * lean * lean));
            using var shape = Paints.Polygon(new(foot - half, 0), new(foot + lean * size * 0.15f - half, -height * 0.55f),
                new(foot + lean * size * 0.55f, -height), new(foot + lean * size * 0.15f + half, -height * 0.5f), new(foot + half, 0));
            canvas.Fill(shape, shades);
        }
    }

    private static void Flowers(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance)
    {
        for (var left = 3 + chance.Below(5); left > 0; left--)
        {
            var at = chance.InDisc(size * 9);
            Spot(canvas, at.X + size * 0.6f, at.Y + size * 1.4f, size * 1.1f, size, Colours.Shadow.Faded(0.16f));
            Spot(canvas, at.X, at.Y, size, size * 1.25f, colour);
        }
    }

    private static void Pebble(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance)
    {
        // Shifts add up while the size shrinks, so each pebble lies in front of the last: from
        // size 10, the second has size 6.5 and lies 16 lower, the third 4.2 and another 10.4
        // lower.
        for (var left = 1 + chance.Below(3); left > 0; left--, size *= 0.65f)
        {
            Spot(canvas, size * 0.5f, size * 0.45f, size * 1.25f, size * 0.9f, Colours.Shadow.Faded(0.2f));
            Spot(canvas, 0, 0, size, size * 0.95f, colour.Lit(-0.22f));
            Spot(canvas, -size * 0.18f, -size * 0.3f, size * 0.75f, size * 0.62f, colour.Lit(0.14f));
            canvas.Translate(size * chance.Next(-2.6f, 2.6f), size * 1.6f);
        }
    }

    private static void Crack(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance)
    {
        for (var arm = 0; arm < 3; arm++)
        {
            // Turns add up as well, so the arms point well apart. Each tapers from two pixels at
            // the middle to a point, whatever its length.
            canvas.RotateDegrees(chance.Next(90, 150));
            using var shape = Paints.Polygon(
                new(0, -1), new(size / 2, size * 0.15f - 0.7f), new(size, 0), new(size / 2, size * 0.15f + 0.7f), new(0, 1));
            canvas.Fill(shape, colour);
        }
    }

    private static void Drift(SKCanvas canvas, float size, SKColor colour, SKColor tip, Chance chance)
    {
        canvas.RotateDegrees(chance.Next(-22, -4));
        // The outlines reach 10 to either side, so size is half the drift's length. The crest goes
        // over the lee and differs from it only if the line has 'tips'.
        canvas.Scale(size / 10);
        using var lee = Paints.Outline("M-10 0Q-4 -3 1 -1T10 -1Q5 4 0 2T-10 0Z");
        using var crest = Paints.Outline("M-10 0Q-4 -3 1 -1T10 -1Q6 -.6 1 -2.6T-10 0Z");
        canvas.Fill(lee, colour);
        canvas.Fill(crest, tip);
    }

    private static void Spot(SKCanvas canvas, float x, float y, float radiusX, float radiusY, SKColor colour)
    {
        using var shape = Paints.Oval(x, y, radiusX, radiusY);
        canvas.Fill(shape, colour);
    }

    /// <summary>A kind of mark, how many of it, and what they look like.</summary>
    private sealed record Strewn(Mark Draw, int Count, SKColor[] Colours, float[] Sizes, SKColor? Tips)
    {
        public static Strewn Read(RecipeLine line)
        {
            line.Allow("size", "colours", "tips");
            line.AllowWords(2);
            var (colours, sizes) = (Province.ColoursOf(line, "colours"), line.Numbers("size"));
            // Scatter picks from the colours and reads both sizes unchecked, so it relies on this
            // test. A count of zero or less paints nothing.
            if (colours.Length == 0 || sizes.Length != 2)
                throw line.Error("a mark needs colours and two sizes");
            return new Strewn(MarkOf(line), line.Convert(line.Word(1), int.Parse), colours, sizes, line.Has("tips") ? line.Colour("tips") : null);
        }
    }
}
