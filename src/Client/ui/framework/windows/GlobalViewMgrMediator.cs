using Engine.UI;

namespace Client;

/// <summary>
/// Stops the world and the HUD from being drawn behind full-screen windows and dark masks; the latter get a still picture of the world
/// instead. Also plays the closing sounds that a few windows have.
/// </summary>
public sealed class GlobalViewMgrMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalViewMgrMediator);

    private readonly List<UIInfo> m_showViews = [];
    private readonly List<UIInfo> m_halfViews = [];
    private WorldMainCamera? m_world;
    private int m_cullingMask;
    private CanvasGroup? m_hudLayer;
    private bool m_isCovered;
    private Vector2 m_pictureSize;

    /// <summary>The world is being built anew.</summary>
    private bool m_isWorldHeld;

    /// <summary>While the world is being built there is nothing to take another of.</summary>
    private bool IsPictureOutgrown => m_pictureSize != Screen.Size && !m_isWorldHeld;

    private bool IsCovered =>
        m_halfViews.Count > 0 || m_isWorldHeld || m_showViews.Exists(window => window.gameView is not { IsOpening: true });

    private Camera? WorldCamera => m_cullingMask != 0 ? m_world?.GetCamera().OrNull() : null;

    public override void OnRemove()
    {
        m_showViews.Clear();
        WorldCamera?.LayerMask = m_cullingMask;
        if (m_isWorldHeld && !CoreUtils.IsClearCore && CoreUtils.uiManager.GetBackgroundRT() is { } background)
            RemoveStillPicture(background);
        base.OnRemove();
    }

    /// <summary>
    /// The world goes when a window has covered it and is back as soon as that begins to fade. Its picture follows the size of the screen.
    /// </summary>
    public override void Update()
    {
        if (m_showViews.RemoveAll(IsLeaving) + m_halfViews.RemoveAll(IsLeaving) > 0 || (m_halfViews.Count > 0 && IsPictureOutgrown)
            || m_isCovered != IsCovered)
            CheckWorldCameraState();
        if (m_isCovered)
            m_hudLayer?.Alpha = Math.Max(m_hudLayer.Alpha - Time.UnscaledDelta / WindowMasks.FadeSeconds, 0);
    }

    /// <summary>Leaves a picture of the world on the screen, which is about to be cleared, until the player's city stands again.</summary>
    public void HoldWorld()
    {
        // It has put the world away.
        CoreUtils.uiManager.CloseUI(UI.s_TDBattle, IsForceClose: true);
        m_isWorldHeld = true;
        CheckWorldCameraState();
    }

    protected override void Listen()
    {
        On(CmdConstant.OnShowUI, OnShown);
        On(CmdConstant.OnCloseUI, OnClosed);
        On(CmdConstant.CreateCityDone, OnCityStands);
    }

    protected override void InitData()
    {
        m_world = WorldMainCamera.Instance;
        m_cullingMask = m_world?.GetCamera().LayerMask ?? 0;
        m_hudLayer = CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Get<CanvasGroup>();
    }

    private static bool IsGone(UIInfo window) => window.View is null or { isDestroyed: true };

    private static bool IsLeaving(UIInfo window) => window.IsClosing || IsGone(window);

    private void OnShown(UIInfo window)
    {
        // A window that this one has replaced in its layer went without a closing event.
        var changed = m_showViews.RemoveAll(IsGone) + m_halfViews.RemoveAll(IsGone) > 0;
        if ((window.CoversWorld || window.gameView is { IsFullScreen: true }) && !m_showViews.Contains(window))
        {
            m_showViews.Add(window);
            changed = true;
        }

        if (window.maskStatus == EnumMaskStatus.kOnlyShow
            || (window.maskStatus == EnumMaskStatus.kTouchClose && !m_halfViews.Contains(window)))
        {
            m_halfViews.Add(window);
            changed = true;
        }

        if (changed)
            CheckWorldCameraState();
    }

    private void OnClosed(UIInfo window)
    {
        if (m_showViews.Remove(window) | m_halfViews.Remove(window) || window.maskStatus == EnumMaskStatus.kOnlyShow)
            CheckWorldCameraState();
        if (window.OwnCloseSound is { } sound)
            ControlSounds.Play(sound);
    }

    private void OnCityStands(long owner)
    {
        if (!m_isWorldHeld || owner != Proxy<PlayerProxy>().Rid)
            return;

        Afterglow.Leave();
        m_isWorldHeld = false;
        CheckWorldCameraState();
    }

    /// <summary>Stops drawing the world while a window covers it.</summary>
    private void CheckWorldCameraState()
    {
        if (CoreUtils.IsClearCore || WorldCamera is not { } camera)
            return;

        // The picture needs the world drawn, also when a full-screen window has hidden it before.
        camera.LayerMask = m_cullingMask;
        if (CoreUtils.uiManager.GetBackgroundRT() is { } background)
            UpdateStillPicture(background);

        m_isCovered = IsCovered;
        camera.LayerMask = m_isCovered ? 0 : m_cullingMask;
        if (!m_isCovered)
            m_hudLayer?.Alpha = 1;
    }

    private void UpdateStillPicture(RawImage background)
    {
        if (m_halfViews.Count == 0 && !m_isWorldHeld)
        {
            RemoveStillPicture(background);
        }
        else if (!background.Enabled || IsPictureOutgrown)
        {
            m_pictureSize = Screen.Size;
            background.Texture?.Destroy();
            background.Texture = PostRenderBehaviour.Instance?.GetPreviousRT();
            background.Enabled = true;
        }
    }

    private static void RemoveStillPicture(RawImage background)
    {
        background.Texture?.Destroy();
        background.Texture = null;
        background.Enabled = false;
    }
}
