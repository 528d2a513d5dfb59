using Engine.Typography;
using Engine.UI;

namespace Engine;

/// <summary>Draws rich text in its object's x-y plane. Sizes count as those of sprites do: a hundred to a scene unit.</summary>
public sealed class WorldText : Renderer
{
    private static readonly Vector2[] s_outlineDirections = [new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)];

    private readonly TextLayout _layout = new();
    private readonly List<TextQuad> _quads = [];
    private (Texture? Texture, Color Color, float Sharpness) _built;

    public string text { get; set; } = "";

    public float FontSize { get; set; } = 32;

    public TextStyle FontStyle { get; set; }

    /// <summary>Which point of the text lies at the object's position.</summary>
    public Alignment Alignment { get; set; } = Alignment.MiddleCenter;

    public Color Color { get; set; } = Color.White;

    /// <summary>A rim that keeps the text readable on any ground; none while it is clear.</summary>
    public Color OutlineColor { get; set; } = Color.Clear;

    public float OutlineWidth { get; set; } = 1;

    /// <summary>About how many pixels of the screen one unit of <see cref="FontSize"/> covers where the text is usually seen.</summary>
    public float Sharpness { get; set; } = 1;

    public override Bounds Bounds
    {
        get
        {
            UpdateQuads();
            var size = _layout.Size / Sprite.PixelsPerUnit;
            var center = size * new Vector2(0.5f - Alignment.Fraction(Axis.Horizontal), Alignment.Fraction(Axis.Vertical) - 0.5f);
            return new Bounds(new Vector3(center, 0), new Vector3(size, 0)).Transformed(Object.LocalToWorld);
        }
    }

    protected internal override void Submit(DrawList list)
    {
        if (!list.Frustum.Sees(Bounds) || _quads.Count == 0)
            return;

        if (OutlineColor.A > 0)
        {
            foreach (var direction in s_outlineDirections)
                AddQuads(list, direction * OutlineWidth, OutlineColor.WithAlpha(OutlineColor.A * Color.A));
        }

        AddQuads(list, Vector2.Zero, null);
    }

    private void UpdateQuads()
    {
        var settings = new TextSettings { FontSize = FontSize, Style = FontStyle, Alignment = Alignment, Wrap = false };
        if (!_layout.Update(text, settings) && !_layout.LacksGlyphs && _built == (GlyphAtlas.Texture, Color, Sharpness))
            return;
        _built = (_layout.GetQuads(_quads, Color, Sharpness), Color, Sharpness);
        _quads.RemoveAll(static quad => !quad.HasInk);
    }

    private void AddQuads(DrawList list, Vector2 offset, Color32? color)
    {
        var vertices = list.AddQuads(StateFor(_built.Texture), _quads.Count);
        for (var i = 0; i < vertices.Length; i++)
        {
            var quad = _quads[i / 4];
            var corner = new Vector3((quad.Corner(i % 4) + offset) / Sprite.PixelsPerUnit, 0);
            vertices[i] = new Vertex(Object.TransformPoint(corner), color ?? quad.Color, quad.CornerUv(i % 4));
        }
    }
}
