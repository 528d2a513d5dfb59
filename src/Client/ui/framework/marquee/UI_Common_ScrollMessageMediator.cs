/*
 * Plays one ScrollMsgClip as a line of text that crosses a panel. A clip comes as the window's
 * data when ScrollMessageProxy opens it, or by CmdConstant.AddScrollMessage while it is open; both
 * lead to SetViewData, from which timers and a tween chain PlayOnce, RollUp and Finish. Finish
 * runs the clip's delegate and asks the proxy to go on, which brings the next clip or closes the
 * window. InitData must have set the speed and the animation lengths before SetViewData uses them.
 */
using Engine.UI;

namespace Client;

/// <summary>Unrolls the marquee, moves one showing across it and rolls it up again.</summary>
public sealed class UI_Common_ScrollMessageMediator(SceneObject go) : WindowMediator<UI_Common_ScrollMessageView>(go)
{
    public const string NameMediator = nameof(UI_Common_ScrollMessageMediator);

    private const string m_showAniName = "UA_ScrollMessageShow";
    private const string m_closeAniName = "UA_ScrollMessageClose";
    private const string OpenStateName = "Show";
    private const string CloseStateName = "Close";

    private float m_moveSpeed = 0.2f;
    private float m_showTime;
    private float m_closeTime;
    private Timer? m_timer;
    private ScrollMsgClip? m_curMsg;

    private LinkImageText Label => view.m_lbl_content_LinkImageText;

    private Animator Panel => view.m_pl_offset_Animator;

    public override void WinClose()
    {
        ClearTimer();
        // Still set only if Finish has not run, so the close after the last clip is not reported
        // as an interruption and the clip's delegate does not run twice.
        if (m_curMsg != null)
            FindProxy<ScrollMessageProxy>()?.OnShowingInterrupted(m_curMsg);
        m_curMsg = null;
    }

    protected override void Listen() => On(CmdConstant.AddScrollMessage, SetViewData);

    protected override void InitData()
    {
        // Scales the field in place, so a second run on the same instance would scale it again.
        m_moveSpeed *= CoreUtils.Config.scrollMessageSpeedMul;
        m_showTime = UIHelper.GetLengthByName(Panel, m_showAniName);
        m_closeTime = UIHelper.GetLengthByName(Panel, m_closeAniName);
    }

    protected override void BindUIData()
    {
        view.gameObject.SetParent(CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object.Find("pl_scrollmsg"));
        if (view.data is ScrollMsgClip clip)
            SetViewData(clip);
    }

    protected override void BindUIEvent() => Label.onHrefClick.AddListener(target =>
    {
        if (CheckIsCanClick())
            FindProxy<ScrollMessageProxy>()?.OnLinkTextClick(target, m_curMsg);
    });

    /// <summary>Only while the main interface is all that is open.</summary>
    private static bool CheckIsCanClick() => UI.s_mainInterface.IsOpen && UIHelper.CountWindowsOnScreen() <= 1;

    private void SetViewData(ScrollMsgClip clip)
    {
        ClearTimer();
        m_curMsg = clip;
        // The text must be in place, on one line, before MoveUIPos measures its width.
        Label.text = MailTokens.Fill(clip.msg, clip.contents).ReplaceLineEndings(" ");
        MoveUIPos();
        Panel.Play(OpenStateName, normalizedTime: 0);
        m_timer = Timer.Start(m_showTime, PlayOnce, owner: Panel);
    }

    /// <summary>Puts the text just outside the edge from which its first word comes in.</summary>
    private void MoveUIPos()
    {
        var edge = new Vector2(LanguageUtils.IsArabic() ? 0 : 1, 0.5f);
        var rect = Label.RectTransform;

        // With the mask's pivot on that edge the text starts at 0, so texts of every length move equally fast.
        var mask = rect.ParentRect!;
        var margins = (mask.OffsetMin, mask.OffsetMax);
        mask.Pivot = edge;
        (mask.OffsetMin, mask.OffsetMax) = margins;

        // Left to right, edge is (1, 0.5) and the label's pivot X is 0: its left side touches the
        // mask's right side.
        rect.Pivot = edge with { X = 1 - edge.X };
        rect.Set(edge, edge, Vector2.Zero, rect.Size with { X = Label.PreferredWidth });
    }

    private void PlayOnce()
    {
        var way = Panel.Object.Rect()!.Width + Label.RectTransform.Width;
        // With a panel 600 wide and a text 400 wide, endX is 0 - 1000; at a speed of 100 the tween
        // takes 10.
        var endX = Label.Object.LocalPosition.X + (LanguageUtils.IsArabic() ? way : -way);
        var place = Panel.Object.Get<MessagePlace>();
        Tween.LocalMoveX(Label.Object, endX, Math.Abs(endX) / m_moveSpeed).SetEase(Ease.Linear)
            .HoldWhile(() => place is { IsTimeStill: true })
            .OnComplete(RollUp);
    }

    private void RollUp()
    {
        Panel.Play(CloseStateName);
        m_timer = Timer.Start(m_closeTime, Finish, owner: Panel);
    }

    private void Finish()
    {
        var finished = m_curMsg;
        // Cleared before the calls below, since ExcuetScrollMsg may close the window or set the
        // next clip here.
        m_curMsg = null;
        finished?.finishDelegete?.Invoke();
        FindProxy<ScrollMessageProxy>()?.ExcuetScrollMsg();
    }

    private void ClearTimer()
    {
        m_timer?.Cancel();
        Tween.KillAll(Label.Object);
    }
}
