namespace Client;

/// <summary>Opens another alliance's message board at one message.</summary>
public sealed class GuildMessageData
{
    public SprotoType.GuildInfo? GuildInfo;
    public long MessageIndex;
}
