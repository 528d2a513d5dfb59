using Protomsg;

namespace Client;

public enum EnumChatShareType
{
    Position,
    Mail,
}

/// <summary>The rows of the share table.</summary>
public enum EnumChatShareDetailType
{
    None = 0,
    City = 10,
    ResPoint = 11,
    WorldBuilding = 12,
    AllianceBuilding = 13,
    Monster = 14,
    EmptyPos = 15,
    BattleSuccess = 30,
    BattleFail = 31,
    BattleReport = 32,
    ScoutReport = 40,

    /// <summary>A bookmark, or a marker of the alliance.</summary>
    LabShare = 99,
}

/// <summary>A place or a report that a player shows to others. Its texts are as that player sent them: escape them for a label.</summary>
public sealed class ChatShareData
{
    public EnumChatShareType Type;
    public EnumChatShareDetailType SubType = EnumChatShareDetailType.City;
    public ChatSharePositionData? PosData;
    public ChatShareMailData? MailData;

    /// <summary>The sharer's comment.</summary>
    public string? Content;

    public ChatContentType GetContentType() =>
        Type == EnumChatShareType.Mail ? ChatContentType.KChatShareMail : ChatContentType.KChatSharePosition;
}

/// <summary>A map position, and what stands there. Other clients read these fields by their names.</summary>
public sealed class ChatSharePositionData
{
    public int GridX;
    public int GridY;
    public string? GuildName;
    public string? Name;

    /// <summary>The id of its name, if it has none of a player's making.</summary>
    public int NameLanguageKey;
}

public sealed class ChatShareMailData(MailDefine mailDefine, EmailInfo mailInfo)
{
    public MailDefine MailDefine = mailDefine;
    public EmailInfo MailInfo = mailInfo;
}
