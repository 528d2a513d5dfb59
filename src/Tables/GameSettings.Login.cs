namespace Tables;

public sealed partial class GameSettings
{
    /// <summary>The host to log in at when the platform has no configuration. It gets the account's key, so a release names none.</summary>
    public string DevelopmentLoginHost { get; set; } = "";
}
