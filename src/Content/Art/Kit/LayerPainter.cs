/*
 * Draws a list of layers into one bitmap, from the first at the bottom to the last on top. An
 * inset draws itself; other layers get their shadow, outline and surface in that order, so each
 * covers part of the one before. Surfaces of the flat finish are filled here, and the rest go to
 * ReliefShader.
 */
using SkiaSharp;

namespace Content;

/// <summary>Paints layers: the shadow that each casts, its outline, then its surface.</summary>
internal static class LayerPainter
{
    private static readonly SKColor s_castShadow = Colours.Shadow.Mix(Colours.Ink, 0.4f).Faded(0.55f);

    public static SKBitmap Paint(IEnumerable<Layer> layers, int width, int height) => Pictures.Draw(width, height, 1, canvas =>
    {
        foreach (var layer in layers.Where(layer => layer.Inset != null || !layer.Shape.IsEmpty))
        {
            // Undoes the clip at the end of the turn, so that it doesn't cut the next layer.
            using var state = new SKAutoCanvasRestore(canvas);
            if (layer.Clip != null)
                canvas.ClipPath(layer.Clip, antialias: true);
            if (layer.Inset is { } inset)
                inset.Draw(canvas);
            else
                Paint(canvas, layer);
        }
    });

    private static void Paint(SKCanvas canvas, Layer layer)
    {
        if (layer.Shadow > 0)
        {
            using var fallen = new SKPath(layer.Shape);
            fallen.Offset(0.45f * layer.Shadow, layer.Shadow + layer.Line);
            canvas.Fill(fallen, s_castShadow, 0.6f * layer.Shadow);
        }

        // A stroke lies half inside the edge, where the surface then covers it, so twice the width
        // leaves Line pixels outside.
        if (layer.Line > 0)
            canvas.Stroke(layer.Shape, layer.LineColour, 2 * layer.Line, layer.Blur);
        // Compares the instance, not its values: another finish with the same settings is drawn as
        // a relief.
        if (ReferenceEquals(layer.Finish, Finish.Flat))
            PaintFlat(canvas, layer);
        else
            new ReliefShader(layer).Draw(canvas);
    }

    private static void PaintFlat(SKCanvas canvas, Layer layer)
    {
        // Equal end colours need no shader, and the paint then takes the plain colour.
        using var gradient = layer.To == layer.Colour ? null : Gradient(layer, layer.Shape.TightBounds);
        using var softness = layer.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, layer.Blur) : null;
        using var paint = new SKPaint { IsAntialias = true, Shader = gradient, MaskFilter = softness };
        if (gradient == null)
            paint.Color = layer.Colour;
        canvas.DrawPath(layer.Shape, paint);
    }

    /// <summary>
    /// Sides repeats the layer's colour to hold it across the middle, with To at both edges. Out
    /// uses the last case and reaches To at half the longer side.
    /// </summary>
    private static SKShader Gradient(Layer layer, SKRect area) => layer.Fade switch
    {
        Fade.Down => Paints.Linear(new(0, area.Top), new(0, area.Bottom), layer.Colour, layer.To),
        Fade.Across => Paints.Linear(new(area.Left, 0), new(area.Right, 0), layer.Colour, layer.To),
        Fade.Sides => Paints.Linear(new(area.Left, 0), new(area.Right, 0), layer.To, layer.Colour, layer.Colour, layer.Colour, layer.To),
        _ => Paints.Radial(new(area.MidX, area.MidY), Math.Max(area.Width, area.Height) / 2, layer.Colour, layer.To),
    };
}
