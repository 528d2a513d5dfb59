using Engine.UI;

namespace Client;

/// <summary>
/// Darkens the screen but for a hole over the target of one step, points at it and follows it. A tap on a button goes on to the button;
/// of other targets the game tells when they have been reached.
/// </summary>
public sealed class GuideMediator(SceneObject go) : WindowMediator<GuideView>(go)
{
    /// <summary>So long after the target has moved, a tap might still be meant for what was there before.</summary>
    private const double GateSeconds = 0.2;

    private const int ScoutCampStep = 1003, ScoutCampPlacedStep = 1005, ScoutCampClaimedStep = 1010, SearchStep = 604, TrainStep = 202;
    private const int FirstMonsterStep = 703, SecondMonsterStep = 710;
    private const int MostRefusals = 3;

    private readonly GuideFrame m_frame = new();
    private readonly FrozenList m_list = new();
    private GuideTargetParam? m_targetParam;
    private GuideDefine? m_guideDefine;
    private bool m_isBuildingClickGuide, m_isAllowClick;
    private TaskInfo? m_claimedTask;
    private int m_refusals;
    private double m_waitTime;

    private EnumGuideTarget Target => GuideFrame.KindOf(m_guideDefine!);

    private bool LeadsBack => m_guideDefine?.uiId == UI.s_captainSummon.uiId
        || m_targetParam?.AreaTarget.OrNull()?.Name is "btn_back" or "btn_close" or "btn_city";

    /// <summary>
    /// Follows the target once its clips have moved it. Escape is the back key here too: it follows the steps that lead back.
    /// </summary>
    public override void LateUpdate()
    {
        if (m_guideDefine != null && m_targetParam!.AreaTarget.Exists())
        {
            Place();
            if (!m_isAllowClick && Time.RealNow - m_waitTime > GateSeconds)
                AllowTaps(true);
        }

        if (Input.KeyPressed(Key.Escape) && m_isAllowClick && LeadsBack && !UI.s_reConnecting.IsOpen)
            view.m_img_target_GameButton.Click();
    }

    public override void WinFocus() => Refresh();

    public override void WinClose() => m_list.Release();

    /// <summary>The window is about to be hidden.</summary>
    public void Leave() => m_frame.Hide();

    /// <summary>The player's own captain speaks, or a voice in his language.</summary>
    internal static void PlayVoice(GuideDefine step)
    {
        var voice = step.heroSound.ElementAtOrDefault(step.civilization.IndexOf((int)Proxy<PlayerProxy>().Country))
            ?? step.soundClient.ElementAtOrDefault(step.languageSet.IndexOf(LanguageUtils.GetLanguage()));
        if (!string.IsNullOrEmpty(voice))
            AudioManager.Instance.PlaySound(voice);
    }

    protected override void Listen()
    {
        On(CmdConstant.BuidingMenuOpen, OnBuildingMenu);
        On(CmdConstant.GuideClickMonster, OnMonsterTapped);
        On(CmdConstant.NetWorkReconnecting, Refresh);
        On(CmdConstant.TaskFinishToGuideBefore, FollowReward);
        On(CmdConstant.TaskFinishToGuideAfter, EndReward);
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_frame.Bind(view.m_pl_content);
        view.m_btn_jump_GameButton.SetVisible(HotfixUtil.IsDebugable());
        view.m_btn_neverJump_GameButton.SetVisible(HotfixUtil.IsDebugable());
    }

    protected override void BindUIEvent()
    {
        view.m_btn_jump_GameButton.OnClick(() => Notify(CmdConstant.ForceCloseGuide));
        view.m_btn_neverJump_GameButton.OnClick(() =>
        {
            Proxy<GuideProxy>().RecordAll();
            Notify(CmdConstant.ForceCloseGuide);
        });
    }

    /// <summary>While the task book claims a task and plays its reward, the screen is only locked. The book tells of the end in any case.</summary>
    private void FollowReward(TaskInfo task)
    {
        m_claimedTask = task;
        Refresh();
    }

    /// <summary>The step that has asked for the claim is over with it. A refused one shows again, but not for ever.</summary>
    private void EndReward()
    {
        // Whether a lost link has swallowed the claim shows when all data is back, and then the guide asks again.
        if (Proxy<CityBuildingProxy>().IsReconnect)
            return;

        var isPaid = m_claimedTask != null && Proxy<TaskProxy>().GetTaskState(m_claimedTask.taskID) != TaskState.finished;
        m_refusals = isPaid || m_claimedTask == null ? 0 : m_refusals + 1;
        m_claimedTask = null;
        if ((isPaid || m_refusals == MostRefusals) && view.data is GuideTargetParam { DefineData: { } step })
        {
            m_guideDefine = step;
            NextGuide();
        }
        else
        {
            Refresh();
        }
    }

