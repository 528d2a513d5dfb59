namespace Engine;

/// <summary>The limits between which a random number is drawn; written <c>0.5..2</c>, or as one number.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    public static FloatRange Parse(string text) => text.Split("..") switch
    {
        [var value] => KeyText.Number(value),
        [var min, var max] => new FloatRange(KeyText.Number(min), KeyText.Number(max)),
        _ => throw new FormatException($"'{text}' is not a range."),
    };

    public float Draw() => float.Lerp(Min, Max, Dice.Value);
}
