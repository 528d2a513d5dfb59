namespace Client;

/// <summary>Opens the window of a building's upgrade on one of its pages.</summary>
public sealed record UpGradeData(long buildingIndex, int page = 0);
