namespace Client;

/// <summary>What an edit of the alliance's settings changes.</summary>
public enum GuildChangeType
{
    /// <summary>Bulletin, way of joining or language.</summary>
    Other,
    GuildName,
    GuildShortName,
    GuildFlag,
}
