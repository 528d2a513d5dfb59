/*
 * Keeps a frame and a hand on a target that may move. Init takes each request, from the window's
 * data or a later ShowFinger, and either stores the target or refuses it. LateUpdate then repeats
 * Follow while a target is stored. A timer, a released touch or the start of a function guide
 * closes the window.
 */
using Engine.UI;

namespace Client;

/// <summary>Frames a widget or an object of the world, points at it and follows it. Touches pass through.</summary>
public sealed class FingerMediator(SceneObject go) : WindowMediator<FingerView>(go)
{
    private const float LifeSeconds = 5;
    /// <summary>
    /// A request accepted within this time keeps the window open, because Init cancels the pending
    /// close.
    /// </summary>
    private const float RefusalSeconds = 0.02f;

    private static readonly Vector2 s_worldFrameSize = new(100);

    private FingerTargetParam? m_target;
    private Timer? m_end;

    private double m_shownTime;

    /// <summary>The tap that has called the finger may end only now, or be a double click. It must not send the finger away.</summary>
    private bool IsCallingClick => Time.UnscaledNow - m_shownTime < PointerEvent.DoubleClickSeconds;

    /// <summary>Once the clips have moved the target.</summary>
    public override void LateUpdate()
    {
        if (m_target == null)
            return;

        Follow(m_target);
        if (m_target.IsClickClose && Input.PointerReleased && !IsCallingClick)
            Close();
    }

    protected override void Listen()
    {
        On(CmdConstant.ShowFinger, Init);
        On(CmdConstant.FuncGuildStatusChange, GiveWayToGuide);
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        view.m_pl_content.SetVisible(false);
        Init(view.data as FingerTargetParam);
    }

    private void GiveWayToGuide()
    {
        if (FuncGuideProxy.IsFuncGuiding)
            Close();
    }

    private void Init(FingerTargetParam? target)
    {
        if (target == null)
            return;

        // The timer of the previous request would otherwise close the window early on the new
        // target.
        m_end?.Cancel();
        m_target = target.AreaTarget.Exists() && !FuncGuideProxy.IsFuncGuiding ? target : null;
        view.m_pl_content.SetVisible(m_target != null);
        if (m_target == null)
        {
            m_end = After(RefusalSeconds, Close);
            return;
        }

        if (target.IsAutoClose)
            m_end = After(LifeSeconds, Close);

        m_shownTime = Time.UnscaledNow;
        // With a FingerPlace this alone sets the hand's rotation, since Follow then skips
        // PointingHand.Place.
        PointingHand.Turn(view.m_pl_arrow, view.m_pl_arrow_rotation, target.ArrowDirection);
        Follow(target);
    }

    /// <summary>Where the target has gone, the finger stays.</summary>
    private void Follow(FingerTargetParam target)
    {
        if (target.AreaTarget.OrNull() is not { } thing)
            return;

        var widget = target.NodeType == FingerTargetParam.Widget ? thing.Get<RectTransform>() : null;
        var camera = widget != null ? CoreUtils.uiManager.GetUICamera() : WorldMainCamera.Instance?.GetCamera();
        var frame = view.m_img_target_PolygonImage.RectTransform;
        // The target's position is that of its pivot, so the frame must share the pivot to cover
        // the widget.
        frame.Pivot = widget?.Pivot ?? new Vector2(0.5f);
        // AreaRect wins over everything. Otherwise a widget of 200 by 80 with a ScaleSize of (1.5,
        // 1) gets 300 by 80, and without a widget the size is 100 by 100.
        frame.Size =
            target.IsUseRect ? target.AreaRect : widget?.Size * (target.IsScale ? target.ScaleSize : Vector2.One) ?? s_worldFrameSize;
        frame.AnchoredPosition = UIHelper.LocalPointOf(thing.Position, camera, view.m_pl_content);
        // Measured from the pivot: in a 200 by 80 frame with a centred pivot, a share of (1, 0)
        // puts the hand at (100, -40) from the frame's position.
        if (target.FingerPlace is { } share)
            view.m_pl_arrow.AnchoredPosition = frame.AnchoredPosition + (frame.Size * (share - frame.Pivot));
        else
            PointingHand.Place(view.m_pl_arrow, view.m_pl_arrow_rotation, frame, target.ArrowDirection);
    }
}
