namespace Client;

/// <summary>One choice of the search window.</summary>
public sealed record SearchData(int id, string name, string iconPath, string des);
