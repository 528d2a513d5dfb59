using Protomsg;

namespace Client;

public enum WriteMailType
{
    Guild,
    Decree,
    Person,
}

/// <summary>What the window for writing is opened with.</summary>
public sealed class WriteMailParam
{
    public WriteMailType writeType;
    public Enum_DecreeType decreeType;
    public WriteMailReceiverInfo? receiverInfo;

    /// <summary>Above 0 for a decree that is being changed; <see cref="index"/> is then its number among its kind.</summary>
    public long mailId;

    public int index;
    public string subTitle = "";
    public string content = "";
}

/// <summary>To whom a mail goes. The file of recent contacts holds these fields by their names.</summary>
public sealed class WriteMailReceiverInfo
{
    public long stableRid;
    public string? stableName;
    public string? GuildAbbName;
    public long headId;
    public long headFrameID;

    /// <summary>How the title of a mail names its receiver.</summary>
    internal string Line => MailTokens.NameArgument(GuildAbbName ?? "", stableName ?? "");

    /// <param name="id">The player's.</param>
    /// <param name="name">As the player typed it.</param>
    /// <param name="tag">The alliance's.</param>
    /// <param name="head">"head|frame".</param>
    public static WriteMailReceiverInfo Of(ulong id, string name, string tag, string head)
    {
        var (headId, frameId) = TroopHelp.ParseHeadIdAndFrame(head);
        return new() { stableRid = (long)id, stableName = name, GuildAbbName = tag, headId = headId, headFrameID = frameId };
    }
}
