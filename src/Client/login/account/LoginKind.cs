namespace Client;

/// <summary>Where the player met a ban: the body of "AccountBan".</summary>
public enum LoginKind
{
    InGame = 0,
    Login = 1,
    Switch = 2,
}
