/*
 * Checks when windows hide the world and the HUD, how dark masks get their still background
 * picture, and which sounds windows play. The constructor adds the GlobalViewMgrMediator and
 * passes the manager's show and close events on as notifications. State then reads the camera's
 * layer mask, the HUD's alpha and whether the picture is on, in one tuple.
 */
using Engine.UI;

namespace Client.Tests;

public class WorldCoverTests : WindowTest
{
    /// <summary>
    /// Differs from 0, the mask of a hidden world, so a restored camera can be told from a covered
    /// one.
    /// </summary>
    private const int Visible = 5;

    private readonly WorldMainCamera _world;
    /// <summary>
    /// Holds one entry for each picture, so it gives both their number and what the camera drew for
    /// them.
    /// </summary>
    private readonly List<int> _masksAtPictures = [];

    public WorldCoverTests()
    {
        _world = WorldMainCamera.Instance!;
        _world.GetCamera().LayerMask = Visible;
        PostRenderBehaviour.Instance!.PictureTaken += () => _masksAtPictures.Add(_world.GetCamera().LayerMask);
        GlobalBehaviourManger.Instance.AddGlobalMeditor(new GlobalViewMgrMediator(), needUpdate: true);
        Manager.AddShowUIListener(window => Facade.SendNotification(CmdConstant.OnShowUI, window));
        Manager.AddCloseUIListener(window => Facade.SendNotification(CmdConstant.OnCloseUI, window));
    }

    private static CanvasGroup Hud => CoreUtils.uiManager.GetUILayer(UILayer.HUDLayer).Get<CanvasGroup>()!;

    private (int Mask, float Hud, bool Picture) State =>
        (_world.GetCamera().LayerMask, Hud.Alpha, Manager.GetBackgroundRT()!.Enabled);

    [Fact]
    public void Dark_masks_share_one_still_picture_that_is_taken_while_the_world_is_drawn()
    {
        var (full, first) = (Window("Full"), Window("A", mask: EnumMaskStatus.kTouchClose));
        full.CoversWorld = true;
        Manager.ShowUI(full);
        StepUntil(() => full.IsActive);
        // The window is active, yet the world still shows; it goes only during the half second
        // that Settle lets pass.
        Assert.Equal((Visible, 1f, false), State);
        Settle();
        Assert.Equal((0, 0f, false), State);

        Open(first, Window("B", mask: EnumMaskStatus.kOnlyShow));
        Manager.CloseUI(full, IsForceClose: true);
        Manager.CloseUI(first, IsForceClose: true);
        var picture = Manager.GetBackgroundRT()!.Texture;
        // B is still open with its mask, so the picture stays on although the covering window and
        // the first masked one have gone.
        Assert.Equal((0, 0f, true), State);
        // Two masked windows led to a single picture, and the mask was back at 5 for it although
        // it was 0 before and after.
        Assert.Equal([Visible], _masksAtPictures);

        Manager.CloseAll(isForceClose: true);
        Assert.Equal((Visible, 1f, false), State);
        Assert.True(picture!.IsDestroyed);
    }

    [Fact]
    public void The_world_returns_when_a_full_screen_window_is_replaced_or_the_mediator_goes()
    {
        var (loading, login) = (Window("Loading", UI.s_fullWindow), Window("Login"));
        loading.CoversWorld = login.CoversWorld = true;
        Open(loading, Window("Main", UI.s_fullWindow));
        // Main does not cover the world, so its return shows that the replaced Loading no longer
        // counts.
        Assert.Equal((Visible, 1f, false), State);

        Open(login);
        // Login is still open here, so only the mediator's removal can bring the mask back.
        Facade.RemoveMediator(GlobalViewMgrMediator.NameMediator);
        Assert.Equal(Visible, State.Mask);
    }

    [Fact]
    public void A_window_plays_its_binders_sounds_and_some_a_closing_sound_of_their_own()
    {
        var heard = SoundRecorder.Start();
        var mail = Window("Mail");
        mail.OwnCloseSound = "window_email_close";

        Open(mail);
        Manager.CloseUI(mail, IsForceClose: true);

        // The window's own sound comes before the common closing sound and does not replace it.
        Assert.Equal(["Sound_Ui_CommonOpenUi", "window_email_close", "Sound_Ui_CommonCloseUi"], heard);
    }
}
