namespace Engine.UI;

/// <summary>A number between two limits, shown by a fill, a handle or both. Without input it is a progress bar.</summary>
public class Slider : TrackControl
{
    private double _value;

    public Signal<double> ValueChanged { get; } = new();

    /// <summary>Stretched over its parent up to the value; an image of the filled kind gets its fill amount set instead.</summary>
    public RectTransform? Fill { get; set => SetTrackValue(ref field, value); }

    /// <summary>A new limit clamps the value without raising the event.</summary>
    public double MinValue { get; set => SetLimit(ref field, value); }

    public double MaxValue { get; set => SetLimit(ref field, value); } = 1;
    public bool WholeNumbers { get; set => SetLimit(ref field, value); }

    public double Value
    {
        get => _value;
        set
        {
            if (Store(value))
                ValueChanged.Invoke(_value);
        }
    }

    /// <summary>The value as 0 to 1 between the limits; 0 when they are equal.</summary>
    public double NormalizedValue
    {
        get => MaxValue > MinValue ? (_value - MinValue) / (MaxValue - MinValue) : 0;
        set => Value = double.Lerp(MinValue, MaxValue, value);
    }

    /// <summary>The world position of the middle of the fill's moving edge.</summary>
    public Vector3 FillEndPosition
    {
        get
        {
            var area = (FilledImage != null ? Fill : Fill?.ParentRect) ?? RectTransform;
            var place = new Vector2(0.5f);
            var reversed = Direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;
            place[(int)Axis] = reversed ? 1 - HandlePlace : HandlePlace;
            return area.LocalToWorld((place - area.Pivot) * area.Size);
        }
    }

    protected override RectTransform? Track => base.Track ?? Fill?.ParentRect;

    protected override float HandlePlace => (float)NormalizedValue;

    private Image? FilledImage => Fill?.Object.Get<Image>() is { Type: ImageType.Filled } image ? image : null;

    public void SetValueWithoutNotify(double value) => Store(value);

    protected override void MoveHandleTo(float place) => NormalizedValue = Math.Clamp(place, 0, 1);

    protected override void ShowValue()
    {
        Span(Handle, HandlePlace, HandlePlace);
        if (FilledImage is { } image)
            image.FillAmount = HandlePlace;
        else
            Span(Fill, 0, HandlePlace);
    }

    private bool Store(double value)
    {
        if (double.IsNaN(value))
            value = MinValue;
        var clamped = Math.Max(MinValue, Math.Min(MaxValue, WholeNumbers ? Math.Round(value) : value));
        var changed = Change(ref _value, clamped);
        ShowValue();
        return changed;
    }

    private void SetLimit<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            Store(_value);
    }
}
