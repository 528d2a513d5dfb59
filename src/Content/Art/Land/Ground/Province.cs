namespace Content;

/// <summary>A kind of country: the line with its colours, and the lines that paint its ground.</summary>
public sealed record Province(RecipeLine Head, List<RecipeLine> Marks)
{
    public const string Source = "assets/art/land/provinces.txt";

    public string Name => Head.Name;

    public static List<Province> Read(Workspace workspace)
    {
        var provinces = new List<Province>();
        foreach (var line in RecipeLine.Read(workspace, Source))
        {
            if (!line.IsIndented)
                provinces.Add(new(line, []));
            else
                (provinces.LastOrDefault() ?? throw line.Error("a mark stands before any province")).Marks.Add(line);
        }

        return provinces;
    }
}
