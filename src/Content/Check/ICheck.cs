namespace Content;

/// <summary>A name, and a place that asks for it.</summary>
public sealed record Mention(string Name, SourcePlace Place);

/// <summary>Finds the things of one kind that are named and that nobody provides. The content check runs every implementation.</summary>
public interface ICheck
{
    /// <summary>One lower-case word, used in the report.</summary>
    string Kind { get; }

    IEnumerable<Mention> FindMissing(Sources sources);
}
