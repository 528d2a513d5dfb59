/*
 * Runs the video in its window and brings its three outcomes together. InitData reports the
 * beginning and starts the player; finishing, failing and skipping all lead to End, which lets
 * just the first through, reports it, runs PlayEndCallback and plays a sound. WinClose stops the
 * player.
 */
namespace Client;

/// <summary>Plays the opening film, and hands over once: at its end, after a fault, or when the player skips it.</summary>
public sealed class UI_Win_PlayCGMediator(SceneObject go) : WindowMediator<UI_Win_PlayCGView>(go)
{
    private const string EndSound = "ui_cgvideoend", SkipSound = "ui_cgvideoskip";

    private bool m_isTriggerEndCallback;

    private PlayCGParam? Param => view.data as PlayCGParam;

    public override void WinClose()
    {
        Afterglow.Leave();
        VideoPlayerHelper.Instance?.Stop();
    }

    protected override void InitData()
    {
        Track(EnumEventTracking.cg_begin);
        view.m_btn_skip_GameButton.SetVisible(Param?.IsAllowSkip == true);
        if (Param != null)
            VideoPlayerHelper.Instance?.Play(view.m_pl_video_RawImage, OnPlayFinish, OnPlayError);
    }

    protected override void BindUIEvent() => view.m_btn_skip_GameButton.OnClick(OnClickSkip);

    private static void Track(EnumEventTracking step) => Notify(CmdConstant.EventTracking, new EventTrackingData(step));

    private void OnPlayFinish() => End(EnumEventTracking.cg_end, EndSound);

    /// <summary>
    /// A fault is reported as cg_end, like a normal end, and the callback still runs.
    /// </summary>
    private void OnPlayError() => End(EnumEventTracking.cg_end, EndSound);

    private void OnClickSkip() => End(EnumEventTracking.cg_skip, SkipSound);

    private void End(EnumEventTracking way, string sound)
    {
        if (m_isTriggerEndCallback)
            return;

        // Raised before the callback, which is the caller's code: whatever it sets off that comes
        // back to End is turned away.
        m_isTriggerEndCallback = true;
        Track(way);
        Param?.PlayEndCallback?.Invoke();
        AudioManager.Instance.PlaySound(sound);
    }
}
