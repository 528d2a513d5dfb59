/*
 * Runs the introductions to features one step at a time, with m_targetDefine as the current step.
 * A notification enters through Trigger, which finds the stage's first row, and StartGuide then
 * opens a conversation or searches on each update until the target is found and handed to the
 * pointing window. OnDialogEnd, or that window's NextFuncGuideStep, leads to NextGuideStep, which
 * takes the row with the next ID until there is none. Stage 6 makes a detour: after its first
 * conversation it asks for a place near the alliance's leader, and goes on only when the answer
 * arrives.
 */
using Engine.UI;

namespace Client;

/// <summary>
/// Introduces each feature when the player reaches it for the first time. "FuncGuideTrigger" names its stage, a few rows of
/// <see cref="GuideExDefine"/>: a step is a conversation, or waits for its target and points at that.
/// </summary>
public sealed class FuncGuideGlobalMediator : GameMediator
{
    public const int AllianceTag = 502;

    private const string MaskName = "GuideMaskLayer2";
    private const int StepsPerStage = 100, SpeedUpStage = 10, AcademyStage = 18;
    /// <summary>
    /// A step's ID is its stage times 100 plus its place in the stage, counted from 1: 1003 is the
    /// third step of stage 10. These steps get special treatment below, so renumbering their rows
    /// needs the same change here.
    /// </summary>
    private const int LeaderStep = 601, NewPlaceStep = 602, FreeBox = 802, SpecialBox = 902, FiveMinutes = 1003, Odds = 1701, StrangersCity = 2501;
    private const float FlightTime = 500;
    private const double PauseSeconds = 0.2;

    private readonly GuideTargets m_targets = new();
    /// <summary>
    /// Keeps the last step after a stage has run out; only BreakGuide sets it to null. It must be
    /// set whenever m_isSearching is true, because the search reads it unchecked.
    /// </summary>
    private GuideExDefine? m_targetDefine;
    private bool m_isSearching, m_isGuideSpeedItemUse, m_isDispose;
    private SceneObject? m_maskLayer;

    /// <summary>Where the player's city could stand near its alliance's leader, in the server's units.</summary>
    private Vector2 m_newGuildePos;

    private static FuncGuideProxy Progress => Proxy<FuncGuideProxy>();

    public override void HandleNotification(Notification notification)
    {
        // With any value but 1 no handler runs, so no stage can start or go on.
        if (Data.Config.guideExSwich == 1)
            base.HandleNotification(notification);
    }

    public override void Update()
    {
        if (m_isSearching)
            FindTargetNode();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // The flight's callback can still come after the removal, and reads this flag to stop.
        m_isDispose = true;
        BreakGuide();
        m_maskLayer.OrNull()?.Destroy();
    }

    protected override void Listen()
    {
        On(CmdConstant.FuncGuideTrigger, Trigger);
        On(CmdConstant.OnNPCDiaglogEnd, OnDialogEnd);
        On(CmdConstant.NextFuncGuideStep, NextGuideStep);
        On(CmdConstant.HideGuideMask, HideMask);
        On(CmdConstant.FuncGuideCheck, TriggerNext);
        On(CmdConstant.FuncGuideId, step =>
        {
            if (step == FiveMinutes && m_targetDefine?.ID == step)
                Search();
        });
        On(CmdConstant.FuncContinueCurGuilde, place =>
        {
            // Stored whatever the current step is, but only a stage waiting at step 601 moves on,
            // to step 602, which reads it.
            m_newGuildePos = place;
            if (m_targetDefine?.ID == LeaderStep)
                NextGuideStep(m_targetDefine);
        });
        On(CmdConstant.BuidingMenuOpen, index =>
        {
            if (Proxy<CityBuildingProxy>().GetBuildingInfoByindex(index)?.type == EnumCityBuildingType.Academy)
                Notify(CmdConstant.FuncGuideTrigger, AcademyStage);
        });
    }

    private void Trigger(int stage)
    {
        // A newcomer hears of one thing at a time, and of this when he comes again.
        if (GuideProxy.IsGuideing || Progress.IsCompletedByStage(stage))
            return;

        // Stage 18 starts at row 1801. A stage without such a row does nothing, and one already
        // standing at its first step is not restarted.
        if (Data.Find<GuideExDefine>((stage * StepsPerStage) + 1) is { } first && first.ID != m_targetDefine?.ID)
            StartGuide(first);
    }

    /// <summary>A stage counts as seen as soon as one of its steps begins, even if the player turns away.</summary>
    private void StartGuide(GuideExDefine step)
    {
        Log.Info($"功能介绍引导id：{step.ID}");
        (m_targetDefine, m_isSearching) = (step, false);
        if (!Progress.IsCompletedByStage(step.stage))
            Progress.RequestRecordGuideStage(step.stage);

        // A conversation takes precedence over a target. A row with guideStartNext 1 and no
        // conversation stays current with nothing shown, until a notification carries it on, as
        // FuncGuideId can for step 1003.
        if (step.guideDialog > 0)
            BeginDialog(step);
        else if (step.guideStartNext != 1)
            Search();
        else
            EndPointing();
    }

