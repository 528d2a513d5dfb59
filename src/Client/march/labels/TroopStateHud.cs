/*
 * Runs the label of one march as a HUDUI that TroopHUDMediator creates, updates and closes. The
 * view arrives in OnTroopHudCallBack; until then updates return early and just the wish given to
 * SetTroopHudActive is kept. After that OnUpdateTroopHudState sets the signs and goes on through
 * UpdateName to ShowName and UpdateTroopHudUIColor. The wish and the march's state decide on
 * m_pl_state, while the name has its own test, which includes the plates passed to KeepNameClear.
 */
using static Client.ArmyStatus;
using static Client.HUDHelp;

namespace Client;

/// <summary>The label of a march, scout or caravan: its owner in the colour of its side, and a sign while it stands or flees.</summary>
internal sealed class TroopStateHud
{
    private const int YourTroop = 200071;
    private const float NearestZoom = 300;

    private readonly MovingLandObjData m_march;
    private readonly HUDUI m_hud;
    private readonly FogSystemMediator? m_fog = FindMediator<FogSystemMediator>();
    private UI_Pop_WorldArmyStateView? m_view;
    private bool m_isWanted = true, m_isNameCovered;
    /// <summary>
    /// Measured in UpdateName whenever the text is set, so that KeepNameClear need not measure the
    /// words on each call.
    /// </summary>
    private float m_nameWidth;

    public TroopStateHud(MovingLandObjData march)
    {
        m_march = march;
        m_hud = HUDUI
            .Register(UI_Pop_WorldArmyStateView.VIEW_NAME, typeof(UI_Pop_WorldArmyStateView), HUDLayer.world_fighttroop, march.gameobject)
            .SetData(march.objectId).SetCameraLodDist(NearestZoom, TroopHUDMediator.FarthestZoom).SetInitCallback(OnTroopHudCallBack)
            .SetUpdateCallback(TroopNames.IsExpedition ? null : HideInFog);

        // Hundreds of them overtake each other all the time, and are too small for their order to show.
        m_hud.autoSorting = false;
        m_hud.Show();
    }

    private bool IsOwn => Proxy<TroopProxy>().IsPlayOwnTroop(m_march.objectId);

    private bool IsFleeing => m_march.state == ENMU_FORMATION_STATE.MOVE && TroopHelp.IsHaveState(m_march.armyStatus, FAILED_MARCH);

    public void Close() => m_hud.Close();

    /// <summary>It gives way to the pop-up of a selection, and always to the panel of a fight.</summary>
    public void SetTroopHudActive(bool isWanted)
    {
        // The bare wish is kept, not isShown, because the march's state may differ by the time the
        // view arrives.
        m_isWanted = isWanted;
        var isShown = isWanted && m_march.state != ENMU_FORMATION_STATE.FIGHT && !TroopHelp.IsHaveState(m_march.armyStatus, MONSTER_STANBY);
        // In an expedition m_pl_state is not hidden here: a wish of false for a selected march
        // leaves it as it is.
        if (isShown || !TroopNames.IsExpedition)
            m_view?.m_pl_state.SetVisible(isShown);
    }

    public void OnUpdateTroopHudState()
    {
        if (m_view == null)
            return;

        var status = m_march.armyStatus;
        // An own idle march that is just STATIONING gets the stop sign; one that is also
        // GARRISONING does not, nor does one with status 0.
        var isStanding = IsOwn && m_march is { state: ENMU_FORMATION_STATE.IDLE, armyStatus: not 0 }
            && m_march is not ArmyLandObjData { isRally: true }
            && !TroopHelp.IsHaveAnyState(status, COLLECTING | GARRISONING | RALLY_WAIT | COLLECTING_NO_DELETE);
        m_view.m_img_state_stop_PolygonImage.SetVisible(isStanding);
        m_view.m_img_state_fail_PolygonImage.SetVisible(IsFleeing);
        m_view.m_img_state_atk_PolygonImage.SetVisible(TroopNames.IsExpedition && !IsOwn);
        if (isStanding && TroopHelp.IsHaveState(status, STATIONING))
            ClientUtils.LoadSprite(m_view.m_icon_state_stop_PolygonImage, TroopHelp.GetIcon(status));
        // Fleeing overrides the wish: even a label that had given way to a pop-up is wanted again
        // from here on.
        if (IsFleeing)
            SetTroopHudActive(true);
        UpdateName();
    }

    public void UpdateName()
    {
        if (m_view?.m_pl_stateName_LanguageText is not { } label)
            return;

        var isNameless = IsOwn && !Proxy<GuideProxy>().IsCompletedByStage(Data.Config.guideHideCityName);
        label.text = isNameless ? Text(YourTroop) : TroopNames.OfOwner(m_march);
        m_nameWidth = label.PreferredWidth;
        ShowName();
        UpdateTroopHudUIColor();
    }

    /// <summary>The name gives way to the plate of a city or a building that the march passes.</summary>
    public void KeepNameClear(List<Rect> plates)
    {
        if (m_view?.m_pl_stateName_LanguageText.RectTransform is not { } label || !m_hud.IsActive)
            return;

        // The anchored position is taken as the name's middle: at (100, 50) with a size of 80 by
        // 20, its place begins at (60, 40).
        var (middle, size) = (m_hud.rectTran!.AnchoredPosition + label.AnchoredPosition, new Vector2(m_nameWidth, label.Height));
        var place = new Rect(middle - (size / 2), size);
        var isCovered = false;
        foreach (var plate in plates)
            isCovered |= plate.Overlaps(place);
        if (isCovered == m_isNameCovered)
            return;

        m_isNameCovered = isCovered;
        ShowName();
    }

    public void UpdateTroopHudUIColor()
    {
        if (m_view == null)
            return;

        // Tested before IsOwn, so blue wins over green for a rally that has isPlayerHave set but
        // another player's playerRid.
        var isInAllysRally = m_march is ArmyLandObjData { isRally: true, isPlayerHave: true }
            && m_march.playerRid != Proxy<PlayerProxy>().Rid;
        var camp = isInAllysRally ? TroopCampColor.Blue : IsOwn ? TroopCampColor.Green : GetTroopCampColor(m_march);
        m_view.m_pl_stateName_LanguageText.Color = GetTroopColor(camp);
        SetTroopOutlineAndShadowColor(m_view.m_pl_stateName_Outline, null, camp);
    }

    private void OnTroopHudCallBack(HUDUI hud)
    {
        m_view = (UI_Pop_WorldArmyStateView)hud.gameView!;
        m_view.gameObject.Name = $"{hud.assetName}_Troop_{m_march.objectId}";
        // The wish goes first, so that a fleeing march can still override it in the next call.
        SetTroopHudActive(m_isWanted);
        OnUpdateTroopHudState();
    }

    /// <summary>A rally that musters stands over its leader's city, which has the same name.</summary>
    private void ShowName() => m_view!.m_pl_stateName_LanguageText.SetVisible(
        !m_isNameCovered && !TroopHelp.IsHaveState(m_march.armyStatus, RALLY_WAIT)
        && !(IsOwn && (TroopNames.IsExpedition || TroopHelp.IsHaveState(m_march.armyStatus, BATTLEING))));

    private void HideInFog()
    {
        // Out of zoom range the object is left alone, or the line below could switch it on again.
        if (m_hud.isOutOfLodRange)
            return;

        var place = m_hud.targetObj!.Position;
        // Without a fog mediator the result is null, which differs from true, so the label stays
        // on.
        m_hud.uiObj!.SetActive(m_fog?.HasFogAtWorldPos(place.X, place.Z) != true);
    }
}
