/*
 * Turns the raw ChatInfo of a share into a ChatShareData and the text of its line. CheckInit
 * chooses the position or the mail path, and both end in SetShare, or in SetPlainShare if the data
 * or the table row is missing. Either one replaces m_data, so a later CheckInit finds no ChatInfo
 * there and returns at once.
 */
using Engine.Typography;
using Protocol;
using Protomsg;

namespace Client;

// A share is decoded when it is first read. One that makes no sense is a plain share, on which a tap does nothing.
public sealed partial class ChatMsg
{
    private const int PlainShareText = 750901;
    private const int CoordinatesText = 101502;
    private const int Kingdom = 1;

    public void CheckInit()
    {
        if (msgType != EnumMsgType.Share || m_data is not ChatInfo info)
            return;

        // A share of any other type is read as a mail; if it carries none, SetMailShare makes it a
        // plain share.
        if (info.Type == ChatContentType.KChatSharePosition)
            SetSharePositionMsg(info.TextContent);
        else
            SetMailShare(info);
    }

    public void SetSharePositionMsg(string shareText)
    {
        // One pattern covers text that does not decode, a share of another type and a share
        // without a place. The map check comes last, as it needs the place bound here.
        if (ChatProxy.StringToShareData(shareText) is not { Type: EnumChatShareType.Position, PosData: { } place } share || !IsOnMap(place))
        {
            SetPlainShare("Share data error");
            return;
        }

        // The name of a pass has a gap for its level, which a share does not carry.
        var name = string.IsNullOrEmpty(place.Name) && place.NameLanguageKey > 0
            ? Text(place.NameLanguageKey).Replace("{0}", "").Trim()
            : place.Name;
        var tag = string.IsNullOrEmpty(place.GuildName) ? "" : Text(BracketsText, place.GuildName);
        SetShare(share, RichText.Escape(tag + name), Text(CoordinatesText, Kingdom, place.GridX, place.GridY));
    }

    public void SetMailShare(ChatInfo info)
    {
        if (info.AnyContent.Read<MailInfo>() is { } mail
            && ChatProxy.GetChatShareDataByEmailInfo(EmailProxy.GetEmailInfoByMailInfo(mail)) is { MailData: { } report } share)
        {
            var arguments = report.MailInfo.emailContent!.subTitleContents;
            SetShare(share, EmailProxy.OnTextFormat(Text(report.MailDefine.l_subheadingID), arguments));
        }
        else
        {
            SetPlainShare("Share data error");
        }
    }

    /// <summary>
    /// Brings the map's size to grid units, with both ends allowed: a length of 7200 at a distance
    /// of 6 would let GridX run from 0 to 1200.
    /// </summary>
    private static bool IsOnMap(ChatSharePositionData place) =>
        place.GridX >= 0 && place.GridX <= Data.Config.kingdomMapLength / Data.Config.kingdomClientDistance
        && place.GridY >= 0 && place.GridY <= Data.Config.kingdomMapWidth / Data.Config.kingdomClientDistance;

    private void SetShare(ChatShareData share, string subject, string coordinates = "")
    {
        // The sub type is the key of the row whose chatShow words the line. It came from another
        // client, so it may have no row.
        if (Data.Find<ChatShareDefine>((int)share.SubType) is { } row)
            (msgType, m_data, m_msg) = (EnumMsgType.Share, share, Text(row.chatShow, subject, coordinates));
        else
            SetPlainShare($"ChatShareDefine error ID:{share.SubType}");
    }

    private void SetPlainShare(string error)
    {
        CoreUtils.logService.Error(error);
        (msgType, m_data, m_msg) = (EnumMsgType.Share, 0, Text(PlainShareText));
    }
}
