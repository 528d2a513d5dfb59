namespace Engine;

/// <summary>A fault in a template, style or data file, with the place where it is written.</summary>
public sealed class TemplateException(string file, int line, string problem) : Exception($"{file}({line}): {problem}")
{
    public string File => file;

    public int Line => line;

    public string Problem => problem;
}
