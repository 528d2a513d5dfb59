namespace Client;

/// <summary>A box for one value.</summary>
public class Const<T>(T? value = default)
{
    public T? Value { get; set; } = value;
}
