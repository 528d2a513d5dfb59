/*
 * Builds the path for a recipe line in up to three steps. Basic makes the plain outline, Stroked
 * replaces it by a pen's trace if there is a width, and a cut is taken away last, so the cut
 * itself is never widened. Icons and text come in sizes of their own, so Fitted brings them into
 * the box of the line.
 */
using SkiaSharp;

namespace Content;

/// <summary>Makes the shape that a recipe line describes.</summary>
internal sealed class KitShapes(Workspace workspace)
{
    public static readonly string[] Keys = ["box", "oval", "star", "path", "icon", "text", "in", "width", "nib", "cut"];

    /// <summary>
    /// Lazy, so the icons and the typeface are loaded when a line first needs them.
    /// </summary>
    private readonly Lazy<IconPackage> _icons = new(() => new IconPackage(workspace));
    private readonly Lazy<SKTypeface> _typeface = new(() => Pictures.Typeface(workspace, "900Black"));

    public SKPath Make(KitStep step)
    {
        var shape = Basic(step);
        if (step.Has("width"))
            shape = Stroked(shape, step.Number("width", 1), step.Number("nib", 1));
        return step.Has("cut") ? shape.Op(step.Text("cut", Paints.Outline), SKPathOp.Difference) : shape;
    }

    /// <summary>
    /// The first key found here wins, in the order of the tests. The "is var" patterns always match
    /// and just name the numbers.
    /// </summary>
    private SKPath Basic(KitStep step)
    {
        if (step.Has("path"))
            return step.Text("path", Paints.Outline);
        if (step.Has("box") && step.Numbers("box", 4, 5) is var box)
            return Paints.Box(box[0], box[1], box[2], box[3], box.ElementAtOrDefault(4));
        // With three numbers, the third is the radius both ways.
        if (step.Has("oval") && step.Numbers("oval", 3, 4) is var oval)
            return Paints.Oval(oval[0], oval[1], oval[2], oval[^1]);
        if (step.Has("star") && step.Numbers("star", 5) is var star)
            return Star(new SKPoint(star[0], star[1]), star[2], star[3], (int)star[4]);
        if (step.Has("icon"))
            return Fitted(step.Text("icon", _icons.Value.Shape), step);
        if (!step.Has("text"))
            throw step.Line.Error("a shape is needed: box, oval, star, path, icon or text");

        // The size hardly matters, since Fitted scales the text to its box.
        using var font = new SKFont(_typeface.Value, 100);
        return Fitted(font.GetTextPath(step.Text("text")).Simplify(), step);
    }

    /// <summary>
    /// Corners alternate between the outer and inner radius, starting straight up: 5 points make 10
    /// corners, 36 degrees apart.
    /// </summary>
    private static SKPath Star(SKPoint centre, float outer, float inner, int points) => Paints.Polygon(
    [
        .. from corner in Enumerable.Range(0, 2 * points)
        let angle = MathF.PI * corner / points
        let radius = corner % 2 == 0 ? outer : inner
        select centre + new SKPoint(radius * MathF.Sin(angle), -radius * MathF.Cos(angle)),
    ]);

    /// <summary>Centres a shape in the box <c>in=x,y,width[,height]</c>, which is given by its middle.</summary>
    private static SKPath Fitted(SKPath shape, KitStep step)
    {
        // An empty shape has no width or height to divide by.
        if (shape.IsEmpty)
            return shape;
        var (box, bounds) = (step.Numbers("in", 3, 4), shape.TightBounds);
        // The smaller ratio keeps the proportions and fits both ways: bounds of 100 by 25 in a box
        // of 40 by 20 give min(0.4, 0.8) = 0.4. Without a height, the width counts for both.
        var scale = Math.Min(box[2] / bounds.Width, box[^1] / bounds.Height);
        shape.Transform(SKMatrix.CreateScaleTranslation(scale, scale, box[0] - bounds.MidX * scale, box[1] - bounds.MidY * scale));
        return shape;
    }

    /// <summary>The trace of a pen along a shape. A nib below 1 is a broad pen held at a slant: thick one way, thin the other.</summary>
    private static SKPath Stroked(SKPath shape, float width, float nib)
    {
        // The shape is bent the opposite way, traced with an even pen and bent back, which
        // flattens the pen instead of the shape. Width 10 with nib 0.3 gives strokes between 3 and
        // 10 thick.
        var slant = SKMatrix.CreateScale(1, nib).PostConcat(SKMatrix.CreateRotationDegrees(-32));
        shape.Transform(slant.Invert());
        using var pen = Paints.Pen(width);
        var trace = pen.GetFillPath(shape, 8);
        trace.Transform(slant);
        return trace;
    }
}
