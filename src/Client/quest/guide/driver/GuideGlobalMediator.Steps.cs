using static Client.EnumGuideFindStatus;
using static Client.EnumNewbieGuide;

namespace Client;

// The steps of a stage. A step points at a target or plays a conversation; some wait until the game has done something.
public sealed partial class GuideGlobalMediator
{
    private const double MonsterSearchSeconds = 1;
    private const string CityButton = "pl_MapAndCity/btn_city", MapButton = "pl_MapAndCity/btn_map", TaskButton = "UI_Item_HotTask/btn_task";
    private const int FirstTask = 2, TownHallTask = 10, FogTask = 20;

    /// <summary>The places of steps 703 and 710 in stage 7.</summary>
    private const int FirstMonster = 2, SecondMonster = 9;

    /// <summary>The upgrade of the town hall.</summary>
    private const int TownHallStep = 906;

    /// <summary>How many steps of stage 11 are about the fog.</summary>
    private const int FogSteps = 8;

    private readonly GuideTargets m_targets = new();
    private readonly GuideErrands m_errands = new();
    private readonly GuidePatience m_patience = new();
    private GuideDefine? m_targetDefine;
    private EnumGuideFindStatus m_findStatus;
    private SceneObject? m_shownTarget;

    /// <summary>The film has been asked for a monster, and is on its way to it.</summary>
    private bool m_isSeekingMonster;

    private bool m_isEnterNpcDialog;

    private static CityBuildingProxy Town => Proxy<CityBuildingProxy>();

    private static bool IsInCity => Global<GlobalViewLevelMediator>().IsPlayerCityInView();

    private static bool IsTownHallUpgrading =>
        Town.GetBuildingInfoByType(EnumCityBuildingType.TownCenter) is { } hall && Town.IsUpgrading(hall.buildingIndex);

    private static bool IsTraining => Proxy<PlayerProxy>().GetTrainQueue().Values.Any(order => order.Count != 0);

    /// <summary>The id of the current step; 0 while no stage runs.</summary>
    public int Step => m_targetDefine?.ID ?? 0;

    private bool IsAwaitedDialog => m_targetDefine is { guideDialog: > 0 } && (IsFirstGetHeroGuide || IsFogAdventure);

    public override void Update()
    {
        if (m_targetDefine == null || !GuideProxy.IsGuideing)
            return;

        if (m_findStatus == Found && m_shownTarget.OrNull()?.ActiveInHierarchy != true)
        {
            if (GuideTargets.HasWindow(m_targetDefine))
                Search();

            // Not the player has closed it: it has gone with the link.
            else if (!UI.s_reConnecting.IsOpen)
                StartAgain();
        }

        if (m_findStatus > Found)
            FindTargetNode();
        if (!m_patience.IsOver(m_findStatus))
            return;

        CoreUtils.logService.Error("The guide's step {0} has led nowhere: {1}", Step, m_targets.Miss);
        StartAgain();
    }

    private static TaskState StateOf(int taskId) => Proxy<TaskProxy>().GetTaskState(taskId);

    private static bool Has(EnumCityBuildingType type) => Town.GetBuildingInfoByType(type) != null;

    /// <summary>The place in the list of steps at which a player goes on who has left in the middle of a stage.</summary>
    private static int GetStartStepByStage(int stage) => (EnumNewbieGuide)stage switch
    {
        CreateFarm when Has(EnumCityBuildingType.Farm) => 5,
        TrainSoldier when IsTraining => 4,
        UpgradeCity when Proxy<PlayerProxy>().GetTownHall() >= 2 => StateOf(TownHallTask) == TaskState.received ? 0 : 6,
        UpgradeCity when IsInCity => UI.s_Taskinfo.IsOpen ? 2 : 1,
        CreateScoutCamp when Has(EnumCityBuildingType.ScoutCamp) || StateOf(FogTask) == TaskState.finished => 8,
        ExploreFog when StateOf(FogTask) == TaskState.finished => 7,
        ChapterTaskReward when IsInCity => 1,
        _ => 0,
    };

