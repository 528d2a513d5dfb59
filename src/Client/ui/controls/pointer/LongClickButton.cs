using Engine.UI;

namespace Client;

/// <summary>Fires an action after its widget has been held for a while, and then at a steady rate while the hold lasts.</summary>
public class LongClickButton : PressAnimation, IPressTarget, IReleaseTarget, IClickTarget, ITapRelay
{
    /// <summary>Seconds of holding before the first firing.</summary>
    public float reqHoldTimeFristTime;

    /// <summary>Seconds between further firings; 0 or less fires once a press.</summary>
    public float reqHoldTimeOtherTime;

    public Action? action;

    /// <summary>Called on release, if the action has fired.</summary>
    public Action? releaseAction;

    /// <summary>Whether events are still handed on after the action has fired.</summary>
    public bool IsPassAfterLongClick;

    private bool m_pointerDown;
    private float m_pointerDownTimer;
    private bool m_isOtherDown;

    /// <summary>What lies beneath and has taken the press.</summary>
    private SceneObject? m_pressedBeneath;

    public void Reset()
    {
        m_pointerDown = false;
        m_pointerDownTimer = 0;
    }

    public void OnPointerDown(PointerEvent e)
    {
        m_isOtherDown = false;
        m_pointerDown = true;
        ani?.Play(DownName);
        m_pressedBeneath = PassOn(UIEventKind.Press, e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        // First, so that a failing listener cannot leave the action repeating.
        Reset();
        if (m_isOtherDown)
            releaseAction?.Invoke();
        ani?.Play(UpName);
        if (m_isOtherDown && !IsPassAfterLongClick)
            LiftBeneath(e);
        else
            PassOn(UIEventKind.Release, e);
    }

    public void OnPointerClick(PointerEvent e) => PassOn(UIEventKind.Click, e);

    public SceneObject? TakerAt(Vector2 point)
    {
        if (!IsPassEvent)
            return null;

        using var lease = PooledList.Rent(out List<UIHit> hits);
        UIRaycast.All(point, hits);
        return hits is [_, { Object: { } beneath }, ..] && beneath != Object && beneath.Get<GameButton>() != null ? beneath : null;
    }

    // No release reaches a widget that is parked or switched off under the finger.
    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        if (!IsRunning)
            Reset();
    }

    protected override void OnUpdate()
    {
        if (!m_pointerDown)
            return;

        m_pointerDownTimer += Time.Delta;
        if (m_pointerDownTimer <= (m_isOtherDown ? reqHoldTimeOtherTime : reqHoldTimeFristTime))
            return;

        m_isOtherDown = true;
        m_pointerDownTimer = 0;
        m_pointerDown = reqHoldTimeOtherTime > 0;
        action?.Invoke();
    }

    /// <summary>The button beneath gets no release after a hold, yet must not go on looking pressed.</summary>
    private void LiftBeneath(PointerEvent e)
    {
        m_pressedBeneath.OrNull()?.Get<GameButton>()?.OnPointerUp(e);
        m_pressedBeneath.OrNull()?.Get<ButtonAnimation>()?.OnPointerUp(e);
    }

    /// <returns>What has got the event.</returns>
    private SceneObject? PassOn(UIEventKind kind, PointerEvent e)
    {
        if (m_isOtherDown && !IsPassAfterLongClick)
            return null;

        var beneath = TakerAt(e.Position);
        if (beneath != null)
            UIEvents.Send(beneath, kind, e);
        return beneath;
    }
}
