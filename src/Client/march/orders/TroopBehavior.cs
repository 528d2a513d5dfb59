namespace Client;

/// <summary>The deed that would start war fever, which chooses the words of the warning.</summary>
public enum TroopBehavior
{
    None,
    SpyOn,
    Attack,
    Play,
}
