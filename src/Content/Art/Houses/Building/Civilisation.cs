namespace Content;

/// <summary>The shapes that a people gives its roofs, towers and windows.</summary>
public enum BuildingManner
{
    Gabled, Domed, Tiered,
}

/// <summary>A people whose houses are drawn; <paramref name="Id"/> is its number in the tables.</summary>
public sealed record Civilisation(string Key, int Id, BuildingManner Manner);
