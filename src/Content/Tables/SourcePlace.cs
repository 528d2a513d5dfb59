namespace Content;

/// <summary>A line of a source file.</summary>
public readonly record struct SourcePlace(string File, int Line)
{
    public ContentException Error(string problem) => new(File, Line, problem);

    /// <summary>Makes something of what the line says. Whatever fails in that becomes an error at this place.</summary>
    public T Try<T>(Func<T> make)
    {
        try
        {
            return make();
        }
        catch (InvalidDataException fault)
        {
            throw Error(fault.Message);
        }
        catch (Exception fault) when (fault is not (ContentException or IOException))
        {
            throw new ContentException(File, Line, $"this cannot be made: {fault.Message}", fault);
        }
    }

    public override string ToString() => $"{File}({Line})";
}
