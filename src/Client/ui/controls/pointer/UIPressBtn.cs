using Engine.UI;

namespace Client;

/// <summary>Calls back when its widget has been held for a time, and keeps the terrain from taking the same touch.</summary>
public class UIPressBtn : Component, IPressTarget, IReleaseTarget, IExitTarget
{
    public Action? OnPointUpCallback;

    /// <summary>Whether the press also reaches the catcher of the map's touches.</summary>
    public bool IsPassEvent;

    private Timer? m_timerPress;
    private Action? m_pressCallback;
    private float m_tims;

    /// <summary>True from the end of the hold time until the pointer is lifted or leaves.</summary>
    public bool isPress { get; private set; }

    /// <param name="times">The hold time in seconds.</param>
    /// <param name="isBgActived">Whether the press also reaches the map.</param>
    public void Register(float times, bool isBgActived = false)
    {
        m_tims = times;
        IsPassEvent = isBgActived;
    }

    public void AddPressClick(Action? callback) => m_pressCallback += callback;

    public void RemovePressClick(Action? callback) => m_pressCallback -= callback;

    public void RemoveAllPressClick() => m_pressCallback = null;

    public void OnPointerDown(PointerEvent e)
    {
        CoreUtils.inputManager?.SetIgnoreTouchTerrain(true);
        m_timerPress?.Cancel();
        if (IsPassEvent)
            UIEvents.Send(InputHandler.Instance?.Object, UIEventKind.Press, e);
        m_timerPress = Timer.Start(m_tims, OnHeld, owner: this);
    }

    public void OnPointerUp(PointerEvent e)
    {
        EndHold();
        OnPointUpCallback?.Invoke();
    }

    public void OnPointerExit(PointerEvent e)
    {
        EndHold();
        CoreUtils.inputManager?.SetIgnoreTouchTerrain(false);
    }

    // No release reaches a widget that is parked or switched off under the finger.
    protected override void OnRunningChanged()
    {
        if (!IsRunning)
            EndHold();
    }

    private void OnHeld()
    {
        isPress = true;
        m_pressCallback?.Invoke();
    }

    private void EndHold()
    {
        isPress = false;
        m_timerPress?.Cancel();
    }
}
