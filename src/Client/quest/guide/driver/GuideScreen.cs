using Engine.UI;

namespace Client;

/// <summary>What the guide leaves the player of the screen: nothing, the one thing that its window points at, or a conversation.</summary>
internal sealed class GuideScreen
{
    private const string MaskName = "GuideMaskLayer", WaitSign = "UI_GuideWait";

    /// <summary>Keeps touches from the game while no window of the guide is up.</summary>
    private SceneObject? m_mask;

    /// <summary>Lies over the town, and under a window whose order is still on its way.</summary>
    private SceneObject? m_waitSign;

    private bool m_isWaiting;

    /// <summary>A conversation has been asked for, and its window has not come yet.</summary>
    private bool m_isTalkComing;

    public void Create()
    {
        m_mask = UIHelper.CreateMask(MaskName, UILayer.GuideLayer);
        m_mask.SetActive(false);
        ClientUtils.UIAddEffect(WaitSign, CoreUtils.uiManager.GetUILayer((int)UILayer.FullViewMenuLayer).Object, sign =>
        {
            m_waitSign = sign;
            sign.SetActive(false);
        });
    }

    /// <param name="isWaiting">The player waits for what is being done in the middle of the screen, and is told so.</param>
    public void Block(bool isWaiting = false)
    {
        ShowWaitSign(isWaiting);
        m_mask.OrNull()?.SetActive(true);
        if (UI.s_guideInfo.IsOpen)
            HideWindow();
    }

    public void PointAt(GuideTargetParam target) => CoreUtils.uiManager.ShowUI(UI.s_guideInfo, LiftMask, target);

    public void Talk(int conversation)
    {
        Block();
        m_isTalkComing = true;
        Notify(CmdConstant.ShowNPCDiaglog, conversation);
    }

    public void OnTalkShown()
    {
        if (!m_isTalkComing)
            return;

        m_isTalkComing = false;
        LiftMask();
    }

    public void Free()
    {
        LiftMask();
        HideWindow();
    }

    public void Remove()
    {
        m_mask.OrNull()?.Destroy();
        m_waitSign.OrNull()?.Destroy();
    }

    private static void HideWindow()
    {
        FindMediator<GuideMediator>()?.Leave();
        CoreUtils.uiManager.HideUI(UI.s_guideInfo);
    }

    /// <summary>It comes only when the wait is long enough to be noticed, while the dark of the last step clears.</summary>
    private void ShowWaitSign(bool isShown)
    {
        if (m_isWaiting == isShown || m_waitSign.OrNull()?.Get<CanvasGroup>() is not { } sign)
            return;

        m_isWaiting = isShown;
        Tween.KillAll(sign);
        sign.Object.SetActive(true);
        var start = Time.RealNow + (isShown ? GuideFrame.NextStepSeconds : 0);
        Tween.Fade(sign, isShown ? 1 : 0, GuideFrame.DuskSeconds)
            .HoldWhile(() => Time.RealNow < start).OnComplete(() => sign.Object.SetActive(isShown));
    }

    private void LiftMask()
    {
        ShowWaitSign(false);
        m_mask.OrNull()?.SetActive(false);
    }
}
