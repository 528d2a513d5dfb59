using Engine.UI;

namespace Engine;

/// <summary>
/// What stands behind one call of <see cref="DebugGui"/>: a plate, a bar and a label that are reused from pass to pass. Being an
/// ordinary UI element, it keeps its clicks from the windows beneath.
/// </summary>
internal sealed class DebugWidget(Image plate, Image bar, Text label) : Component, IPressTarget, IClickTarget, IDragTarget
{
    private static readonly Color s_plateColor = new(0.1f, 0.11f, 0.13f, 0.85f);
    private static readonly Color s_barColor = new(0.2f, 0.42f, 0.7f);

    private float? _share;

    public Text Label => label;

    public bool WasClicked { get; private set; }

    public static DebugWidget Create(SceneObject parent)
    {
        var plate = Part<Image>("Widget", parent);
        var bar = Part<Image>("Bar", plate.Object);
        var label = Part<Text>("Label", plate.Object);
        (plate.Color, plate.RaycastTarget, bar.Color) = (s_plateColor, true, s_barColor);
        plate.RectTransform.Pivot = Vector2.UnitY;
        label.RichText = false;
        label.RectTransform.Stretch();
        return plate.Object.Add(new DebugWidget(plate, bar, label));
    }

    public void Place(Rect place) => plate.RectTransform.Set(Vector2.UnitY, Vector2.UnitY, new Vector2(place.X, -place.Y), place.Size);

    public void ShowLabel(string text, DebugTextStyle style) => Show(text, style, hasPlate: false);

    /// <summary>Shows a plate that is lit from the left up to a share of its width.</summary>
    public void ShowPlate(string text, float litShare)
    {
        Show(text, DebugTextStyle.Default, hasPlate: true);
        bar.RectTransform.Set(Vector2.Zero, new Vector2(litShare, 1), Vector2.Zero, Vector2.Zero);
    }

    /// <summary>Where along its width it was pressed or dragged since the last pass.</summary>
    public float? TakeShare()
    {
        var share = _share;
        _share = null;
        return share;
    }

    public void DropInput() => (WasClicked, _share) = (false, null);

    public void OnPointerClick(PointerEvent e) => WasClicked = true;

    public void OnPointerDown(PointerEvent e) => OnDrag(e);

    public void OnDrag(PointerEvent e)
    {
        var point = Vector2.Zero;
        if (plate.RectTransform.ScreenToLocal(e.Position, e.Camera, ref point))
            _share = Math.Clamp(point.X / plate.RectTransform.Width, 0, 1);
    }

    private static T Part<T>(string name, SceneObject parent) where T : Graphic, new() =>
        new SceneObject(name, parent) { Layer = parent.Layer }.Add(new T { RaycastTarget = false });

    private void Show(string text, DebugTextStyle style, bool hasPlate)
    {
        plate.Enabled = bar.Enabled = label.BestFit = hasPlate;
        label.Alignment = hasPlate ? Alignment.MiddleCenter : Alignment.UpperLeft;
        (label.text, label.Color, label.FontSize) = (text, style.Color, style.FontSize);
    }
}