    private void BeginDialog(GuideExDefine step)
    {
        var alliance = Proxy<AllianceProxy>();
        // The leader has no one to move to, so the stage ends here, though StartGuide has already
        // recorded it as seen.
        if (step.ID == LeaderStep && alliance.HasJoinGuild() && alliance.GetGuildMasterId() == Proxy<PlayerProxy>().Rid)
        {
            BreakGuide();
            return;
        }

        if (step.ID == NewPlaceStep)
        {
            FlyToNewPlace(step);
            return;
        }

        if (step.ID == Odds)
            Notify(CmdConstant.FuncGuideMonsterPowerShow);
        ShowMask();
        UI.s_funcGuide.Close();
        Notify(CmdConstant.ShowNPCDiaglog, step.guideDialog);
    }

    private void OnDialogEnd(int group)
    {
        // Other conversations end with the same notification, so the group has to match the
        // current step's.
        if (m_targetDefine is not { guideDialog: > 0 } step || group != step.guideDialog)
            return;

        HideMask();
        if (step.ID == Odds)
            Notify(CmdConstant.FuncGuideMonsterPowerHide);
        else if (step.ID == StrangersCity)
            Notify(CmdConstant.FuncGuildEnd, step.ID);

        if (step.ID == NewPlaceStep)
            Notify(CmdConstant.EnterCity);
        // Step 601 does not advance here: FuncContinueCurGuilde does that once it brings the
        // place.
        if (step.ID == LeaderStep)
            AskForPlaceNearLeader();
        else
            NextGuideStep(step);
    }

    private void AskForPlaceNearLeader()
    {
        var alliance = Proxy<AllianceProxy>();
        if (!alliance.HasJoinGuild())
        {
            Log.Info("引导中断 未发现联盟数据");
            BreakGuide();
            return;
        }

        var leader = PosHelper.ClientPosToServerV2(Proxy<MinimapProxy>().MemberPos.GetValueOrDefault(alliance.GetGuildMasterId()).XZ());
        alliance.GuildeEmptyPosRequst(leader.X, leader.Y);
    }

    private void FlyToNewPlace(GuideExDefine step)
    {
        // Zero stands for no place received yet.
        if (m_newGuildePos == Vector2.Zero || WorldMainCamera.Instance is not { } camera)
        {
            Log.Info("引导中断 新坐标未下发");
            BreakGuide();
            return;
        }

        ShowMask();
        var place = PosHelper.ServerUnitToClientUnit_Vec2(m_newGuildePos);
        camera.SetCameraDxf(camera.getCameraDxf("TacticsToStrategy1"), 0);
        camera.ViewTerrainPos(place.X, place.Y, FlightTime, () => Timer.Start(PauseSeconds, () =>
        {
            // Flight and pause take about 0.7 seconds, in which the mediator may be removed or
            // another step may begin.
            if (m_isDispose)
                return;

            if (m_targetDefine == step)
                Notify(CmdConstant.ShowNPCDiaglog, step.guideDialog);
            else
                HideMask();
        }));
    }

    private void Search()
    {
        m_isSearching = true;
        FindTargetNode();
    }

    /// <summary>Shows the finger, once the target is on screen.</summary>
    private void FindTargetNode()
    {
        // While nothing is found the flag stays set, and the next Update tries again.
        if (m_targets.Find(m_targetDefine!, RowOf(m_targetDefine!)) is not { } target)
            return;

        m_isSearching = false;
        HideMask();
        UI.s_funcGuide.Show(target);
    }

    /// <summary>Some rows are known only to the window that is open.</summary>
    private static int RowOf(GuideExDefine step) => step switch
    {
        { listIndex: >= 0 } => step.listIndex,
        { ID: FreeBox or SpecialBox } => FindMediator<UI_Win_VipMediator>()?.GetClaimableBoxIndex() ?? -1,
        { ID: FiveMinutes } => FindMediator<AddSpeedMediator>()?.GetSpeedItemIndex() ?? -1,
        _ => -1,
    };

    private void NextGuideStep(GuideExDefine finished)
    {
        // A gap in the IDs ends the stage: after 602, a missing 603 closes the pointer.
        if (Data.Find<GuideExDefine>(finished.ID + 1) is { } next)
            StartGuide(next);
        else
            EndPointing();
    }

    private void BreakGuide()
    {
        (m_targetDefine, m_isSearching) = (null, false);
        EndPointing();
    }

    private void EndPointing()
    {
        HideMask();
        if (UI.s_funcGuide.IsOpen)
            UI.s_funcGuide.Close();
    }

    private void TriggerNext(int stage)
    {
        // Counts once in the mediator's life, even if step 1003 is not current at that moment.
        if (stage == SpeedUpStage && !m_isGuideSpeedItemUse)
        {
            m_isGuideSpeedItemUse = true;
            if (m_targetDefine?.ID == FiveMinutes)
                Notify(CmdConstant.FuncGuideFiveSpeed);
        }
        else if (stage == UI_Win_VipMediator.FreeBoxGuide && !Progress.IsCompletedByStage(stage)
            && FindMediator<UI_Win_VipMediator>() is { } vip && !Proxy<PlayerProxy>().IsReceivedVipReceivePrivilegeBox()
            && vip.GetClaimableBoxIndex() == vip.GetCurrShowIndex())
        {
            Notify(CmdConstant.FuncGuideTrigger, stage);
        }
    }

    private void ShowMask()
    {
        m_maskLayer = m_maskLayer.OrNull() ?? UIHelper.CreateMask(MaskName, UILayer.GuideLayer);
        m_maskLayer.SetActive(true);
    }

    private void HideMask() => m_maskLayer.OrNull()?.SetActive(false);
}
