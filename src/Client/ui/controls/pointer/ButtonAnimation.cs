using Engine.UI;

namespace Client;

/// <summary>Plays a button's press and release clips, unless the button is disabled.</summary>
public class ButtonAnimation : PressAnimation, IPressTarget, IReleaseTarget, IClickTarget
{
    private GameButton? mButton;
    private bool mStopUpAni;

    private bool IsButtonOff => mButton != null && !(mButton.Enabled && mButton.IsInteractable());

    /// <summary>From now on a click cuts the release clip short.</summary>
    public void StopUpAni() => mStopUpAni = true;

    public void StartUpAni() => mStopUpAni = false;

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

        if (mStopUpAni)
            Rewind(UpName);
        PassOn(UIEventKind.Click, e);
    }

    protected override void OnStart()
    {
        base.OnStart();
        mButton = Get<GameButton>();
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
