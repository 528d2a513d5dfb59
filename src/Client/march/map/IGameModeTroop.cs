namespace Client;

/// <summary>Where the player's own troops come from in one mode of the game.</summary>
public interface IGameModeTroop
{
    void Init();

    void Clear();
}
