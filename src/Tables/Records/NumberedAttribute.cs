namespace Tables;

/// <summary>Marks a record class whose rows are asked for one by one: a gap in their numbers would end them.</summary>
/// <param name="each">The number before the first.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NumberedAttribute(int each = 0) : Attribute
{
    public int Each => each;

    /// <summary>The column of which each value has numbers of its own, after so many times the value.</summary>
    public string By { get; init; } = "";
}
