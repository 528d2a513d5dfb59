namespace Client;

/// <summary>How many resource points of one type of building lie in the alliance's territory.</summary>
public sealed record AllianceResPointInfo(int configId, int count);
