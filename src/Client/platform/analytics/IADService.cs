namespace Client;

/// <summary>Where an event goes that has no mapping of its own. The value is compared as a whole, not bit by bit.</summary>
public enum Channel
{
    None = 0,
    Facebook = 1,
    Appsflyer = 2,
    Firebase = 4,
    All = 0xFFFFFF,
}

/// <summary>Analytics and attribution. Events are dropped until an account is known.</summary>
public interface IADService : IModule
{
    void SendEvent(string key, string value, Channel channel = Channel.All);

    /// <summary>Tags the attribution user; an empty id stands for the stored edition.</summary>
    void SetupGameID(string? gameId);

    /// <summary>After each login. Sends the events that are due: sign-up, launch of the day, retention, system version.</summary>
    void OnFetchTessivID(string accountId);

    void SetCharacterID(string characterId);
}
