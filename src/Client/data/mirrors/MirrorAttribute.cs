namespace Client;

/// <summary>
/// Has the generator fill a class with the fields of a record, and with <c>updateEntity</c>, which copies those that a record carries.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class MirrorAttribute<TRecord> : Attribute where TRecord : Protocol.SprotoRecord
{
    /// <summary>Adds the form of <c>updateEntity</c> that copies the fields whose tags are listed, carried or not.</summary>
    public bool ByTags { get; init; }

    /// <summary>Lists, maps and records start empty, not null.</summary>
    public bool StartsFilled { get; init; }

    /// <summary>The fields that are not mirrored, with spaces between them.</summary>
    public string Except { get; init; } = "";
}
