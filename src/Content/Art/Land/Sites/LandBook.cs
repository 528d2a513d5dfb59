namespace Content;

/// <summary>Reads recipes of the land together with those of the houses, whose parts and surfaces they use.</summary>
internal static class LandBook
{
    /// <param name="more">Further recipes.</param>
    public static HouseBook Read(Workspace workspace, string source, IEnumerable<RecipeLine>? more = null) => new(
        HouseBook.Shared.Append(source)
            .SelectMany(path => RecipeLine.Read(workspace, path))
            .Concat(more ?? []));
}
