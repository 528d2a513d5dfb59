namespace Server;

/// <summary>How far a connection has come. Each stage allows the requests of those before it.</summary>
internal enum Stage
{
    Connected,
    LoggedIn,
    InGame,
}
