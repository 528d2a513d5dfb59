using Protomsg;

namespace Client;

/// <summary>One switch of the reminders' settings.</summary>
public sealed class PushItemInfo(PushMessageGroupDefine define)
{
    public PushMessageGroupDefine Define => define;

    public bool IsOpen { get; set; } = define.pushDefault == 1;

    internal long Bit => 1L << (define.ID - 1);
}

/// <summary>Which reminders the player wants.</summary>
internal sealed class PushSettings
{
    private List<PushItemInfo>? m_items;
    private long? m_confirmed;
    private int m_unanswered;

    public List<PushItemInfo> Items => m_items ??= [.. Data.All<PushMessageGroupDefine>().Select(row => new PushItemInfo(row))];

    private long Mask => Items.Where(item => item.IsOpen).Sum(item => item.Bit);

    public void Confirm(long mask)
    {
        (m_confirmed, m_unanswered) = (mask, 0);
        Items.ForEach(item => item.IsOpen = (mask & item.Bit) != 0);
        Notify(CmdConstant.NoticeSettingChange);
    }

    /// <summary>Flips a switch at once, and asks the server to keep it.</summary>
    public void Flip(int id)
    {
        if (Items.Find(item => item.Define.ID == id) is not { } flipped)
            return;

        m_confirmed ??= Mask;
        flipped.IsOpen = !flipped.IsOpen;
        m_unanswered++;
        Send(new MsgCL2GSPushMessageNoticeSetRequest { SwitchGroup = (ulong)Mask });
    }

    /// <summary>The last answer decides, so that what has been flipped since a request does not spring back for a moment.</summary>
    public void OnReply(MsgGS2CLPushMessageNoticeSetReply reply)
    {
        if (reply.ErrorCode == 0)
            m_confirmed = (long)reply.Switch;
        if (--m_unanswered <= 0)
            Confirm(m_confirmed ?? Mask);
    }
}
