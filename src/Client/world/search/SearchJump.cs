namespace Client;

/// <summary>Opens the search window at a kind and a level.</summary>
public sealed record SearchJump(SearchType searchType, int level);
