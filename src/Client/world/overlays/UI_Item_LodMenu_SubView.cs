/*
 * Ties four toggles to four map overlays and their legends. BindEvent fills m_layers first and
 * then subscribes to the notifications. A change of toggle, view, alliance or bookmarks ends in
 * Refresh, which hands each overlay its on or off state, while a changed cave or village only has
 * its one icon redressed. m_isShown keeps the menu's last state for refreshes that do not bring
 * one.
 */
using Engine.UI;

namespace Client;

/// <summary>The switches of the far map's four overlays, of which at most one is on, each with its legend.</summary>
public partial class UI_Item_LodMenu_SubView
{
    /// <summary>
    /// These three are fields because notifications reach them later; the resource overlay is held
    /// by its layer alone.
    /// </summary>
    private readonly AllianceOverlay m_alliance = new();
    private readonly ExploreOverlay m_explore = new();
    private readonly BookmarkOverlay m_bookmarks = new();
    private Layer[] m_layers = [];
    private bool m_isShown;

    /// <summary>At each change of the view, and when the menu comes or goes.</summary>
    public void Refresh(bool isShown)
    {
        m_isShown = isShown;
        foreach (var layer in m_layers)
            layer.Overlay.Show(isShown && layer.Switch.IsOn);
    }

    public void OnCaveVillageChanged(long id) => m_explore.Redress(id);

    protected override void BindEvent()
    {
        InitLodMenu();
        RenewOn([CmdConstant.AllianceEixt, CmdConstant.RefreshGuildMemberPosView, CmdConstant.RefreshGuildResCenterPosView,
            CmdConstant.DeleteMiniMapGuildMemberPos], m_alliance);
        RenewOn([CmdConstant.MapMarkerInfoChangedFromOwner], m_bookmarks);
        SubViewManager.Instance.AddListener([CmdConstant.VillageCavesChange], gameObject,
            note => OnCaveVillageChanged(note.BodyAs<long>()));
    }

    private void InitLodMenu()
    {
        m_layers =
        [
            new(LodMenuToggle.Alliance, m_UI_Modle_Ck_guild.m_UI_Model_Ck_MainIFLod_GameToggle, m_img_typeGuild, m_alliance),
            new(LodMenuToggle.Explore, m_UI_Modle_Ck_explore.m_UI_Model_Ck_MainIFLod_GameToggle, m_img_typeExplore, m_explore),
            new(LodMenuToggle.Resoureces, m_UI_Modle_Ck_res.m_UI_Model_Ck_MainIFLod_GameToggle, m_img_typeRes, new ResourceOverlay()),
            new(LodMenuToggle.Markers, m_UI_Modle_Ck_mark.m_UI_Model_Ck_MainIFLod_GameToggle, m_img_typeMark, m_bookmarks),
        ];
        foreach (var layer in m_layers)
        {
            // Reset before the listener is added, so that the reset is not announced.
            layer.Switch.IsOn = false;
            layer.Switch.ValueChanged.AddListener(isOn => OnLodMenuFuntion(layer, isOn));
        }

        // Runs the listener just added, which announces the alliance layer and shows its legend.
        m_layers[0].Switch.IsOn = true;
    }

    private void RenewOn(string[] notifications, MapOverlay overlay) => SubViewManager.Instance.AddListener(notifications, gameObject, _ =>
    {
        // Without Clear, Show would go on using the cached list and the icons already made. While
        // the menu is hidden the refresh only passes on false, and the new list is drawn up when
        // the overlay next shows.
        overlay.Clear();
        Refresh(m_isShown);
    });

    /// <summary>
    /// Switching one on enters this method again for the one it turns off; there isOn is false, so
    /// the loop is empty and the recursion ends. Switching the active one off leaves none on.
    /// </summary>
    private void OnLodMenuFuntion(Layer layer, bool isOn)
    {
        // The old one goes first, so that the last word is about the one that is on.
        foreach (var other in m_layers.Where(other => isOn && other != layer))
            other.Switch.IsOn = false;

        AppFacade.GetInstance().SendNotification(CmdConstant.OnLodMenuChange, layer.Kind, isOn.ToString());
        layer.Legend.SetVisible(isOn);
        Refresh(m_isShown);
    }

    private sealed record Layer(LodMenuToggle Kind, Toggle Switch, RectTransform Legend, MapOverlay Overlay);
}
