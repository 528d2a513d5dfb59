namespace Client;

/// <summary>How a window wants its reward cells to look.</summary>
public static class RewardSource
{
    /// <summary>No amount; currencies and soldiers without a frame.</summary>
    public const int Bare = 1;

    /// <summary>No amount.</summary>
    public const int Framed = 2;

    public const int Counted = 3;

    /// <summary>With currencies in the language's short form, such as "12.5K".</summary>
    public const int CountedShort = 4;
}
