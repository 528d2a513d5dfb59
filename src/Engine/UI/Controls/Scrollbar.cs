namespace Engine.UI;

/// <summary>A position from 0 to 1, shown by a handle whose length tells how much is in view.</summary>
public class Scrollbar : TrackControl
{
    private float _value;

    public Signal<float> ValueChanged { get; } = new();

    /// <summary>The handle's share of the track.</summary>
    public float Size { get; set => SetTrackValue(ref field, Math.Clamp(value, 0, 1)); } = 0.2f;

    public float Value
    {
        get => _value;
        set
        {
            var old = _value;
            SetValueWithoutNotify(value);
            if (_value != old)
                ValueChanged.Invoke(_value);
        }
    }

    protected override float HandlePlace => _value * (1 - Size) + Size / 2;

    public void SetValueWithoutNotify(float value) => SetTrackValue(ref _value, Math.Clamp(value, 0, 1));

    protected override void MoveHandleTo(float place)
    {
        if (Size < 1)
            Value = (place - Size / 2) / (1 - Size);
    }

    protected override void ShowValue() => Span(Handle, HandlePlace - Size / 2, HandlePlace + Size / 2);
}
