namespace Client;

/// <summary>The row of a list at which the guide's hand shall point.</summary>
public sealed record SelfGuideListType(ListView list, int index);
