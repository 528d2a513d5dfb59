using Engine.UI;

namespace Client;

/// <summary>
/// A small spinner on the control whose tap asks the server something, once the answer has kept the player waiting. For what is agreed to
/// in a question that is the control which has brought the question up. Where it has gone with its tap, the spinner turns in that place,
/// below whatever question comes next.
/// </summary>
internal sealed class WaitingMark
{
    public const double PatienceSeconds = 0.3;

    private const string Template = "UI_Common_Waiting";

    private static readonly List<WaitingMark> s_waiting = [];

    private readonly Handle m_control;

    /// <summary>Where the control was tapped; null if it has not been, and may be on a page that is hidden.</summary>
    private readonly Vector3? m_place;

    private readonly UIInfo? m_window = CoreUtils.uiManager.Newest;
    private readonly Timer m_patience;
    private SceneObject? m_spinner;
    private int m_waits = 1;

    static WaitingMark() => GameLoop.Resetting += s_waiting.Clear;

    private WaitingMark(SceneObject control, Vector3? place)
    {
        (m_control, m_place) = (new Handle(control), place);
        m_patience = Timer.Start(PatienceSeconds, () => CoreUtils.assetService.Instantiate(Template, Show), realTime: true);
    }

    /// <summary>The control has gone, as with its window.</summary>
    public bool IsGone => m_control.As<SceneObject>() == null;

    /// <summary>
    /// None if nobody is tapping a control: what the game asks by itself keeps nobody waiting. Further orders of the same control share one.
    /// </summary>
    public static WaitingMark? ForTap() =>
        Tap.Current.Control is { } control && control.Get<IBackgroundCatcher>() == null ? On(control, isTapped: true) : null;

    public static WaitingMark? On(SceneObject control, bool isTapped = false)
    {
        if (control.Rect() is not { } rect)
            return null;

        var mark = s_waiting.Find(other => other.m_control.As<SceneObject>() == control);
        if (mark == null)
            s_waiting.Add(mark = new WaitingMark(control, isTapped ? MiddleOf(rect) : null));
        else
            mark.m_waits++;
        return mark;
    }

    public void End()
    {
        if (--m_waits > 0)
            return;

        s_waiting.Remove(this);
        m_patience.Cancel();
        if (m_spinner.Exists())
            CoreUtils.assetService?.Destroy(m_spinner);
    }

    private static Vector3 MiddleOf(RectTransform widget) => widget.LocalToWorld(widget.Rect.Center);

    private void Show(SceneObject spinner)
    {
        var control = m_control.As<SceneObject>() is { } found && (found.ActiveInHierarchy || m_place == null) ? found : null;
        if (m_waits <= 0 || (control == null && m_place == null))
        {
            CoreUtils.assetService.Destroy(spinner);
            return;
        }

        m_spinner = spinner;

        // Once the player has left the window, it must not turn on a button of the next one.
        var layer = CoreUtils.uiManager.Newest == m_window ? UILayer.TipLayer : UILayer.FullViewLayer;
        spinner.SetParent(control ?? CoreUtils.uiManager.GetUILayer(layer).Object);
        if (control == null)
            spinner.SetAsFirstSibling();
        spinner.LocalScale = Vector3.One * (control?.Rect() is { } rect ? Math.Min(1, rect.Height / spinner.Rect()!.Height) : 1);
        spinner.Position = control?.Rect() is { } widget ? MiddleOf(widget) : m_place!.Value;
    }
}
