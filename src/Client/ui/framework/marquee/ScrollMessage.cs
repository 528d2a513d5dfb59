/*
 * Repeats one server announcement by handing clips to OutCall until its count or end time is
 * reached. InitScrollMessageData fills the arguments, and OutCall must be set and Enable called
 * before OutClip. Each clip carries PlayOverOneClip as its finish delegate, which either disposes
 * the message or starts the timer for the next OutClip. The pause therefore runs from the end of a
 * showing, and without that call back no further showing follows.
 */
using Engine.Typography;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>One announcement of the server. It is shown as often as its row says, or until its end time.</summary>
public sealed class ScrollMessage(ChatMarqueeDefine row) : IOutScrollMsgClip
{
    public readonly ChatMarqueeDefine ChatMarqueeDefine = row;
    public string Msg = Text(row.l_des);
    public int PlayTimes;
    public bool IsFinish;
    public List<string> contents = [];
    public MsgGS2CLMagicLampNotice? ScrollMsgInfo;

    /// <summary>It ends at <see cref="EndTime"/> instead of after a count.</summary>
    public bool IsSop;

    public long StartTime;
    public long EndTime;

    public bool IsOn { get; private set; }

    public Timer? OutMsgClipTimer { get; private set; }

    public Action<ScrollMsgClip>? OutCall { get; set; }

    /// <summary>
    /// For a kingdom announcement this also sets the schedule and the row's interval. A notice of
    /// another type, or with content that cannot be read, leaves contents empty.
    /// </summary>
    public void InitScrollMessageData(MsgGS2CLMagicLampNotice notice)
    {
        ScrollMsgInfo = notice;
        contents = GetScrollMsgContent(notice);
    }

    public void Enable()
    {
        IsOn = true;
        OutMsgClipTimer?.Cancel();
        OutMsgClipTimer = null;
    }

    public void OutClip()
    {
        if (!IsOn)
        {
            Log.Error($"跑马灯组未启动，无法输出跑马灯片元IsOn:{IsOn}");
            return;
        }

        OutCall?.Invoke(new ScrollMsgClip
        {
            msg = Msg,
            contents = contents,
            priority = ChatMarqueeDefine.priority,
            interval = ChatMarqueeDefine.interval,
            finishDelegete = PlayOverOneClip,
        });
    }

    public void PlayOverOneClip()
    {
        // A clip may end after Dispose; going on would start a timer for a message that is off.
        if (!IsOn)
            return;

        // With num = 3 the first two showings start the timer and the third finishes. A scheduled
        // message finishes only past EndTime, so a showing that ends exactly then is followed by
        // another.
        IsFinish = IsSop ? ServerTimeModule.Instance.GetServerTime() > EndTime : ++PlayTimes >= ChatMarqueeDefine.num;
        if (IsFinish)
            Dispose();
        else
            OutMsgClipTimer = Timer.Start(ChatMarqueeDefine.interval, OutClip);
    }

    /// <summary>
    /// The copy has its own argument list but shares the row, so a later change of interval reaches
    /// it too. It starts switched off, without timer or OutCall.
    /// </summary>
    public ScrollMessage Clone() =>
        new(ChatMarqueeDefine) { Msg = Msg, PlayTimes = PlayTimes, IsFinish = IsFinish, contents = [.. contents] };

    public void Dispose()
    {
        // Replaced, not cleared, because clips already handed out hold the same list.
        contents = [];
        OutCall = null;
        IsOn = false;
        OutMsgClipTimer?.Cancel();
    }

    /// <summary>
    /// ReadPlace in ScrollMessageProxy splits this at the comma, so both must change together. No
    /// position gives "0,0".
    /// </summary>
    private static string Place(vector2d? pos) => FormattableString.Invariant($"{pos?.X ?? 0},{pos?.Y ?? 0}");

    // Players choose their alliance's name, so it must not bring tags or links into the line.
    private List<string> GetScrollMsgContent(MsgGS2CLMagicLampNotice notice) => notice.Type switch
    {
        MagicLampType.KMagicLampTypeKingdom or MagicLampType.KMagicLampTypeAllKingdom
            when notice.Content.Read<MagicLampAnnouncementContent>() is { } announcement => TakeSchedule(announcement),
        MagicLampType.KMagicLampTypeTempleFirstWin when notice.Content.Read<MagicLampTempleFirstWinContent>() is { } win =>
            [RichText.Escape(win.GuildName), $"{win.TempleId}", Place(win.Pos)],
        MagicLampType.KMagicLampTypeGuildBuidingDestroyed when notice.Content.Read<MagicLampGuildBuildingOccupiedContent>() is { } loss =>
            [RichText.Escape(loss.GuildName), RichText.Escape(loss.BeAttackGuildName), Place(loss.Pos), $"{loss.GuildBuildingId}"],
        MagicLampType.KMagicLampTypeMileStone when notice.Content.Read<MagicLampCommonContent>() is { } common => [.. common.Contents],
        _ => [],
    };

    /// <summary>
    /// Besides returning the only argument, it switches the message to ending by time. An interval
    /// of 0 becomes 1, and one beyond int becomes int.MaxValue.
    /// </summary>
    private List<string> TakeSchedule(MagicLampAnnouncementContent announcement)
    {
        IsSop = true;
        StartTime = (long)announcement.StartTime;
        EndTime = (long)announcement.EndTime;

        // Written into the shared row on purpose: the newest interval holds for every announcement of the type.
        ChatMarqueeDefine.interval = Math.Max(1, int.CreateSaturating(announcement.Interval));
        return [announcement.Content];
    }
}
