/*
 * Turns the raw ChatInfo of a share message into a decoded share with its display text. GetMsg and
 * GetData call CheckInit, which picks the position or the mail reader by content type. Either
 * reader ends in SetShare or, when the content cannot be used, in SetPlainShare, and both of these
 * replace the ChatInfo held in m_data.
 */
using Protocol;
using Protomsg;

namespace Client;

// A share is decoded when it is first read. One that makes no sense is a plain share, on which a tap does nothing.
public sealed partial class ChatMsg
{
    private const int PlainShareText = 750901;

    public void CheckInit()
    {
        // Decoding overwrites m_data with the share or with 0, so a second call stops here and
        // neither decodes nor logs again.
        if (msgType != EnumMsgType.Share || m_data is not ChatInfo info)
            return;

        if (info.Type == ChatContentType.KChatSharePosition)
            SetSharePositionMsg(info.TextContent);
        else
            SetMailShare(info);
    }

    public void SetSharePositionMsg(string shareText)
    {
        if (ShareText.Read(shareText) is not { Type: EnumChatShareType.Position, PosData: { } place } share || !IsOnMap(place))
        {
            SetPlainShare("Share data error");
            return;
        }

        SetShare(share);
    }

    public void SetMailShare(ChatInfo info)
    {
        if (info.AnyContent.Read<MailInfo>() is { } mail
            && ChatShares.Of(MailBody.Read(mail)) is { } share)
        {
            SetShare(share);
        }
        else
        {
            SetPlainShare("Share data error");
        }
    }

    /// <summary>
    /// Both edges count as on the map: a cell is refused only below 0 or beyond the map's size
    /// divided by kingdomClientDistance.
    /// </summary>
    private static bool IsOnMap(ChatSharePositionData place) =>
        place.GridX >= 0 && place.GridX <= Data.Config.kingdomMapLength / Data.Config.kingdomClientDistance
        && place.GridY >= 0 && place.GridY <= Data.Config.kingdomMapWidth / Data.Config.kingdomClientDistance;

    private void SetShare(ChatShareData share)
    {
        var (subject, coordinates) = share.Words();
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
