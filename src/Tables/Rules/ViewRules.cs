namespace Tables;

/// <summary>How much of the map a player is told of.</summary>
public static class ViewRules
{
    /// <summary>
    /// In server units, from the middle of the view towards each side. A client asks again after 30 client units of drift, so this lies well
    /// beyond its screen.
    /// </summary>
    public const long Reach = 140_000;
}
