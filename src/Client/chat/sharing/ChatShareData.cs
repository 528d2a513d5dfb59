using Engine.Typography;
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

    /// <summary>What is shared and where that lies, ready for a label.</summary>
    public (string Subject, string Coordinates) Words()
    {
        const int CoordinatesText = 101502, BracketsText = 730138, Kingdom = 1;
        if (MailData is { } report)
            return (MailTokens.Fill(Text(report.MailDefine.l_subheadingID), report.MailInfo.emailContent!.subTitleContents), "");

        var place = PosData!;
        var name = string.IsNullOrEmpty(place.Name) && place.NameLanguageKey > 0
            ? Text(place.NameLanguageKey).Replace("{0}", LevelOfPass(place)).Trim()
            : place.Name;
        var tag = string.IsNullOrEmpty(place.GuildName) ? "" : Text(BracketsText, place.GuildName);
        return (RichText.Escape(tag + name), Text(CoordinatesText, Kingdom, place.GridX, place.GridY));
    }

    /// <summary>The name of a pass has a gap for its level, which a share does not carry: its place tells it.</summary>
    private static string LevelOfPass(ChatSharePositionData place) => Data.All<PassDefine>().FirstOrDefault(pass =>
        Data.Find<StaticObjectConfigDefine>(pass.id) is { } spot
        && PosHelper.ClientUnitToClientPos(new Vector2(spot.PosX, spot.PosY)) == (place.GridX, place.GridY)) is { } found
        ? $"{found.level}" : "";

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
