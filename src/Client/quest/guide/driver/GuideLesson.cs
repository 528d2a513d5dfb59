using static Client.EnumGuideFindStatus;
using static Client.EnumNewbieGuide;
using static Client.GuideGlobalMediator;

namespace Client;

/// <summary>
/// Runs a stage step by step. A step plays a conversation or points at a target, and ends when the player has followed it; an
/// <see cref="AwaitedStep"/> ends when the game has done what it is about.
/// </summary>
/// <param name="screen">What the player can touch meanwhile.</param>
/// <param name="staging">The world around him.</param>
/// <param name="ended">No stage is left.</param>
internal sealed class GuideLesson(GuideScreen screen, GuideStaging staging, Action ended)
{
    /// <summary>The places of steps 703 and 710 in stage 7.</summary>
    private const int FirstMonster = 2, SecondMonster = 9;

    private const int SecondHeroSeen = 801, ReturnForFog = 1101;

    /// <summary>How many steps of stage 11 are about the fog.</summary>
    private const int FogSteps = 8;

    private readonly GuideTargets m_targets = new();
    private readonly GuideErrands m_errands = new();
    private readonly MonsterSearch m_monsterSearch = new();
    private readonly GuidePatience m_patience = new();
    private GuideDefine? m_step;
    private EnumGuideFindStatus m_status;
    private SceneObject? m_shownTarget;

    /// <summary>The id of the current step; 0 while no stage runs.</summary>
    public int Step => m_step?.ID ?? 0;

    public bool HasShownScout => m_errands.HasShownScout;

    private static GuideProxy Progress => Proxy<GuideProxy>();

    /// <summary>Begins a stage, or goes on where the player has left it.</summary>
    public void Start(int stage)
    {
        if (stage < 0)
            ended();
        else if (stage == (int)UpgradeCity && GuideHeadStart.IsTownHallUpgrading)
            Await(m_step = Data.Get<GuideDefine>(AwaitedStep.TownHall));
        else
            Start(stage, GuideHeadStart.In(stage));
    }

    public void Stop()
    {
        m_monsterSearch.Cancel();
        (m_status, m_step) = (None, null);
    }

    public void Update()
    {
        if (m_step == null || !GuideProxy.IsGuideing)
            return;

        if (m_status == Found && m_shownTarget.OrNull()?.ActiveInHierarchy != true)
        {
            if (GuideTargets.HasWindow(m_step))
                Search();

            // Not the player has closed it: it has gone with the link.
            else if (!UI.s_reConnecting.IsOpen)
                StartAgain();
        }

        if (m_status > Found)
            FindTarget(m_step);
        if (!m_patience.IsOver(m_status))
            return;

        Log.Error($"The guide's step {Step} has led nowhere: {m_targets.Miss}");
        StartAgain();
    }

    /// <summary>The player has done his part of a step.</summary>
    public void OnFollowed(GuideDefine? step) => GoOn(step, isDone: false);

    /// <summary>The game has done what the current step has waited for.</summary>
    public void OnHappened() => GoOn(m_step, isDone: true);

    public void OnTalkEnd(int conversation)
    {
        if (conversation > 0 && conversation == m_step?.guideDialog)
            OnFollowed(m_step);
    }

    /// <summary>Plays the conversation that has waited for its event. Its end is the step's.</summary>
    public void PlayAwaitedTalk(int step)
    {
        if (Step != step || m_status != DialogSpecial)
            return;

        m_errands.Stop();
        m_status = None;
        screen.Talk(m_step!.guideDialog);
    }

    public void OnMonsterSought() => m_monsterSearch.IsRunning = true;

    public void OnMonsterFound(long monster)
    {
        m_monsterSearch.IsRunning = false;
        if (Step is not (AwaitedStep.Monster or AwaitedStep.FirstFight))
            return;

        m_targets.Monster = monster;
        OnHappened();
    }

    /// <summary>What the server has done meanwhile was not announced, and what it was asked for may have got lost.</summary>
    public void OnReconnected()
    {
        if (m_step == null || !GuideProxy.IsGuideing)
            return;

        // The record of an earlier stage may have got lost, and the second hero joins only with it.
        foreach (var stage in Progress.GetStageDataDic().Keys.Where(stage => stage < m_step.stage && !Progress.IsHasCompletedRecord(stage)))
            Progress.RequestRecordGuideStage(stage, 0);

        var hasHero = !Progress.IsHasCompletedRecord((int)OpenTavernBox) && Progress.IsCompletedByStage(OpenTavernBox);
        if (hasHero)
        {
            UI.s_tavernSummon.Close();
            UI.s_captainSummon.Close();
            EndStage(m_step.stage);
            return;
        }

        // That may settle a claim, and lead on.
        var step = m_step;
        Notify(CmdConstant.TaskFinishToGuideAfter);
        if (m_step == step && HasLost(step))
            StartAgain();
    }

    private void Start(int stage, int position)
    {
        if (!Progress.GetStageDataDic().TryGetValue(stage, out var steps))
        {
            Debug($"异常 新手stage:{stage}");
            return;
        }

        m_errands.Stop();
        if (position >= steps.Count)
        {
            EndStage(stage);
            return;
        }

        var step = m_step = Data.Get<GuideDefine>(steps[position]);
        m_patience.Begin(step);
        Debug($"当前引导id：{step.ID}");
        Notify(CmdConstant.OnGuideMainInterfaceModule, step);
        if (step.guideDialog > 0)
            Talk(step);
        else if (GuideHeadStart.Covers(step))
            Start(stage, position + (step.ID == ReturnForFog && (FogOfWar.IsAllFogOpen() || GuideHeadStart.HasExploredFog) ? FogSteps : 1));
        else
            PointAt(step);
    }

