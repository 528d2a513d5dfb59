namespace Client;

/// <summary>An unfinished line.</summary>
/// <param name="Text">As the field has it.</param>
/// <param name="Mentions">The players who are mentioned in it, by name.</param>
public sealed record ChatDraft(string Text, IReadOnlyList<KeyValuePair<string, long>> Mentions)
{
    public static readonly ChatDraft Empty = new("", []);
}
