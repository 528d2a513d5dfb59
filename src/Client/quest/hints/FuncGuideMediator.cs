using Engine.UI;

namespace Client;

/// <summary>
/// Points at the target of one step of a feature's introduction. A forced step darkens the rest of the screen and ends with a tap on
/// its button, a step with a frame ends with any tap, and all others only take leave of the player at his next touch.
/// </summary>
public sealed class FuncGuideMediator(SceneObject go) : WindowMediator<FuncGuideView>(go)
{
    /// <summary>So long after the target has moved, a tap might still be meant for what was there before.</summary>
    private const double GateSeconds = 0.2;

    private const int Button = 1, WidthRow = 1;
    private const float WidestTip = 600;

    private readonly GuideFrame m_frame = new() { MaxTipWidth = Data.Find<HelpTipsDefine>(WidthRow)?.width ?? WidestTip };
    private readonly FrozenList m_list = new();
    private GuideTargetParam? m_targetParam;
    private GameButton? m_targetGameButton;
    private bool m_isShown, m_isAllowClick, m_isForceGuide;
    private double m_waitTime;

    private GuideExDefine Step => m_targetParam!.DefineData2!;

    private bool IsTouchEndClose => Step.guideArena == 1;

    /// <summary>Once the clips have moved the target.</summary>
    public override void LateUpdate()
    {
        // The feature may have given its button new listeners since it was found.
        if (Input.PointerPressed)
            ListenToButton();
        if (!m_isShown)
            return;

        if (m_targetParam!.AreaTarget.OrNull()?.ActiveInHierarchy != true || !GuideTargets.HasWindow(Step))
        {
            Hide();
            return;
        }

        if (m_frame.Place())
            CloseGate();
        if (!m_isAllowClick && Time.RealNow - m_waitTime <= GateSeconds)
            return;

        m_isAllowClick = true;
        view.m_img_fullMask_PolygonImage.SetVisible(IsTouchEndClose);
        if (m_isForceGuide)
            return;

        if (IsTouchEndClose && Input.PointerReleased)
            NextGuide();
        else if (!IsTouchEndClose && Input.PointerPressed)
            Hide();
    }

    public override void WinFocus() => Refresh();

    public override void WinClose() => Hide();

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_frame.Bind(view.m_pl_content);
        view.m_btn_jump_GameButton.SetVisible(HotfixUtil.IsDebugable());
        view.m_btn_neverJump_GameButton.SetVisible(false);
    }

    protected override void BindUIEvent() => view.m_btn_jump_GameButton.OnClick(Close);

    private void Refresh()
    {
        ForgetButton();
        m_list.Release();
        m_targetParam = view.data as GuideTargetParam;
        m_isShown = m_targetParam?.DefineData2 != null && m_targetParam.AreaTarget.Exists();
        if (!m_isShown)
        {
            m_frame.Hide();
            return;
        }

        FuncGuideProxy.IsFuncGuiding = true;
        FindButton();
        if (GuideFrame.KindOf(Step) == EnumGuideTarget.ListItem)
            m_list.Freeze(m_targetParam!.ListNode);

        // Without its button, nothing would end a forced step.
        m_isForceGuide = Step.guideCancel == 1 && m_targetGameButton != null;
        view.m_img_mask_GuideHighlightMask.SetVisible(m_isForceGuide);
        view.m_UE_GuideGuild.gameObject.SetActive(IsTouchEndClose);
        m_frame.Show(m_targetParam!, Step, Step.ID == FuncGuideGlobalMediator.AllianceTag ? [Proxy<AllianceProxy>().GetGuildShortName()] : []);
        m_frame.Place();
        CloseGate();
        GuideMediator.PlayVoice(Step);
    }

    private void FindButton()
    {
        var isButton = GuideFrame.KindOf(Step) == EnumGuideTarget.Button || Step.guideNodeType == Button;
        m_targetGameButton = isButton ? m_targetParam!.AreaTarget!.Get<GameButton>() : null;
        if (isButton && m_targetGameButton == null)
            Log.Error("GameButton not find");
    }

    private void CloseGate()
    {
        m_isAllowClick = false;
        m_waitTime = Time.RealNow;
        view.m_img_fullMask_PolygonImage.SetVisible(true);
    }

    private void ListenToButton()
    {
        m_targetGameButton.OrNull()?.Clicked.RemoveListener(NextGuide);
        m_targetGameButton.OrNull()?.Clicked.AddListener(NextGuide);
    }

    private void ForgetButton()
    {
        m_targetGameButton.OrNull()?.Clicked.RemoveListener(NextGuide);
        m_targetGameButton = null;
    }

    /// <summary>The hint has been seen. Its button still leads on.</summary>
    private void Hide()
    {
        m_list.Release();
        m_isShown = false;
        m_frame.Hide();
        view.m_img_fullMask_PolygonImage.SetVisible(false);
        FuncGuideProxy.IsFuncGuiding = false;
    }

    private void NextGuide()
    {
        var step = Step;
        ForgetButton();
        Hide();
        Notify(CmdConstant.NextFuncGuideStep, step);
    }
}
