namespace Tables;

/// <summary>What a training, a healing or a research takes.</summary>
/// <param name="PricedSeconds">The time that gems pay for when it is bought; it can differ from the wait by its rounding.</param>
public readonly record struct Order(Cost Cost, long Seconds, float PricedSeconds);
