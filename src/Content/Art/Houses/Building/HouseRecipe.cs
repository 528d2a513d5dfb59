namespace Content;

/// <summary>A building, prop or town: a line that names it, and the indented lines of its parts.</summary>
public sealed record HouseRecipe(RecipeLine Head, List<RecipeLine> Parts)
{
    public string Name => Head.Name;
}
