using Protomsg;

namespace Client;

/// <summary>Turns the server's announcements into showings, and hands them to the marquee one at a time.</summary>
public sealed partial class ScrollMessageProxy : GameProxy
{
    public const string ProxyNAME = "ScrollMessageProxy";

    private const float PauseAfterInterruption = 1;

    private readonly List<ScrollMessage> m_scrollMsgs = [];
    private readonly List<ScrollMsgClip> m_scrollMsgClips = [];
    private readonly Queue<MsgGS2CLMagicLampNotice> m_storageNotices = [];
    private Timer? m_resumeTimer;

    /// <summary>A showing is under way.</summary>
    public bool IsWork { get; private set; }

    /// <summary>False until the main city has first loaded; announcements wait until then.</summary>
    public bool IsCanShow { get; private set; }

    public bool IsBackStage { get; private set; }

    public override void OnRegister()
    {
        CoreUtils.logService?.Info(" ScrollMessageProxy register");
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
        CoreUtils.logService?.Info(" ScrollMessageProxy remove");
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
            CoreUtils.logService.Error("Id:{0}-> 跑马灯配置获取异常.", (int)any.Type);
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
            CoreUtils.logService.Error(clip == null ? "AddOneScrollMsg is null -> {0}" : "当前跑马灯片元已经播放过 is null -> {0}", clip == null);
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

    private static void CloseWindow()
    {
        if (CoreUtils.uiManager?.ExistUI(UI.s_scrollMessage) == true)
            UI.s_scrollMessage.Close();
    }

    private void OnGameSwitchFrontBackState(bool inFront) => IsBackStage = !inFront;
}