    private void ListenForSteps()
    {
        OnRaw(CmdConstant.OnNPCDiaglogEnd, OnDialogEnd);
        On<GuideDefine>(CmdConstant.NextGuideStep, step => NextGuideStep(step, isJump: false));
        On<GuideTargetParam>(CmdConstant.GuideShow, Show);
        On(CmdConstant.HideGuideMask, OnDialogShown);
        On(CmdConstant.CityInfoInitReconnect, OnReconnected);
        On<TaskInfo>(CmdConstant.TaskStateChange, OnTask);
        On<long>(CmdConstant.CityBuildingLevelUP, OnBuildingLevelUp);
        On(CmdConstant.armyQueueChange, OnTrainingChanged);
        On(CmdConstant.FirstGetHeroGuide, () => PlayAwaitedDialog(401));
        On<bool>(CmdConstant.FirstExploreFog, OnFogExplored);
        On(CmdConstant.FogSystemLoadEnd, OnFogBack);
        On(CmdConstant.GuideFindMonster, () => m_isSeekingMonster = true);
        On<long>(CmdConstant.GuideFoundMonster, OnMonsterFound);
        On(CmdConstant.MonsterFightEnd, OnFightEnd);
    }

    private void StartStage(int stage)
    {
        if (stage < 0)
            GuideClose();
        else if (stage == (int)UpgradeCity && IsTownHallUpgrading)
            Await(m_targetDefine = Data.Get<GuideDefine>(TownHallStep));
        else
            StartGuide(stage, GetStartStepByStage(stage));
    }

    /// <summary>The player has done his part of the step, and an event will end it.</summary>
    private void Await(GuideDefine step)
    {
        Block();
        m_findStatus = None;
        m_patience.Begin(step, isWaiting: true);
    }

    private void StartGuide(int stage, int position)
    {
        if (!Progress.GetStageDataDic().TryGetValue(stage, out var steps))
        {
            Debug("异常 新手stage:{0}", stage);
            return;
        }

        m_errands.Stop();
        if (position >= steps.Count)
        {
            EndStage(stage);
            return;
        }

        var step = m_targetDefine = Data.Get<GuideDefine>(steps[position]);
        m_patience.Begin(step);
        Debug("当前引导id：{0}", step.ID);
        Notify(CmdConstant.OnGuideMainInterfaceModule, step);
        if (step.guideDialog > 0)
            BeginDialog(step);
        else if (IsNeedless(step))
            StartGuide(stage, position + (step.ID == 1101 && IsFogDone() ? FogSteps : 1));
        else
            PointAt(step);
    }

    private void EndStage(int stage)
    {
        Debug("阶段引导结束:{0}", stage);

        // Its last steps may have been passed over.
        if (!Progress.IsHasCompletedRecord(stage))
            Progress.RequestRecordGuideStage(stage, 0);
        m_staging.DaiLightSwitch(stage);
        if (stage == (int)UpgradeCity)
            m_staging.RecoverCityPos();
        var next = Progress.GetNeedNextGuideStage(stage);
        if (next < 0)
        {
            GuideClose();
            return;
        }

        Debug("开始新的阶段:{0}", next);
        GuideProxy.IsGuidingShieldMapObject = next < (int)CreateScoutCamp;
        StartGuide(next, 0);
    }

    /// <summary>Whether the player already is where the step would lead.</summary>
    private static bool IsNeedless(GuideDefine step) => step.path switch
    {
        CityButton => IsInCity || (step.ID == 1201 && UI.s_Taskinfo.IsOpen),
        MapButton => !IsInCity && step.ID != 701,
        TaskButton => UI.s_Taskinfo.IsOpen,
        _ => false,
    };

    private static bool IsFogDone() => FogOfWar.IsAllFogOpen() || StateOf(FogTask) == TaskState.finished;

    private void BeginDialog(GuideDefine step)
    {
        Block();
        if (IsAwaitedDialog)
        {
            m_findStatus = DialogSpecial;
            m_errands.Begin(step);
            return;
        }

        (m_findStatus, m_isEnterNpcDialog) = (None, true);
        Notify(CmdConstant.ShowNPCDiaglog, step.guideDialog);
    }

    private void PointAt(GuideDefine step)
    {
        Block();
        if (step.uiId == UI.s_Taskinfo.uiId && !UI.s_Taskinfo.IsOpen)
            UI.s_Taskinfo.Show();
        if (step.ID == 701 && !IsInCity)
        {
            m_findStatus = Other;
            if (!m_isSeekingMonster)
                SeekMonster();
            return;
        }

        m_errands.Begin(step);
        Search();
    }

    private void Search()
    {
        Block();
        m_findStatus = Finding;
    }

