namespace Client;

/// <summary>How the game logic is run. This client has it compiled in.</summary>
public enum HotfixMode
{
    Reflect,
    ILRT,
    NativeCode,
}
