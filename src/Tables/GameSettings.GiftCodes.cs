namespace Tables;

public sealed partial class GameSettings
{
    /// <summary>
    /// What the client and the gift-code service sign with. Without one, the game and its local server agree on one a run.
    /// </summary>
    public string GiftCodeKey { get; set; } = "";
}
