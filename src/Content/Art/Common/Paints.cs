/*
 * Builds paths and gradient shaders, and draws them on a canvas with a paint made for that one
 * call. The paths, shaders and pens handed back belong to the caller, who disposes them. Fill and
 * Stroke dispose only the paint and blur they create, so one path can be filled first and then
 * stroked.
 */
using SkiaSharp;

namespace Content;

/// <summary>Short ways to make shapes and gradients and to fill and stroke them, always anti-aliased.</summary>
public static class Paints
{
    /// <summary>
    /// The last corner is joined to the first, so three points give a closed triangle.
    /// </summary>
    public static SKPath Polygon(params ReadOnlySpan<SKPoint> corners)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(corners, true);
        return builder.Detach();
    }

    /// <summary>
    /// The point is the centre: Oval(60, 40, 20, 10) spans 40 to 80 across and 30 to 50 down.
    /// </summary>
    public static SKPath Oval(float x, float y, float radiusX, float radiusY)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new SKRect(x - radiusX, y - radiusY, x + radiusX, y + radiusY), SKPathDirection.Clockwise);
        return builder.Detach();
    }

    /// <summary>
    /// Here the point is the top left corner, unlike in Oval; a radius of 0 leaves the corners
    /// square.
    /// </summary>
    public static SKPath Box(float x, float y, float width, float height, float radius = 0)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(SKRect.Create(x, y, width, height), radius, radius, SKPathDirection.Clockwise);
        return builder.Detach();
    }

    /// <summary>A shape from SVG path data.</summary>
    public static SKPath Outline(string data) => SKPath.ParseSvgPathData(data) ?? throw new FormatException($"'{data}' is no path");

    /// <summary>
    /// Without positions the colours are spaced evenly, so three sit at 0, 0.5 and 1; past either
    /// end the outermost colour goes on.
    /// </summary>
    public static SKShader Linear(SKPoint from, SKPoint to, params SKColor[] colours) =>
        SKShader.CreateLinearGradient(from, to, colours, SKShaderTileMode.Clamp);

    public static SKShader Radial(SKPoint centre, float radius, params SKColor[] colours) =>
        SKShader.CreateRadialGradient(centre, radius, colours, SKShaderTileMode.Clamp);

    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor colour, float blur = 0, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        // A blur of 0 leaves the filter null, which keeps the edge sharp.
        using var softness = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = new SKPaint { IsAntialias = true, Color = colour, MaskFilter = softness, BlendMode = blend };
        canvas.DrawPath(shape, paint);
    }

    public static void Fill(this SKCanvas canvas, SKPath shape, SKShader shader, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        // No colour is set, so the paint stays opaque and the shader alone decides the opacity.
        using var paint = new SKPaint { IsAntialias = true, Shader = shader, BlendMode = blend };
        canvas.DrawPath(shape, paint);
    }

    /// <summary>Draws a line with round ends and corners along a shape.</summary>
    public static void Stroke(this SKCanvas canvas, SKPath shape, SKColor colour, float width, float blur = 0)
    {
        using var softness = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        using var paint = Pen(width);
        paint.Color = colour;
        paint.MaskFilter = softness;
        canvas.DrawPath(shape, paint);
    }

    public static SKPaint Pen(float width) => new()
    {
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };
}
