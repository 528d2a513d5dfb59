namespace Client;

/// <summary>Where the player is playing.</summary>
public enum GameModeType
{
    World,
    Expedition,
}

/// <summary>Holds the game mode and announces its changes.</summary>
public sealed class GameModeManager : TSingleton<GameModeManager>
{
    public GameModeType CurGameMode { get; private set; } = GameModeType.World;

    public void ChangeMode(GameModeType mode)
    {
        CurGameMode = mode;
        Notify(CmdConstant.GameModeChanged);
    }
}
