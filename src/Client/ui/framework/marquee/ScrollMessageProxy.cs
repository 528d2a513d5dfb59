using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>
/// Turns the server's announcements into showings, and hands them to the marquee one at a time. A link's target is its kind and the index
/// of an argument, such as "jump_2"; one is dealt with at a time.
/// </summary>
public sealed class ScrollMessageProxy : GameProxy
{
    public const string ProxyNAME = "ScrollMessageProxy";

    private const float PauseAfterInterruption = 1;
    private const int JumpQuestionText = 750040;

    private readonly List<ScrollMessage> m_scrollMsgs = [];
    private readonly List<ScrollMsgClip> m_scrollMsgClips = [];
    private readonly Queue<MsgGS2CLMagicLampNotice> m_storageNotices = [];
    private Timer? m_resumeTimer;

    private readonly List<ScrollMsgClip> m_clickMsgs = [];
    private Alert? m_question;

    /// <summary>A showing is under way.</summary>
    public bool IsWork { get; private set; }

    /// <summary>False until the main city has first loaded; announcements wait until then.</summary>
    public bool IsCanShow { get; private set; }

    public bool IsBackStage { get; private set; }

    public override void OnRegister()
    {
        Log.Info(" ScrollMessageProxy register");
        ClientUtils.AddPauseCallback(OnGameSwitchFrontBackState);
    }

    public override void OnRemove()
    {
        IsCanShow = IsWork = false;
        m_resumeTimer?.Cancel();
        foreach (var message in m_scrollMsgs)
            message.Dispose();
        m_scrollMsgs.Clear();
        m_scrollMsgClips.Clear();
        m_storageNotices.Clear();
        DropQuestion();
        CloseWindow();
        ClientUtils.RemovePauseCallback(OnGameSwitchFrontBackState);
        Log.Info(" ScrollMessageProxy remove");
    }

    public void GameComeInMainMediator()
    {
        IsCanShow = true;
        while (m_storageNotices.TryDequeue(out var notice))
            OnScrollMsgNotice(notice);
    }

    public void OnScrollMsgNotice(MsgGS2CLMagicLampNotice any)
    {
        if (!IsCanShow)
        {
            m_storageNotices.Enqueue(any);
            return;
        }

        if (CoreUtils.dataService.QueryRecord<ChatMarqueeDefine>((int)any.Type) is not { } row)
        {
            Log.Error($"Id:{(int)any.Type}-> 跑马灯配置获取异常.");
            return;
        }

        var message = new ScrollMessage(row) { OutCall = AddScrollMsgClip };
        message.InitScrollMessageData(any);
        m_scrollMsgs.RemoveAll(older => older.IsFinish);
        m_scrollMsgs.Add(message);
        message.Enable();
        message.OutClip();
    }

    /// <summary>Queues a showing by priority, then by interval, then by arrival.</summary>
    public void AddScrollMsgClip(ScrollMsgClip? clip)
    {
        if (clip == null || m_scrollMsgClips.Contains(clip))
        {
            Log.Error($"{(clip == null ? "AddOneScrollMsg" : "当前跑马灯片元已经播放过")} is null -> {clip == null}");
            return;
        }

        var rank = (clip.priority, clip.interval);
        var before = m_scrollMsgClips.FindLastIndex(other => (other.priority, other.interval).CompareTo(rank) <= 0);
        m_scrollMsgClips.Insert(before + 1, clip);
        if (!IsWork && IsCanShow)
            ExcuetScrollMsg();
    }

    public int GetCount() => m_scrollMsgClips.Count;

    /// <summary>Plays the next showing, or closes the marquee if there is none.</summary>
    public void ExcuetScrollMsg()
    {
        IsWork = m_scrollMsgClips.Count > 0;
        if (!IsWork)
        {
            CloseWindow();
            return;
        }

        var clip = m_scrollMsgClips[0];
        m_scrollMsgClips.RemoveAt(0);
        if (UI.s_scrollMessage.IsOpen)
            Notify(CmdConstant.AddScrollMessage, clip);
        else
            CoreUtils.uiManager.ShowUI(UI.s_scrollMessage, null, clip);
    }

    /// <summary>Somebody else has closed the marquee in the middle of a showing. It counts as shown, and the queue goes on.</summary>
    internal void OnShowingInterrupted(ScrollMsgClip clip)
    {
        if (!IsCanShow)
            return;

        clip.finishDelegete?.Invoke();
        m_resumeTimer = Timer.Start(PauseAfterInterruption, ExcuetScrollMsg);
    }

    public void OnLinkTextClick(string? str, ScrollMsgClip? msg)
    {
        if (msg == null)
        {
            Log.Error($"OnLinkTextClick -> msgClip is null:{true}");
            return;
        }

        // The back key closes the question without a call, so it is the open question that holds further links back.
        if (m_question?.IsOpen == true)
            return;

        m_clickMsgs.Clear();
        m_clickMsgs.Add(msg);
        DealClickScrollMsg(str, msg);
    }

    public void DealClickScrollMsg(string? str, ScrollMsgClip? msg)
    {
        if (string.IsNullOrEmpty(str) || msg == null)
        {
            Log.Error($"DealClickScrollMsg -> str is null: {string.IsNullOrEmpty(str)},{msg == null}");
            return;
        }

        var parts = str.Split('_');
        if (!int.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out var index))
        {
            Log.Error($"DealClickScrollMsg -> str split value :{parts[0]},{parts.ElementAtOrDefault(1)}");
            return;
        }

        if (parts[0] != "jump" || ReadPlace(msg.contents.ElementAtOrDefault(index)) is not { } place)
            return;

        PopConfirmView(JumpQuestionText, () => AbandonClickedMsg(msg), () =>
        {
            GameHelper.CoordinateJumpMarkerPos(place.X, place.Y, isServerUnitToClientUnit: true);
            AbandonClickedMsg(msg);
        });
    }

    public void AbandonClickedMsg(ScrollMsgClip? msg)
    {
        if (msg == null)
            Log.Error($"AbandonClickedMsg -> msg is null:{true}");
        else if (!m_clickMsgs.Remove(msg))
            Log.Error($"AbandonClickedMsg -> msg is uninclude:{msg.msg}");
    }

    public void PopConfirmView(int detailId, Action? left, Action? right, string? title = null) =>
        m_question = Alert.CreateAlert(detailId, title).SetLeftButton(left).SetRightButton(right).Show();

    private static void CloseWindow()
    {
        if (CoreUtils.uiManager?.ExistUI(UI.s_scrollMessage) == true)
            UI.s_scrollMessage.Close();
    }

    /// <returns>In server units.</returns>
    private static Vector2? ReadPlace(string? argument) => argument?.Split(',') is [var first, var second]
        && long.TryParse(first, CultureInfo.InvariantCulture, out var x) && long.TryParse(second, CultureInfo.InvariantCulture, out var y)
            ? new Vector2(x, y)
            : null;

    private void OnGameSwitchFrontBackState(bool inFront) => IsBackStage = !inFront;

    private void DropQuestion()
    {
        m_question?.DestroySelf();
        m_clickMsgs.Clear();
    }
}
