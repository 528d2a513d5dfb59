/*
 * Paints a territory's border as one strip along the inside of each side, coloured by the shared
 * territory shader. Draw reads the corners from the recipe line, and its local functions find each
 * side's inward direction and the inner corners where neighbouring strips meet. The canvas must
 * already map world units to pixels, and pixelsPerUnit must match that mapping.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the outlines of territories with the game's shader, on a canvas that is measured in world units.</summary>
internal static class BorderLayer
{
    private const string Main = """
        uniform vec4 owner; uniform vec2 start; uniform vec2 inwards; uniform float pixel;
        vec4 main(vec2 at) { return borderAt(owner.rgb, dot(at - start, inwards), pixel); }
        """;

    /// <summary>A line is a colour and corners that run anticlockwise, at right angles.</summary>
    public static void Draw(SKCanvas canvas, Workspace workspace, RecipeLine line, float pixelsPerUnit)
    {
        using var effect = SharedShader.Compile(workspace, "territory_line", [], Main);
        // The line keeps 22 pixels until that would be less than half a unit: 2.75 units at 8
        // pixels for a unit, but 0.5 from 44 upwards.
        var width = Math.Max(0.5f, 22 / pixelsPerUnit);
        // The first corner starts at word 1, the next at word 3, and so on.
        var corners = Enumerable.Range(0, line.Words.Count / 2).Select(corner => Stretch.PlaceOf(line, 1 + 2 * corner)).ToList();
        for (var side = 0; side < corners.Count; side++)
        {
            // Divided by the width, so that the shader's dot product runs from 0 on the border to
            // 1 at the strip's inner edge. For the same reason "pixel" is a share of the width.
            var (start, inwards) = (Corner(side), Inwards(side) / width);
            using var shader = effect.ToShader(new(effect)
            {
                ["owner"] = Colours.Parse(line.Name),
                ["start"] = new[] { start.X, start.Y },
                ["inwards"] = new[] { inwards.X, inwards.Y },
                ["pixel"] = 1.2f / (width * pixelsPerUnit),
            });
            using var strip = Paints.Polygon(start, Corner(side + 1), Inner(side + 1), Inner(side));
            using var paint = new SKPaint { Shader = shader };
            canvas.DrawPath(strip, paint);
        }

        // Wraps around, so that -1 is the last corner and the count is the first.
        Vector2 Corner(int number) => corners[(number + corners.Count) % corners.Count];

        // Adding both normals gives the exact mitre only at right angles. A lower left corner at
        // (0, 0) with width 0.5 has its inner corner at (0.5, 0.5).
        Vector2 Inner(int number) => Corner(number) + (Inwards(number - 1) + Inwards(number)) * width;

        Vector2 Inwards(int side)
        {
            // Turns the side's direction a quarter to the left, which points inside only when the
            // corners run anticlockwise.
            var along = Vector2.Normalize(Corner(side + 1) - Corner(side));
            return new(-along.Y, along.X);
        }
    }
}
