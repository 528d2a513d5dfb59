namespace Client;

/// <summary>One event of a fight, to be shown over an object. What the two values mean depends on its type.</summary>
public sealed record BattleUIData(long id, BattleUIType type, long parm1, long parm2);
