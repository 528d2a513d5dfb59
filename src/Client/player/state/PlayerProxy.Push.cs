/*
 * Holds the reminder switches, which travel to and from the server as one bit mask. A flip shows
 * at once and is sent; the reply then sets all switches through SetOpenPushInfo, from the server's
 * mask or, if refused, from the last confirmed one.
 */
using Protomsg;

namespace Client;

/// <summary>One switch of the reminders' settings.</summary>
public sealed class PushItemInfo(PushMessageGroupDefine define)
{
    public PushMessageGroupDefine Define => define;

    public bool IsOpen { get; set; } = define.pushDefault == 1;

    /// <summary>
    /// ID 1 gives 1 and ID 4 gives 8. IDs must lie between 1 and 64 to have a bit of their own, as
    /// the shift wraps beyond that.
    /// </summary>
    internal long Bit => 1L << (define.ID - 1);
}

// Which reminders the player wants.
public sealed partial class PlayerProxy
{
    private List<PushItemInfo>? m_pushSettings;
    private long? m_confirmedPushMask;

    private long PushMask => GetOpenPushInfos().Where(item => item.IsOpen).Sum(item => item.Bit);

    public List<PushItemInfo> GetOpenPushInfos() =>
        m_pushSettings ??= [.. Data.All<PushMessageGroupDefine>().Select(row => new PushItemInfo(row))];

    public void SetOpenPushInfo(long pushSetting)
    {
        m_confirmedPushMask = pushSetting;
        GetOpenPushInfos().ForEach(item => item.IsOpen = (pushSetting & item.Bit) != 0);
        Notify(CmdConstant.NoticeSettingChange);
    }

    /// <summary>Flips a switch at once, and asks the server to keep it.</summary>
    public void SendPushSetting(int id)
    {
        if (GetOpenPushInfos().Find(item => item.Define.ID == id) is not { } flipped)
            return;

        // Taken before the flip, and only if no mask is held yet, so a second flip before the
        // reply keeps the older state to return to.
        m_confirmedPushMask ??= PushMask;
        flipped.IsOpen = !flipped.IsOpen;
        Send(new MsgCL2GSPushMessageNoticeSetRequest { SwitchGroup = (ulong)PushMask });
    }

    /// <summary>A refusal flips the switch back.</summary>
    public void OnPushSettingReply(MsgGS2CLPushMessageNoticeSetReply reply) =>
        SetOpenPushInfo(Refused(reply.ErrorCode) ? m_confirmedPushMask ?? PushMask : (long)reply.Switch);
}