    private void Refresh()
    {
        m_list.Release();
        m_isBuildingClickGuide = false;
        m_targetParam = m_claimedTask != null ? null : view.data as GuideTargetParam;
        m_guideDefine = m_targetParam?.DefineData;
        AllowTaps(false);
        if (m_guideDefine == null)
        {
            m_frame.Hide();
            return;
        }

        GuideManager.Instance.IsGuideBuildScoutCamp |= m_guideDefine.ID == ScoutCampStep;
        GuideManager.Instance.IsGuideFightBarbarian |= m_guideDefine.ID == SearchStep;
        m_isBuildingClickGuide = Target == EnumGuideTarget.Building;

        // A new hero is seen in full light.
        m_frame.IsDark = m_guideDefine.uiId != UI.s_captainSummon.uiId;
        m_frame.Show(m_targetParam!, m_guideDefine);
        Place();
        if (Target == EnumGuideTarget.ListItem)
            m_list.Freeze(m_targetParam!.ListNode);
        RelayTaps();
        PlayVoice(m_guideDefine);
    }

    private void Place()
    {
        if (m_frame.Place())
            AllowTaps(false);
    }

    private void AllowTaps(bool isAllowed)
    {
        m_isAllowClick = isAllowed;
        m_waitTime = Time.RealNow;
        view.m_img_fullMask_PolygonImage.SetVisible(!isAllowed);
    }

    private void RelayTaps()
    {
        var isButton = Target == EnumGuideTarget.Button
            || (Target == EnumGuideTarget.ListItem && m_guideDefine!.guideNodeType == (int)EnumGuideTarget.Button);
        var button = isButton ? m_targetParam!.AreaTarget!.Get<GameButton>() : null;
        if (isButton && button == null)
            Log.Error("GameButton not find");

        // Without a relay the touch falls through the hole, in which a building's neighbours would get it.
        Action? relay = Target == EnumGuideTarget.Building ? OpenBuildingMenu : button != null ? () => Relay(button) : null;
        view.m_img_target_PolygonImage.RaycastTarget = relay != null;
        view.m_img_target_GameButton.OnClick(relay);
    }

    private void OpenBuildingMenu()
    {
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByType((EnumCityBuildingType)m_guideDefine!.guideNodeType) is { } building)
            Notify(CmdConstant.ShowBuildingMenu, building);
    }

    private void Relay(GameButton button)
    {
        view.m_img_target_PolygonImage.RaycastTarget = false;
        view.m_img_target_GameButton.OnClick(null);

        // A window that the tap closes may leave its picture, in which the hand would stay behind.
        m_frame.Hide();
        button.TriggerClick();
        button.Click();
        if (m_claimedTask == null)
            NextGuide();
    }

    private void OnBuildingMenu(long index)
    {
        if (!m_isBuildingClickGuide || m_guideDefine == null
            || (int?)Proxy<CityBuildingProxy>().GetBuildingInfoByindex(index)?.type != m_guideDefine.guideNodeType)
            return;

        Log.Info("城市建筑点击事件引导");
        NextGuide();
    }

    private void OnMonsterTapped()
    {
        if (m_guideDefine?.ID is FirstMonsterStep or SecondMonsterStep)
            NextGuide();
    }

    private void NextGuide()
    {
        var (step, guide) = (m_guideDefine, GuideManager.Instance);
        m_list.Release();

        // A later refresh must not show the step again.
        (m_targetParam, m_guideDefine, view.data, m_isBuildingClickGuide) = (null, null, null, false);
        AllowTaps(false);
        m_frame.Hide();
        if (step == null)
            return;

        if (step.ID == ScoutCampPlacedStep)
            guide.IsGuideBuildScoutCamp = false;
        else if (step.ID == ScoutCampClaimedStep && !FogOfWar.IsAllFogOpen())
            UI.s_Taskinfo.Close();
        else if (step.ID == TrainStep)
            guide.IsGuideSoldierTrain = true;
        Notify(CmdConstant.NextGuideStep, step);
    }
}
