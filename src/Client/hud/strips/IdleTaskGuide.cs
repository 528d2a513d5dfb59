/*
 * Adds up quiet time and opens a guide window on the first row of the task list once the
 * configured time is reached. The caller feeds ExcuteIdleMainTaskGuide with elapsed seconds, or
 * skips the wait with FirstLoadShowMainTaskGuide. While the guide is up no time is counted, until
 * HideIdleMainTaskGuide clears the flag.
 */
namespace Client;

/// <summary>Points a newcomer to the first task when he has done nothing for a while and nothing else goes on.</summary>
public sealed class IdleTaskGuide(TaskStrip tasks, MainModules modules, MainButtons buttons)
{
    private float m_idleTime;

    public bool IsIdleMainTaskGuide { get; private set; }

    public void ExcuteIdleMainTaskGuide(float seconds)
    {
        // Quiet time must be unbroken: one failed check sets it back to 0. With a limit of 10 and
        // steps of 1, the tenth quiet step in a row triggers the guide.
        m_idleTime = !IsIdleMainTaskGuide && CheckIsCanTriggerIdleMainTaskGuide() ? m_idleTime + seconds : 0;
        // The test for more than 0 keeps a configured time of 0 from triggering while the
        // conditions fail.
        if (m_idleTime > 0 && m_idleTime >= Data.Config.remindActivityTime)
            TriggerIdleMainTaskGuide();
    }

    public void FirstLoadShowMainTaskGuide()
    {
        if (!IsIdleMainTaskGuide && CheckIsCanTriggerIdleMainTaskGuide())
            TriggerIdleMainTaskGuide();
    }

    public void HideIdleMainTaskGuide()
    {
        IsIdleMainTaskGuide = false;
        CoreUtils.uiManager.CloseUI(UI.s_selfDefineGuide, IsForceClose: true);
    }

    /// <summary>Whether the hand must go now. Its window asks in every frame.</summary>
    public bool CheckinIsTerruptionBreak() => !IsQuiet(windows: 2);

    /// <summary>
    /// A transport in view is enough, but an army in view must also be moving or fighting.
    /// </summary>
    private static bool IsTroopMoveOrFinght() => Proxy<TroopProxy>().GetAllTroopCount() > 0
        && (Proxy<TransportProxy>().GetAllTransportInfos().Exists(MarchStrip.IsInView)
            || Proxy<TroopProxy>().GetPlayerArmys().Exists(army => MarchStrip.IsInView(army)
                && TroopHelp.GetTroopState(army.armyStatus) is ENMU_FORMATION_STATE.MOVE or ENMU_FORMATION_STATE.FIGHT));

    /// <summary>
    /// One window is allowed before the start, but two in CheckinIsTerruptionBreak, as the guide's
    /// own window is then open too.
    /// </summary>
    private bool CheckIsCanTriggerIdleMainTaskGuide() => tasks.HasMainTask && !tasks.IsFirstUnderWay && !buttons.isTaskAniOn
        && IsMainTaskExposure() && WorldMainCamera.Instance?.IsAutoMoving() != true && IsQuiet(windows: 1);

    /// <summary>
    /// The first row must exist, be active and not be scrolled away; an offset of up to 1 still
    /// counts as the top.
    /// </summary>
    private bool IsMainTaskExposure() =>
        tasks.List.GetItemByIndex(0)?.go.OrNull() is { Active: true } && tasks.List.listContainer!.AnchoredPosition.Y <= 1;

    /// <param name="windows">How many may be on the screen, the main screen included.</param>
    private bool IsQuiet(int windows) => Proxy<PlayerProxy>().Level < Data.Config.remindActivityLimit
        && !Proxy<ScrollMessageProxy>().IsBackStage && modules.Shown[EnumMainModule.HotTask] && !Input.PointerPressed
        && !GuideLimits.HoldsBackNews && !UI.s_funcGuide.IsOpen && UIHelper.CountWindowsOnScreen() <= windows && !IsTroopMoveOrFinght();

    private void TriggerIdleMainTaskGuide()
    {
        m_idleTime = 0;
        IsIdleMainTaskGuide = true;
        UI.s_selfDefineGuide.Show(new SelfGuideListType(tasks.List, index: 0));
    }
}
