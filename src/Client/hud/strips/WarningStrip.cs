/*
 * Chooses one warning, shows its button and runs a flash that fits its type.
 * OnWarWarningInfoChanged is the way in: it picks the warning, and StartFlash loads the glow,
 * which RunFlash puts on screen once it arrives. The last index tells whether the button is up to
 * date, the last type whether the flash is. EndFlash forgets the type and removes the glow;
 * ClearWarWarning also hides the button.
 */
using static Client.WarWarningProxy;
using static Client.WarWarningType;

namespace Client;

/// <summary>The button of the warning that matters most, and the glow around the screen that comes with it.</summary>
public sealed class WarningStrip(MainInterfaceView view)
{
    private const int NoWarning = -1;

    private int m_lastWarWarningIndex = NoWarning;

    /// <summary>Of the flash that runs or loads.</summary>
    private WarWarningType m_lastWarWarningType;

    private SceneObject? m_warWarningSplashObject;
    private Timer? m_warWarningTimer;
    /// <summary>
    /// Runs of the clip still to come. Only a flash that is not hostile counts them down.
    /// </summary>
    private int m_warWarningSplashTimes;
    /// <summary>
    /// Number of the latest load, by which an older one is known when it arrives late.
    /// </summary>
    private int m_flashesAsked;

    private static WarWarningProxy Warnings => Proxy<WarWarningProxy>();

    public void OnWarWarningInfoChanged(bool isFirst)
    {
        if (!isFirst && WorldMapLogicMgr.Instance.TroopMgr?.CheckHaveTroopAtkMe() != true)
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpEnd);
        // What the player opened last comes first, then the last warning not ignored, then the
        // last of all.
        if ((Warnings.LastPlayerOpen ?? Warnings.GetLastNotIgnoreWarning() ?? Warnings.GetLastWarning()) is not { } warning)
        {
            ClearWarWarning();
            return;
        }

        // This stands before the comparison of indexes, so that a warning shied while it is on
        // show loses its flash at once. Its button stays.
        if (warning.IsShied)
            EndFlash();
        if (warning.Index == m_lastWarWarningIndex && warning != Warnings.LastPlayerOpen)
            return;

        ShowButton(warning);
        if (warning.IsShied)
            return;

        // Filled up even if the flash is not restarted, so one that is already running goes on for
        // the full number again.
        m_warWarningSplashTimes = Data.Config.reinforceTips;
        if (IsNeedBreakLastWarning(warning))
            StartFlash(warning.WarningType);
    }

    /// <summary>The server sends what still holds when the link is back.</summary>
    public void OnNetWorkReconnecting()
    {
        // Must be read before ClearWarWarning, which resets the type.
        if (IsHostile(m_lastWarWarningType))
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpEnd);
        Warnings.Clear();
        ClearWarWarning();
    }

    /// <summary>
    /// A hostile flash is not restarted by another hostile warning, only replaced by one that is
    /// not. Any other flash gives way to every different type.
    /// </summary>
    private bool IsNeedBreakLastWarning(WarWarningData warning) =>
        IsHostile(m_lastWarWarningType) ? !IsHostile(warning.WarningType) : warning.WarningType != m_lastWarWarningType;

    private void ShowButton(WarWarningData warning)
    {
        m_lastWarWarningIndex = warning.Index;
        view.m_pl_warn.SetVisible(true);
        // LeaveRoomFor reads whether the button is active, so the button has to be switched first,
        // here and in ClearWarWarning.
        view.m_UI_Pop_MailGetNew.LeaveRoomFor(view.m_pl_warn.Object);
        var icon = WarWarningProxy.GetWarningSkinName(warning.WarningType, warning.WarData?.IsRally == true);
        ClientUtils.LoadSprite(view.m_UI_Model_Warning.m_UI_Model_Warning_PolygonImage, icon);
        view.m_UI_10071.m_img_circle_PolygonImage.Color =
            view.m_UI_10071.m_img_circle01_PolygonImage.Color = WarWarningProxy.GetWarningEffectColor(warning.WarningType);
    }

    private void StartFlash(WarWarningType type)
    {
        m_lastWarWarningType = type;
        var asset = type switch
        {
            Scout or War => "UE_IF_WarnFlash_1",
            Reinforce => "UE_IF_WarnFlash_2",
            Transport => "UE_IF_WarnFlash_3",
            _ => null,
        };
        if (asset == null)
            return;

        var number = ++m_flashesAsked;
        CoreUtils.assetService.Instantiate(asset, flash =>
        {
            // A load is kept only if no later one was asked for and the flash was not ended
            // meanwhile. If the first arrives after the second was requested, 1 is not 2 and it is
            // destroyed.
            if (number == m_flashesAsked && m_lastWarWarningType != None && view.gameObject.Exists())
                RunFlash(flash, type);
            else
                CoreUtils.assetService.Destroy(flash);
        });
    }

    private void RunFlash(SceneObject flash, WarWarningType type)
    {
        // Not EndFlash, which would also forget the type that StartFlash has just noted.
        ClearWarWarningFlash();
        m_warWarningSplashObject = flash;
        flash.SetParent(view.gameObject);
        flash.SetAsFirstSibling();
        if (IsHostile(type))
        {
            AudioManager.Instance.PlaySound(AudioEvent.AttackByEnemy);
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpStart);
            return;
        }

        // Ticks once per run of the first clip. A hostile flash has returned above, so it gets no
        // timer and stays until it is ended or replaced.
        m_warWarningTimer = Timer.Start(flash.Get<Animator>()!.Clips!.Clips[0].Length, CountRepeat, looped: true, owner: flash);
    }

    private void CountRepeat()
    {
        // With 3 at the start the flash ends after the third run.
        if (--m_warWarningSplashTimes == 0)
            EndFlash();
    }

    private void ClearWarWarning()
    {
        // Without this the same warning, coming back later, would count as already shown.
        m_lastWarWarningIndex = NoWarning;
        view.m_pl_warn.SetVisible(false);
        view.m_UI_Pop_MailGetNew.LeaveRoomFor(view.m_pl_warn.Object);
        EndFlash();
    }

    private void EndFlash()
    {
        m_lastWarWarningType = None;
        ClearWarWarningFlash();
    }

    private void ClearWarWarningFlash()
    {
        m_warWarningTimer?.Cancel();
        if (m_warWarningSplashObject.Exists())
            CoreUtils.assetService.Destroy(m_warWarningSplashObject);
        m_warWarningSplashObject = null;
    }
}
