using Engine.UI;

namespace Engine;

/// <summary>The colour and size of a debug label.</summary>
public readonly record struct DebugTextStyle(Color Color, float FontSize)
{
    public static readonly DebugTextStyle Default = new(Color.White, 18);
}

/// <summary>
/// The controls of a <see cref="DebugPanel"/>. They stack downwards from the top left of the screen, as wide as the screen or the
/// vertical group they are in. Lengths are logical pixels.
/// </summary>
public sealed class DebugGui
{
    private const float Gap = 4;
    private const float RowHeight = 32;

    private readonly List<DebugWidget> _widgets = [];
    private readonly Stack<float> _groupWidths = [];
    private int _used;
    private float _top;
    private bool _hadInput;

    internal DebugGui(SceneObject canvas)
    {
        Root = new SceneObject("Panel", canvas) { Layer = canvas.Layer };
        Root.Add<RectTransform>().Stretch();
    }

    internal SceneObject Root { get; }

    private float Width => (_groupWidths.TryPeek(out var width) ? width : Screen.Width) - 2 * Gap;

    public void BeginVertical(float width) => _groupWidths.Push(width);

    public void EndVertical() => _groupWidths.Pop();

    public void Label(string text, DebugTextStyle? style = null)
    {
        var widget = Next();
        widget.ShowLabel(text, style ?? DebugTextStyle.Default);
        widget.Place(Row(widget.Label.HeightFor(Width)));
    }

    /// <summary>A label at a place of its own, measured from the top left of the screen.</summary>
    public void Label(Rect place, string text, DebugTextStyle? style = null)
    {
        var widget = Next();
        widget.ShowLabel(text, style ?? DebugTextStyle.Default);
        widget.Place(place);
    }

    /// <summary>True in one pass for each click.</summary>
    public bool Button(string text, float height = RowHeight) => Plate(Row(height), text, isLit: false);

    /// <summary>Gives the value, flipped by a click.</summary>
    public bool Toggle(bool value, string text, float height = RowHeight) => value != Plate(Row(height), text, value);

    /// <summary>A row of buttons of which one is selected; gives the selection.</summary>
    public int Toolbar(int selected, IReadOnlyList<string> texts, float height = RowHeight)
    {
        var row = Row(height);
        var step = (row.Width + Gap) / Math.Max(1, texts.Count);
        var picked = selected;
        for (var i = 0; i < texts.Count; i++)
        {
            if (Plate(row with { X = row.X + i * step, Width = step - Gap }, texts[i], i == selected))
                picked = i;
        }

        return picked;
    }

    /// <summary>Gives the value, or the one to which the player has dragged.</summary>
    public float Slider(float value, float min, float max)
    {
        var widget = Next();
        widget.Place(Row(RowHeight));
        if (widget.TakeShare() is { } share)
        {
            _hadInput = true;
            value = float.Lerp(min, max, share);
        }

        widget.ShowPlate("", max == min ? 0 : Math.Clamp((value - min) / (max - min), 0, 1));
        return value;
    }

    internal void BeginPass()
    {
        (_used, _top, _hadInput) = (0, Gap, false);
        _groupWidths.Clear();
    }

    /// <summary>Hides what the pass has not asked for, and tells whether it delivered input.</summary>
    internal bool EndPass()
    {
        for (var i = 0; i < _widgets.Count && Root.Exists(); i++)
        {
            _widgets[i].Object.SetActive(i < _used);
            _widgets[i].DropInput();
        }

        return _hadInput;
    }

    private bool Plate(Rect place, string text, bool isLit)
    {
        var widget = Next();
        widget.ShowPlate(text, isLit ? 1 : 0);
        widget.Place(place);
        _hadInput |= widget.WasClicked;
        return widget.WasClicked;
    }

    private Rect Row(float height)
    {
        var row = new Rect(Gap, _top, Width, height);
        _top += height + Gap;
        return row;
    }

    private DebugWidget Next()
    {
        if (_used == _widgets.Count)
            _widgets.Add(DebugWidget.Create(Root));
        return _widgets[_used++];
    }
}
