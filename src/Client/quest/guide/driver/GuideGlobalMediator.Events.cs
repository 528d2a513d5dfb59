/*
 * Decides whether a notification subscribed in ListenForSteps ends the current step. Handlers
 * check Step, which comes from m_targetDefine, and then go on through NextGuideStep: isJump is
 * true when the game has done its part and false when a conversation has ended. Steps 401 and 1106
 * hold their conversation back under the status DialogSpecial until PlayAwaitedDialog releases it.
 * After a reconnect the step is checked against the player's progress, and the stage may be ended
 * or started again.
 */
using static Client.EnumGuideFindStatus;
using static Client.EnumNewbieGuide;

namespace Client;

// What the game reports to the steps that wait for it.
public sealed partial class GuideGlobalMediator
{
    public bool IsCreateFramGuide => Step == 104;

    public bool IsTrainSoldier => Step == 204;

    public bool IsWallUpGuide => Step == 304;

    public bool IsFirstGetHeroGuide => Step == 401;

    public bool IsCreateTavern => Step == 406;

    public bool IsTownHallUpGuide => Step == TownHallStep;

    public bool IsScoutCampCreateGuide => Step == 1008;

    public bool IsFogAdventure => Step == 1106;

    /// <summary>
    /// MustWait reads this, so a building step that the player has followed goes to Await and stays
    /// current until OnBuildingLevelUp ends it.
    /// </summary>
    private bool IsBuildingAwaited => IsCreateFramGuide || IsWallUpGuide || IsCreateTavern || IsTownHallUpGuide || IsScoutCampCreateGuide;

    private void OnDialogEnd(Notification notification)
    {
        if (!notification.TryGetBody<int>(out var group))
            Debug("CmdConstant.OnNPCDiaglogEnd 参数 不能为空");
        else if (group > 0 && group == m_targetDefine?.guideDialog)
            NextGuideStep(m_targetDefine, isJump: false);
    }

    private void OnDialogShown()
    {
        // The flag is set just before ShowNPCDiaglog is sent. A HideGuideMask without it leaves
        // the mask up, and a second one has no effect.
        if (!m_isEnterNpcDialog)
            return;

        m_isEnterNpcDialog = false;
        m_guideMaskLayer.OrNull()?.SetActive(false);
    }

    /// <summary>The conversation that has waited for its event. Its end is the step's.</summary>
    private void PlayAwaitedDialog(int step)
    {
        // The status leaves DialogSpecial below, so a repeated event cannot play the conversation
        // twice.
        if (Step != step || m_findStatus != DialogSpecial)
            return;

        m_errands.Stop();
        (m_findStatus, m_isEnterNpcDialog) = (None, true);
        Notify(CmdConstant.ShowNPCDiaglog, m_targetDefine!.guideDialog);
    }

    private void OnTask(TaskInfo task)
    {
        if (m_targetDefine == null || task.taskState != TaskState.received)
            return;

        Debug("完成任务taskId: {0}", task.taskID);
        if (task.taskID == FirstTask && Step == 1109)
            NextGuideStep(m_targetDefine, isJump: true);
    }

    private void OnBuildingLevelUp(long index)
    {
        if (m_targetDefine == null || Town.GetBuildingInfoByindex(index) is not { } building)
            return;

        // A farm that levels up at step 304 fails the guard of its own arm, falls through to the
        // last one and counts there.
        var isAwaited = building.type switch
        {
            EnumCityBuildingType.Farm when IsCreateFramGuide => true,
            EnumCityBuildingType.Tavern when IsCreateTavern => true,
            EnumCityBuildingType.ScoutCamp when IsScoutCampCreateGuide => true,
            _ => IsWallUpGuide || IsTownHallUpGuide,
        };
        Debug("升级建筑: {0}", index);
        if (!isAwaited)
            return;

        // Taken before NextGuideStep, which replaces m_targetDefine and with it the answer.
        var isFarm = IsCreateFramGuide;
        // With isJump false, MustWait would still be true here and the step would go back to
        // waiting.
        NextGuideStep(m_targetDefine, isJump: true);
        if (isFarm)
            Notify(CmdConstant.GuideForceShowResCollect, building);
    }

    private void OnTrainingChanged()
    {
        if (!IsTrainSoldier || !GuideManager.Instance.IsGuideSoldierTrain || !IsTraining)
            return;

        GuideManager.Instance.IsGuideSoldierTrain = false;
        NextGuideStep(m_targetDefine, isJump: true);
    }

    private void OnMonsterFound(long monster)
    {
        // Cleared whatever the step is, so that PointAt can start a new search at step 701.
        m_isSeekingMonster = false;
        if (Step is not (701 or 708))
            return;

        // Stored first, because NextGuideStep begins the following step at once.
        m_targets.Monster = monster;
        NextGuideStep(m_targetDefine, isJump: true);
    }

    private void OnFightEnd()
    {
        // Step 708 outlasts its fight: the end asks for a second monster, and OnMonsterFound then
        // leads on. Step 712 ends with the fight itself.
        if (Step == 708)
            Notify(CmdConstant.GuideSecondSearchMonster);
        else if (Step == 712)
            NextGuideStep(m_targetDefine, isJump: true);
    }

    private void OnFogExplored(bool isUnreachable)
    {
        if (m_targetDefine == null)
            return;

        // The flag falls at whatever step the report comes; PlayAwaitedDialog itself checks for
        // step 1106.
        GuideManager.Instance.IsExploreFogGuide = false;
        if (isUnreachable || m_errands.HasShownScout)
            PlayAwaitedDialog(1106);
    }

    /// <summary>The scout may have arrived while the link was down.</summary>
    private void OnFogBack()
    {
        if (IsFogAdventure && m_errands.HasShownScout && StateOf(FogTask) == TaskState.finished)
            PlayAwaitedDialog(1106);
    }

    /// <summary>What the server has done meanwhile was not announced, and what it was asked for may have got lost.</summary>
    private void OnReconnected()
    {
        if (m_targetDefine == null || !GuideProxy.IsGuideing)
            return;

        // True when the stage's goal has been reached but its completion is not yet recorded.
        var hasHero = !Progress.IsHasCompletedRecord((int)OpenTavernBox) && Progress.IsCompletedByStage(OpenTavernBox);
        if (hasHero)
        {
            UI.s_tavernSummon.Close();
            UI.s_captainSummon.Close();
            EndStage(m_targetDefine.stage);
        }
        else
        {
            // That may settle a claim, and lead on.
            var step = m_targetDefine;
            Notify(CmdConstant.TaskFinishToGuideAfter);
            // If the notification has already led on, m_targetDefine is another step and the old
            // one must not be restarted.
            if (m_targetDefine == step && HasLost(step))
                StartAgain();
        }
    }

    /// <summary>Whether the link has taken what the step needs: the request that it waits for, or its window.</summary>
    private bool HasLost(GuideDefine step) =>
        m_findStatus == None ? m_patience.IsWaiting && Step is not (701 or 708 or 712) : !GuideTargets.HasWindow(step);
}
