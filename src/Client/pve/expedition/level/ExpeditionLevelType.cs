namespace Client;

/// <summary>The kinds of level. Only the first two have monsters.</summary>
public enum ExpeditionLevelType
{
    Normal = 1,
    Boss,
    Rally,
    Garrison,
}
