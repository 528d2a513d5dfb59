/*
 * Holds a value that compares each write with the stored one through IsChanged, and only on a
 * change moves the old value to BefValue and calls Event.
 */
namespace Client;

public delegate void ReValueEvent<in T>(T value, T before);

/// <summary>A value that remembers the one before its last change, and tells a subscriber of real changes only.</summary>
public abstract class ReValue<T>
{
    private T m_value = default!;

    public T Value
    {
        get => m_value;
        set
        {
            if (!IsChanged(value))
                return;

            (BefValue, m_value) = (m_value, value);
            // Both values are stored by now, so a handler that reads Value gets the new one.
            Event?.Invoke(value, BefValue);
        }
    }

    public T BefValue { get; set; } = default!;

    public ReValueEvent<T>? Event { get; set; }

    public abstract bool IsChanged(T value);
}

public sealed class IntValue : ReValue<int>
{
    public override bool IsChanged(int value) => value != Value;
}

public sealed class StrValue : ReValue<string?>
{
    public override bool IsChanged(string? value) => value != Value;
}

public sealed class V3Value : ReValue<Vector3>
{
    private const float LeastSquaredStep = 1e-10f;

    /// <summary>
    /// The limit is a squared distance, so steps shorter than 0.00001 are dropped; as Value then
    /// stays put, slow drift adds up until it counts.
    /// </summary>
    public override bool IsChanged(Vector3 value) => Vector3.DistanceSquared(Value, value) >= LeastSquaredStep;
}