    private void FindTargetNode()
    {
        if (m_errands.IsBusy)
        {
            m_errands.Process(m_targetDefine!);
            return;
        }

        if (m_findStatus != Finding)
            return;

        // The camera may have got there by itself meanwhile.
        if (IsNeedless(m_targetDefine!))
        {
            StartGuide(m_targetDefine!.stage, m_targetDefine.step);
            return;
        }

        if (!Enum.IsDefined((EnumFindWay)m_targetDefine!.findWay))
        {
            Debug("findWay 未知类型:{0} ID:{1} 跳过 findStatus:{2}", m_targetDefine.findWay, Step, m_findStatus);
            StartGuide(m_targetDefine.stage, m_targetDefine.step);
        }
        else if (m_targets.Find(m_targetDefine) is { } target)
        {
            (m_findStatus, m_shownTarget) = (Found, target.AreaTarget);
            Notify(CmdConstant.GuideShow, target);
        }
    }

    private void Show(GuideTargetParam target) =>
        CoreUtils.uiManager.ShowUI(UI.s_guideInfo, () => m_guideMaskLayer.OrNull()?.SetActive(false), target);

    private void Block()
    {
        m_guideMaskLayer.OrNull()?.SetActive(true);
        if (UI.s_guideInfo.IsOpen)
            CoreUtils.uiManager.HideUI(UI.s_guideInfo);
    }

    /// <summary>Goes on from a step that has been done, or waits for what must follow from it.</summary>
    /// <param name="step">The step that the window or the game reports.</param>
    /// <param name="isJump">The game has done its part; else the player has.</param>
    private void NextGuideStep(GuideDefine? step, bool isJump)
    {
        if (step == null || !Progress.GetStageDataDic().TryGetValue(step.stage, out var steps))
            return;

        var position = steps.IndexOf(step.ID);
        if (position < 0)
        {
            Debug("异常数据 stage:{0}", step.stage);
            m_guideMaskLayer.OrNull()?.SetActive(false);
            CoreUtils.uiManager.HideUI(UI.s_guideInfo);
            return;
        }

        if (!isJump && MustWait(step))
        {
            Await(step);
            return;
        }

        var flags = GuideManager.Instance;
        if (step.ID == 708)
            (flags.IsGuideFightBarbarian, flags.IsGuideFightSecondBarbarian) = (false, true);
        else if (step.ID == 713)
            flags.IsGuideFightSecondBarbarian = false;
        else if (step.ID == 801)
            Notify(CmdConstant.GuideArmyReturn);
        else if (step.ID == 1102)
            flags.IsExploreFogGuide = true;
        else if (step.ID == 401 && !isJump && Proxy<PlayerProxy>().GetCountry() is { } civilisation)
            UI.s_captainSummon.Show(civilisation.hero);

        Progress.RequestRecordGuideStep(step.stage, step.step, step.ID);
        StartGuide(step.stage, position + 1);
        Notify(CmdConstant.SendClientInfoLog);
    }

    /// <summary>Whether an event has to end the step: a building, a batch of soldiers, a monster or a fight.</summary>
    private bool MustWait(GuideDefine step)
    {
        if (step.ID == 701)
            SeekMonster();
        return IsBuildingAwaited || IsTrainSoldier || step.ID is 701 or 708 or 712;
    }

    private void SeekMonster()
    {
        GuideManager.Instance.IsGuideFightBarbarian = m_isSeekingMonster = true;
        GuideManager.Instance.IsGuideFightSecondBarbarian = false;
        Timer.Start(MonsterSearchSeconds, () =>
        {
            if (!m_isDispose)
                Notify(CmdConstant.GuideFindMonster);
        });
    }

    /// <summary>Something has gone otherwise than the guide expects: it starts the stage again from what the player has.</summary>
    private void StartAgain()
    {
        var stage = m_targetDefine!.stage;
        Notify(CmdConstant.CreateTempBuildNO);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        m_isSeekingMonster = false;
        if (m_patience.IsLost || Progress.IsCompletedByStage(stage))
            EndStage(stage);

        // A fight that has not begun need not be looked for again.
        else if (stage == (int)AttackMonster && m_targets.IsMonsterThere)
            StartGuide(stage, GuideManager.Instance.IsGuideFightSecondBarbarian ? SecondMonster : FirstMonster);
        else
            StartStage(stage);
    }
}
