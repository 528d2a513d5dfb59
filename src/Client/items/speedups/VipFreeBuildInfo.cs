/*
 * Keeps the button over one building in step with its work, showing it once no more than the free
 * time is left. CheckState enters the state for the wait and may start a timer; Enter sets the
 * state, switches the button and notifies of its coming and going. CreateUI can run before or
 * after that, as the finished element takes on the current state.
 */
namespace Client;

public enum VipFreeBuildState
{
    IdleToBuild,
    WaitToShow,
    Using,

    /// <summary>The building's menu is open.</summary>
    ForceHide,
}

/// <summary>The button over one building that finishes its work for free.</summary>
public sealed class VipFreeBuildInfo(long buildIndex)
{
    private const float FarthestZoom = 270;

    private Timer? m_waitShowTimer;
    private HUDUI? m_hud;

    public VipFreeBuildState State { get; private set; }

    public bool IsShow => State == VipFreeBuildState.Using;

    /// <summary>
    /// Also false when the building's object has gone while the element is not yet disposed.
    /// </summary>
    public bool IsInstantiate => m_hud is { bDispose: false } && m_hud.targetObj.Exists();

    /// <param name="waitTime">The seconds until no more than the free time is left.</param>
    public void CheckState(long waitTime)
    {
        // Enter cancels the running timer, so it must come before the new one starts. A wait of 0
        // shows the button at once.
        Enter(waitTime < 1 ? VipFreeBuildState.Using : VipFreeBuildState.WaitToShow);
        if (State == VipFreeBuildState.WaitToShow)
            m_waitShowTimer = Timer.Start(waitTime, () => Enter(VipFreeBuildState.Using), realTime: true);
    }

    public void FinishBuild() => Enter(VipFreeBuildState.IdleToBuild);

    public void ForceHide() => Enter(VipFreeBuildState.ForceHide);

    public void CreateUI(SceneObject target, Action tapped)
    {
        m_hud?.Close();
        m_hud = HUDUI.Register(UI_Pop_VipFreeAddSpeedView.VIEW_NAME, typeof(UI_Pop_VipFreeAddSpeedView), HUDLayer.city_top, target)
            .SetCameraLodDist(0, FarthestZoom)
            .SetScaleAutoAnchor(true)
            .SetInitCallback(hud =>
            {
                ((UI_Pop_VipFreeAddSpeedView)hud.gameView!).m_btn_vip_GameButton.OnClick(tapped);
                ApplyState();
            })
            .Show();
    }

    public void Remove()
    {
        // Otherwise the timer could still enter Using and announce a button that has gone.
        m_waitShowTimer?.Cancel();
        m_hud?.Close();
    }

    private void Enter(VipFreeBuildState state)
    {
        // Read before the state changes, so that entering Using twice announces nothing the second
        // time.
        var wasShown = IsShow;
        m_waitShowTimer?.Cancel();
        State = state;
        ApplyState();
        if (wasShown && !IsShow)
            Notify(CmdConstant.CloseVipFreeBuild);
        if (wasShown || !IsShow)
            return;

        Notify(CmdConstant.VipFreeBuildStateChange);
        Notify(CmdConstant.ShowVipFreeBuild, buildIndex);
    }

    // The element itself is switched by the zoom, so the state switches its content.
    private void ApplyState()
    {
        if (m_hud?.gameView is UI_Pop_VipFreeAddSpeedView view && view.gameObject.Exists())
            view.m_pl_vip_LevelDetailCityHUD.SetVisible(IsShow);
    }
}
