namespace Content;

/// <summary>Lists what code, tables and templates name and nobody provides. It looks for sprites in the built content.</summary>
public sealed class ContentCheck(Workspace workspace, TextWriter report)
{
    /// <summary>True if nothing is missing.</summary>
    public bool Run()
    {
        var sources = new Sources(workspace);
        var count = 0;
        foreach (var check in ContentBuild.All<ICheck>())
        {
            foreach (var mention in check.FindMissing(sources).DistinctBy(mention => mention.Name))
            {
                report.WriteLine($"{Relative(mention.Place)}: missing {check.Kind} {mention.Name}");
                count++;
            }
        }

        report.WriteLine($"content check: {count} missing");
        return count == 0;
    }

    private SourcePlace Relative(SourcePlace place) => place with { File = Path.GetRelativePath(workspace.Root, place.File) };
}
