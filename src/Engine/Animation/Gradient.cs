namespace Engine;

/// <summary>A colour that depends on a number through keys; beyond the ends it is the end colour.</summary>
public sealed class Gradient
{
    private readonly VectorKeys _keys;

    private Gradient(VectorKeys keys) => _keys = keys;

    /// <summary>Reads <c>0: #ffd060, 1: #ff300000</c>.</summary>
    public static Gradient Parse(string text) => new(new VectorKeys(KeyText.ParseAll(text)));

    public Color Evaluate(float time) => Color.FromVector(_keys.Evaluate(time));
}
