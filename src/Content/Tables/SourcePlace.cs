namespace Content;

/// <summary>A line of a source file.</summary>
public readonly record struct SourcePlace(string File, int Line)
{
    public ContentException Error(string problem) => new(File, Line, problem);

    public override string ToString() => $"{File}({Line})";
}
