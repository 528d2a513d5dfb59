/*
 * Marks a point of open ground with a pin and a ring, and offers to move the city or march there.
 * InitData sets up both marks, and OnRemove takes them away again. The ring arrives through a
 * callback, possibly after the window has gone, so m_isGone and m_ring together make sure that it
 * is destroyed in either order. Outside the World mode the territory line, the bar and the move
 * button are hidden.
 */
namespace Client;

/// <summary>The pop-up of open ground, which it marks while it is open. It is opened with the point, in client units.</summary>
public sealed class UI_Pop_WorldObjectOpeningMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectOpeningView>(go)
{
    private const int Nobody = 101102, AllianceTag = 101106;
    private const string Pin = "UI_Tip_WorldObjLocation", Ring = "operation_2021";
    private const float FarthestPin = 3000;

    /// <summary>
    /// Y is the height, so whatever needs map coordinates takes XZ().
    /// </summary>
    private Vector3 m_terrainPos;
    private HUDUI? m_pin;
    private SceneObject? m_ring;
    private bool m_isGone;

    private UI_Item_WorldObjectPopBtns_SubView Buttons => view.m_UI_Item_WorldObjectPopBtns;

    public override void OnRemove()
    {
        base.OnRemove();
        m_isGone = true;
        m_pin?.Close();
        // m_ring is still null if the ring has not arrived; its callback then destroys it.
        CoreUtils.assetService?.Destroy(m_ring);
    }

    protected override void InitData()
    {
        m_terrainPos = OpenData<Vector3>();
        m_pin = HUDUI.Register(Pin, m_terrainPos, HUDLayer.world).SetScaleAutoAnchor(true).SetCameraLodDist(0, FarthestPin)
            .SetInitCallback(pin =>
            {
                pin.uiObj!.Name = Pin;
                pin.uiObj.Get<TerrainUIItem>()?.Enabled = false;
            }).Show();
        CoreUtils.assetService.Instantiate(Ring, ring =>
        {
            (m_ring, ring.LocalPosition) = (ring, m_terrainPos);
            // OnRemove has already run and had no ring to destroy, so it falls to this callback.
            if (m_isGone)
                CoreUtils.assetService.Destroy(ring);
        });
    }

    protected override void BindUIData()
    {
        var (plate, place) = (view.m_pl_pos, m_terrainPos.XZ());
        var landlord = UI_Model_MapPopup_SubView.LandlordOf(Proxy<TerritoryProxy>().IsPosInGuildArea(place.X, place.Y, out _, out _));
        plate.PlaceBeside(m_terrainPos);
        plate.m_UI_Common_PopFun.InitSubView(place);
        plate.m_lbl_position_LanguageText.text = PosHelper.FormatClientPosToUnit(place);
        view.m_lbl_alliance_name_LanguageText.text = landlord == null ? Text(Nobody) : Text(AllianceTag, landlord);
        if (GameModeManager.Instance.CurGameMode == GameModeType.World)
            return;

        view.m_pl_territory.SetVisible(false);
        plate.m_UI_Common_PopFun.SetVisible(false);
        Buttons.m_UI_Model_2gbtn1.SetVisible(false);
    }

    protected override void BindUIEvent()
    {
        // Sharing gets two handlers: this one offers the point to the chat, and AfterBarAction
        // adds the closing.
        view.m_pl_pos.m_UI_Common_PopFun.AddShareEvent(() => ChatShares.Offer(m_terrainPos));
        view.m_pl_pos.AfterBarAction(Close);
        Buttons.m_UI_Model_2gbtn1.OnClick(() => Command(() => Proxy<CityBuffProxy>().SendMoveCity(m_terrainPos)));
        Buttons.m_UI_Model_2gbtn2.OnClick(() => Command(() => FightHelper.Instance.MarchToSpace(m_terrainPos.XZ())));
    }

    /// <summary>
    /// Gives the order while the window is still open and then closes it by force. Being static, it
    /// goes through the UI manager.
    /// </summary>
    private static void Command(Action order)
    {
        order();
        CoreUtils.uiManager.CloseUI(UI.s_Pop_WorldObjectOpening, IsForceClose: true);
    }
}
