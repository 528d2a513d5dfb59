using Engine.UI;

namespace Client;

/// <summary>Plays a button's press and release clips, unless the button is disabled.</summary>
public class ButtonAnimation : PressAnimation, IPressTarget, IReleaseTarget, IClickTarget
{
    private GameButton? m_button;
    private bool m_stopUpAni;

    private bool IsButtonOff => m_button != null && !(m_button.Enabled && m_button.CanBePressed);

    /// <summary>From now on a click cuts the release clip short.</summary>
    public void StopUpAni() => m_stopUpAni = true;

    public void StartUpAni() => m_stopUpAni = false;

    public void OnPointerDown(PointerEvent e)
    {
        if (IsButtonOff)
            return;

        ani?.Play(DownName);
        PassOn(UIEventKind.Press, e);
    }

    public void OnPointerUp(PointerEvent e)
    {
        // A button that was disabled under the finger must not stay pressed in.
        if (!IsButtonOff || Squeeze != 1)
            ani?.Play(UpName);
        if (!IsButtonOff)
            PassOn(UIEventKind.Release, e);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (IsButtonOff)
            return;

        if (m_stopUpAni)
            Rewind(UpName);
        PassOn(UIEventKind.Click, e);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_button = Get<GameButton>();
    }

    private void PassOn(UIEventKind kind, PointerEvent e)
    {
        if (!IsPassEvent)
            return;

        using var lease = PooledList.Rent(out List<UIHit> hits);
        UIRaycast.All(e.Position, hits);
        foreach (var hit in hits)
        {
            if (hit.Object != e.Hit.Object && hit.Object?.Get<ButtonAnimation>() == null)
                UIEvents.Send(hit.Object, kind, e);
        }
    }
}
