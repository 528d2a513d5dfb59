namespace Tables;

/// <summary>
/// Rows of the same table that must be reached before this one, each "id*level", or only the id where there are no levels. Rows that wait
/// for each other could never be reached.
/// </summary>
/// <param name="id">The column with the id of a row.</param>
/// <param name="level">That with its level, if it has one. A level waits for the one before, too.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AwaitsAttribute(string id, string level = "") : Attribute
{
    public string Id => id;

    public string Level => level;
}
