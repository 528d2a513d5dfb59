namespace Client;

/// <summary>An enemy who enters the field at a step.</summary>
public readonly record struct TickCmd(long Tick, CreateTDObjectData Param);