    private void Talk(GuideDefine step)
    {
        if (step.ID is AwaitedStep.FirstHero or AwaitedStep.Fog)
        {
            screen.Block();
            m_status = DialogSpecial;
            m_errands.Begin(step);
            return;
        }

        m_status = None;
        screen.Talk(step.guideDialog);
    }

    private void PointAt(GuideDefine step)
    {
        screen.Block();
        if (step.uiId == UI.s_Taskinfo.uiId && !UI.s_Taskinfo.IsOpen)
            UI.s_Taskinfo.Show();

        // He joins as soon as the server has heard of the fights, which can take a while.
        if (step.ID == SecondHeroSeen)
            UI.s_captainSummon.Show(Data.Config.guideHero);
        if (step.ID == AwaitedStep.Monster && !GuideHeadStart.IsInCity)
        {
            m_status = Other;
            if (!m_monsterSearch.IsRunning)
                m_monsterSearch.Start();
            return;
        }

        m_errands.Begin(step);
        Search();
    }

    private void Search()
    {
        screen.Block(isWaiting: GuideHeadStart.IsTraining);
        m_status = Finding;
    }

    /// <summary>Asked in every frame until the window can point at it.</summary>
    private void FindTarget(GuideDefine step)
    {
        if (m_errands.IsBusy)
        {
            m_errands.Process(step);
            return;
        }

        if (m_status != Finding)
            return;

        // The camera may have got there by itself meanwhile.
        if (GuideHeadStart.Covers(step))
        {
            Start(step.stage, step.step);
        }
        else if (!Enum.IsDefined((EnumFindWay)step.findWay))
        {
            Debug($"findWay 未知类型:{step.findWay} ID:{step.ID} 跳过 findStatus:{m_status}");
            Start(step.stage, step.step);
        }
        else if (m_targets.Find(step) is { } target)
        {
            (m_status, m_shownTarget) = (Found, target.AreaTarget);
            Notify(CmdConstant.GuideShow, target);
        }
        else if (GuideErrands.HasLostMenu(step))
        {
            m_errands.Begin(step);
        }
    }

    /// <param name="step">The step that the window or the game reports.</param>
    /// <param name="isDone">The game has done its part; else only the player has.</param>
    private void GoOn(GuideDefine? step, bool isDone)
    {
        if (step == null || !Progress.GetStageDataDic().TryGetValue(step.stage, out var steps))
            return;

        var position = steps.IndexOf(step.ID);
        if (position < 0)
        {
            Debug($"异常数据 stage:{step.stage}");
            screen.Free();
            return;
        }

        if (!isDone && IsEndedByGame(step))
        {
            if (step.ID == AwaitedStep.Monster)
                m_monsterSearch.Start();
            Await(step);
            return;
        }

        GuideManager.Instance.OnStepDone(step.ID);
        if (step.ID == SecondHeroSeen)
            Notify(CmdConstant.GuideArmyReturn);
        else if (step.ID == AwaitedStep.FirstHero && Proxy<PlayerProxy>().GetCountry() is { } civilisation)
            UI.s_captainSummon.Show(civilisation.hero);

        Progress.RequestRecordGuideStep(step.stage, step.step, step.ID);
        Start(step.stage, position + 1);
        Notify(CmdConstant.SendClientInfoLog);
    }

    /// <summary>While the game does its part of the step, there is a film to watch.</summary>
    private static bool IsFilmed(GuideDefine step) => step.ID is AwaitedStep.Monster or AwaitedStep.FirstFight or AwaitedStep.SecondFight;

    private bool IsEndedByGame(GuideDefine step) =>
        Step is AwaitedStep.Farm or AwaitedStep.Soldiers or AwaitedStep.Wall or AwaitedStep.Tavern or AwaitedStep.TownHall or AwaitedStep.ScoutCamp
        || IsFilmed(step);

    /// <summary>The player has done his part of the step, and an event will end it.</summary>
    private void Await(GuideDefine step)
    {
        screen.Block(isWaiting: !IsFilmed(step));
        m_status = None;
        m_patience.Begin(step, isWaiting: true);
    }

    private void EndStage(int stage)
    {
        Debug($"阶段引导结束:{stage}");

        // Its last steps may have been passed over.
        if (!Progress.IsHasCompletedRecord(stage))
            Progress.RequestRecordGuideStage(stage, 0);
        staging.DaiLightSwitch(stage);
        if (stage == (int)UpgradeCity)
            staging.RecoverCityPos();
        var next = Progress.GetNeedNextGuideStage(stage);
        if (next < 0)
        {
            ended();
            return;
        }

        Debug($"开始新的阶段:{next}");
        GuideProxy.IsGuidingShieldMapObject = next < (int)CreateScoutCamp;
        Start(next, 0);
    }

    /// <summary>Whether the link has taken what the step needs: the request that it waits for, or its window.</summary>
    private bool HasLost(GuideDefine step) => m_status == None
        ? m_patience.IsWaiting && !IsFilmed(step)
        : !GuideTargets.HasWindow(step);

    /// <summary>Something has gone otherwise than the guide expects: it starts the stage again from what the player has.</summary>
    private void StartAgain()
    {
        var stage = m_step!.stage;
        Notify(CmdConstant.CreateTempBuildNO);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        m_monsterSearch.IsRunning = false;
        if (m_patience.IsLost || Progress.IsCompletedByStage(stage))
            EndStage(stage);

        // A fight that has not begun need not be looked for again.
        else if (stage == (int)AttackMonster && m_targets.IsMonsterThere)
            Start(stage, GuideManager.Instance.IsGuideFightSecondBarbarian ? SecondMonster : FirstMonster);
        else
            Start(stage);
    }
}
