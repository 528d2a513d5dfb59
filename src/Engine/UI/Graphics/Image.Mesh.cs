namespace Engine.UI;

public partial class Image
{
    // Tiles grow beyond this many a side, so that a tiny sprite cannot make a huge mesh.
    private const int MaxTiles = 128;

    /// <summary>The sprite's left and bottom, and right and top, borders in canvas units.</summary>
    private static (Vector2 Low, Vector2 High) Borders(Sprite sprite)
    {
        var border = sprite.Border / sprite.Density;
        return (new Vector2(border.X, border.Y), new Vector2(border.Z, border.W));
    }

    private Rect Fitted(Rect rect, Sprite? sprite)
    {
        if (!PreserveAspect || sprite == null)
            return rect;
        var size = sprite.Size * MathF.Min(rect.Width / sprite.Size.X, rect.Height / sprite.Size.Y);
        return new Rect(-size * RectTransform.Pivot, size);
    }

    /// <summary>Adds the part of the picture between two corners given as fractions of it.</summary>
    private void AddPart(GraphicMesh mesh, Rect rect, Rect uv, Vector2 from, Vector2 to) =>
        mesh.AddQuad(rect.Min + rect.Size * from, rect.Min + rect.Size * to, Color, uv.Min + uv.Size * from, uv.Min + uv.Size * to);

    private void BuildSliced(GraphicMesh mesh, Rect rect, Sprite sprite)
    {
        var (low, high) = Borders(sprite);
        // Borders that do not fit shrink until they meet.
        var scale = Vector2.Min(new Vector2(SpriteScale), rect.Size / Vector2.Max(low + high, new Vector2(0.001f)));
        var uv = sprite.UvRect;
        var uvPerUnit = uv.Size / sprite.Size;
        ReadOnlySpan<Vector2> cuts = [rect.Min, rect.Min + low * scale, rect.Max - high * scale, rect.Max];
        ReadOnlySpan<Vector2> uvs = [uv.Min, uv.Min + low * uvPerUnit, uv.Max - high * uvPerUnit, uv.Max];
        Color32 color = Color;
        for (var y = 0; y < 3; y++)
        {
            for (var x = 0; x < 3; x++)
            {
                var (min, max) = (new Vector2(cuts[x].X, cuts[y].Y), new Vector2(cuts[x + 1].X, cuts[y + 1].Y));
                if (max.X > min.X && max.Y > min.Y && (FillCenter || x != 1 || y != 1))
                    mesh.AddQuad(min, max, color, new Vector2(uvs[x].X, uvs[y].Y), new Vector2(uvs[x + 1].X, uvs[y + 1].Y));
            }
        }
    }

    private void BuildTiled(GraphicMesh mesh, Rect rect, Sprite sprite)
    {
        var tile = Vector2.Max(sprite.Size * SpriteScale, rect.Size / MaxTiles);
        for (var y = 0; y * tile.Y < rect.Height; y++)
        {
            for (var x = 0; x * tile.X < rect.Width; x++)
            {
                var offset = new Vector2(x, y) * tile;
                var shown = Vector2.Min(Vector2.One, (rect.Size - offset) / tile);
                AddPart(mesh, new Rect(rect.Min + offset, tile), sprite.UvRect, Vector2.Zero, shown);
            }
        }
    }

    private void BuildFilled(GraphicMesh mesh, Rect rect, Rect uv)
    {
        if (FillAmount <= 0)
            return;
        if (FillMethod is ImageFill.Clockwise or ImageFill.CounterClockwise)
        {
            BuildFan(mesh, rect, uv);
            return;
        }
        var (from, to) = (Vector2.Zero, Vector2.One);
        var axis = FillMethod is ImageFill.FromLeft or ImageFill.FromRight ? 0 : 1;
        if (FillMethod is ImageFill.FromLeft or ImageFill.FromBottom)
            to[axis] = FillAmount;
        else
            from[axis] = 1 - FillAmount;
        AddPart(mesh, rect, uv, from, to);
    }

    /// <summary>A fan about the middle, with a vertex at both ends of the sweep and at every corner between them.</summary>
    private void BuildFan(GraphicMesh mesh, Rect rect, Rect uv)
    {
        var sweep = FillAmount * 360;
        var angle = FillMethod == ImageFill.Clockwise ? FillStartAngle : FillStartAngle - sweep;
        var end = angle + sweep;
        var centre = mesh.VertexCount;
        Add(new Vector2(0.5f));
        Add(OnEdge(angle));
        while (angle < end)
        {
            angle = MathF.Min(end, MathF.Floor((angle + 45) / 90 + 0.0001f) * 90 + 45);
            Add(OnEdge(angle));
            mesh.AddTriangle(centre, mesh.VertexCount - 2, mesh.VertexCount - 1);
        }

        void Add(Vector2 place) => mesh.AddVertex(rect.Min + rect.Size * place, Color, uv.Min + uv.Size * place);

        static Vector2 OnEdge(float degrees)
        {
            var (x, y) = MathF.SinCos(float.DegreesToRadians(degrees));
            return new Vector2(0.5f) + new Vector2(x, y) * (0.5f / MathF.Max(MathF.Abs(x), MathF.Abs(y)));
        }
    }
}
