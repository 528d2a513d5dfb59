using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;
using Engine.Typography;

namespace Engine.UI;

/// <summary>A label. Everything about it can be measured as soon as it is set; while nothing changes it costs nothing.</summary>
public class Text : Graphic, ILayoutItem
{
    private static readonly List<TextQuad> s_quads = [];

    /// <summary>Those whose glyphs were too many for one frame.</summary>
    private static readonly List<Text> s_unfinished = [];

    private readonly TextLayout _layout = new();
    private string _text = "";
    private Texture? _texture;

    static Text()
    {
        GlyphAtlas.Replaced += static () => Redraw(Scene.FindComponents<Text>(activeOnly: true));
        GameLoop.Add(FramePhase.Effects, RedrawUnfinished);
        GameLoop.Resetting += s_unfinished.Clear;
    }

    [AllowNull]
    public virtual string text
    {
        get => _text;
        set => SetTextValue(ref _text, value ?? "");
    }

    public Font Font => Font.Default;

    public float FontSize { get; set => SetTextValue(ref field, value); } = 20;

    public TextStyle FontStyle { get; set => SetTextValue(ref field, value); }

    public Alignment Alignment { get; set => SetMeshValue(ref field, value); }

    /// <summary>Lines break at the rectangle's width; otherwise they run over it.</summary>
    public bool Wrap { get; set => SetTextValue(ref field, value); } = true;

    /// <summary>Lines below the rectangle are left out, except the first.</summary>
    public bool Truncate { get; set => SetMeshValue(ref field, value); }

    /// <summary>The text shrinks from <see cref="FontSize"/> down to <see cref="MinSize"/> until it fits the rectangle.</summary>
    public bool BestFit { get; set => SetMeshValue(ref field, value); }

    public float MinSize { get; set => SetMeshValue(ref field, value); } = 10;

    /// <summary>A factor on the distance between lines.</summary>
    public float LineSpacing { get; set => SetTextValue(ref field, value); } = 1;

    /// <summary>Tags are obeyed. Pass what players typed through <see cref="Typography.RichText.Escape"/>, or switch this off.</summary>
    public bool RichText { get; set => SetTextValue(ref field, value); } = true;

    /// <summary>The width of the longest line when nothing wraps.</summary>
    public float PreferredWidth => TextMeasure.Width(ShownText, Settings);

    /// <summary>The height of the text at the rectangle's present width.</summary>
    public float PreferredHeight => HeightFor(RectTransform.Width);

    /// <summary>The text as it is drawn in the present rectangle, in the rectangle's own coordinates.</summary>
    public TextLayout Layout
    {
        get
        {
            _layout.Update(ShownText, Settings);
            return _layout;
        }
    }

    /// <summary>What the label is laid out with, for measuring other texts the same way.</summary>
    public virtual TextSettings Settings => new()
    {
        FontSize = FontSize,
        Style = FontStyle,
        Alignment = Alignment,
        RichText = RichText,
        LineSpacing = LineSpacing,
        Wrap = Wrap,
        Truncate = Truncate,
        MinFontSize = BestFit ? Math.Max(1, MinSize) : 0,
        Extents = RectTransform.Size,
        Pivot = RectTransform.Pivot,
    };

    /// <summary>Pixels of the screen for each canvas unit. It decides how finely glyphs are drawn, never where.</summary>
    public float PixelsPerUnit => Canvas?.PixelsPerUnit is { } pixels and > 0 ? pixels : 1;

    public override Texture? MainTexture => _texture;

    /// <summary>What is laid out. A subclass with markup of its own gives the text without it.</summary>
    protected virtual string ShownText => _text;

    public float HeightFor(float width) => TextMeasure.Height(ShownText, Settings, width);

    public virtual LayoutSize Measure(Axis axis) => new(0, axis == Axis.Horizontal ? PreferredWidth : PreferredHeight, -1);

    protected override void BuildMesh(GraphicMesh mesh)
    {
        _texture = Layout.GetQuads(s_quads, Color, PixelsPerUnit);
        if (_layout.LacksGlyphs)
            s_unfinished.Add(this);
        ModifyQuads(CollectionsMarshal.AsSpan(s_quads));
        mesh.Reserve(s_quads.Count);
        foreach (var quad in s_quads)
        {
            if (quad.HasInk)
                mesh.AddQuad(quad.Min, quad.Max, quad.Color, quad.UvMin, quad.UvMax);
        }
    }

    /// <summary>Lets a subclass read or change the quads, one for each visible unit of <see cref="ShownText"/>.</summary>
    protected virtual void ModifyQuads(Span<TextQuad> quads)
    {
    }

    private static void RedrawUnfinished()
    {
        if (s_unfinished.Count == 0)
            return;

        Redraw(s_unfinished);
        s_unfinished.Clear();
    }

    /// <summary>The short ones come first: buttons and numbers must not wait for a long letter.</summary>
    private static void Redraw(IEnumerable<Text> labels)
    {
        foreach (var label in labels.OrderBy(static label => label.ShownText.Length))
            label.SetMeshDirty();
    }

    private void SetTextValue<T>(ref T field, T value)
    {
        if (!Change(ref field, value))
            return;
        SetMeshDirty();
        SetLayoutDirty();
    }
}
