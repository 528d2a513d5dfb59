namespace Content;

/// <summary>Lists what code, tables and templates name and nobody provides. It looks for sprites in the built content.</summary>
public sealed class ContentCheck(Workspace workspace, TextWriter report)
{
    private const int ShownPlannedNames = 6;

    /// <summary>True if all that is missing is planned. Planned names are listed in full only on request.</summary>
    public bool Run(bool listPlanned = false)
    {
        var sources = new Sources(workspace);
        var plan = new PlannedContent(workspace);
        var (missing, planned) = (0, 0);
        foreach (var check in ContentBuild.All<ICheck>())
        {
            var mentions = check.FindMissing(sources).ToLookup(mention => plan.Covers(check.Kind, mention));
            var now = mentions[false].DistinctBy(mention => mention.Name).ToList();
            var later = mentions[true].Select(mention => mention.Name).Except(now.Select(mention => mention.Name)).Order().ToList();
            foreach (var mention in now)
                report.WriteLine($"{Relative(mention.Place)}: missing {check.Kind} {mention.Name}");
            ReportPlanned(check.Kind, later, listPlanned ? later.Count : ShownPlannedNames);
            missing += now.Count;
            planned += later.Count;
        }

        report.WriteLine($"content check: {missing} missing, {planned} planned in {PlannedContent.ListFile}");
        return missing == 0;
    }

    private SourcePlace Relative(SourcePlace place) => place with { File = Path.GetRelativePath(workspace.Root, place.File) };

    private void ReportPlanned(string kind, List<string> names, int shown)
    {
        if (names.Count > 0)
            report.WriteLine($"planned {kind} ({names.Count}): {string.Join(' ', names.Take(shown))}{(names.Count > shown ? " …" : "")}");
    }
}
