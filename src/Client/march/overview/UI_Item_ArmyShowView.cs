/*
 * Fills one row of the overview, either for a march or for a caravan, depending on whether the
 * entry has landNodeData. Show sets what stays the same and wires the buttons and links, then
 * calls Tick, which writes the position, countdown and gathering bar and is meant to be called
 * again every second. The links all go through OnTap, so each of them closes the overview after
 * its action. The static helpers are shared with the detail page and the scout rows.
 */
using Protomsg;
using static Client.ArmyStatus;

namespace Client;

/// <summary>A march or a caravan in the overview.</summary>
public partial class UI_Item_ArmyShowView
{
    internal const int SoldiersText = 200037;

    private const int LoadText = 184004, ArrivalText = 184003, CityOf = 300056;
    private const float FlightTime = 1000, GoalRoom = 200;

    /// <summary>
    /// Tick takes the id and the status from here, so the row follows another march only after Show
    /// has been called with its entry.
    /// </summary>
    private TroopMainCreateData? m_entry;

    /// <summary>
    /// Both conditions must hold: none of these flags in the status, and a rally that is neither
    /// moving nor fighting. A march that only gathers can be called back; one that is attacked
    /// while gathering cannot until the battle flag goes.
    /// </summary>
    public static bool IsCanReturn_Back(long status, GuildMarchStatus rally) =>
        !TroopHelp.IsHaveAnyState(status, RETREAT_MARCH | FAILED_MARCH | RALLY_MARCH | RALLY_WAIT | BATTLEING | RALLY_BATTLE)
        && rally is not (GuildMarchStatus.KGuildMarchStatusMoving or GuildMarchStatus.KGuildMarchStatusBattle);

    /// <summary>
    /// A missing caravan counts as a load of 0.
    /// </summary>
    public static string LoadOf(TransportLandObjData? caravan) =>
        Text(LoadText, ClientUtils.FormatComma(caravan?.transportResourceInfo.Sum(resource => resource.load) ?? 0));

    /// <summary>Where it is drawn, or would be.</summary>
    public static string PlaceOf(MovingLandObjData mover) => PosHelper.FormatClientPosToUnit(
        WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(mover.objectId)?.Object.Position.XZ() ?? mover.GetMovePos());

    public void Show(TroopMainCreateData entry, Action showDetail)
    {
        m_entry = entry;
        m_pl_army.SetVisible(entry.landNodeData != null);
        m_pl_transport.SetVisible(entry.landNodeData == null);
        m_btn_info_GameButton.OnClick(showDetail);
        m_btn_info2_GameButton.OnClick(showDetail);
        if (entry.landNodeData is { } army)
            ShowMarch(entry, army);
        else if (TroopHelp.GetTransportLandObjData(entry.objectId) is { } caravan)
            ShowCaravan(caravan);
        // Writes the position and the countdown at once, so the row does not show old ones until
        // the next second.
        Tick();
    }

    /// <summary>What changes by the second.</summary>
    public void Tick()
    {
        // If the object is not found, or is not one that moves, the row keeps its last texts.
        if (TroopHelp.GetLandObjData(m_entry?.objectId ?? 0) is not MovingLandObjData mover)
            return;

        m_UI_Model_Link.SetLinkText(PlaceOf(mover));
        if (mover is not ArmyLandObjData army)
        {
            m_lbl_state2_LanguageText.Set(ArrivalText, MarchStateText.Clock(mover.arrivalMillTime / 1000));
            return;
        }

        // A fight during gathering takes the bar away, so that the line of text can tell of the
        // battle instead.
        var isGathering = TroopHelp.IsHaveState(m_entry!.armyStatus, COLLECTING) && !TroopHelp.IsHaveState(m_entry.armyStatus, BATTLEING);
        m_pb_rogressBar_GameSlider.SetVisible(isGathering);
        m_pb_rogressBar_GameSlider.Value = isGathering ? MarchStateText.GatheringOf(army).Share : 0;
        m_lbl_state1_LanguageText.SetVisible(!isGathering);
        // Both labels get the text, so whichever is visible after a switch between bar and line is
        // up to date.
        m_lbl_state1_LanguageText.text = m_lbl_barText_LanguageText.text = MarchStateText.Of(army, m_entry.armyStatus);
    }

    private static void OnTap(UI_Model_Link_SubView link, Action action)
    {
        // The same link is wired again whenever the row is filled, so earlier handlers go first;
        // otherwise one tap would also act for the entries shown before.
        link.RemoveAllClickEvent();
        link.OnClick(() =>
        {
            action();
            UI.s_WinArmyShow.Close();
        });
    }

    private static void LinkTo(UI_Model_Link_SubView link, MarchGoal goal, Action beforeFlight)
    {
        link.SetLinkText(goal.Name, GoalRoom);
        OnTap(link, () =>
        {
            // Runs ahead of the flight, so the selected troop or the followed caravan is let go
            // before the camera is sent elsewhere.
            beforeFlight();
            WorldMainCamera.Instance?.ViewTerrainPos(goal.Place.X, goal.Place.Y, FlightTime);
        });
    }

    /// <summary>
    /// The icon number is built from the type less one: type 3 gives matrix_icon_2002. Anything but
    /// a resource point is looked up as an alliance building by its configId, and the result is
    /// null if there is no such row.
    /// </summary>
    private static string? GatheredIcon(ArmyLandObjData army) => TroopHelp.GetLandObjData(army.collectEntityId) switch
    {
        RssCollectLandObjData { resourceGatherTypeDefine: { } row } => $"matrix_icon[matrix_icon_200{row.type - 1}]",
        var centre => Data.Find<AllianceBuildingTypeDefine>(centre?.configId ?? 0)?.iconImg,
    };

    private void ShowMarch(TroopMainCreateData entry, ArmyLandObjData army)
    {
        var isFighting = TroopHelp.IsHaveAnyState(army.armyStatus, BATTLEING | FOLLOWUP | MOVE | RALLY_BATTLE);
        m_pl_leaders.Show(army, isRouted: TroopHelp.IsHaveState(entry.armyStatus, FAILED_MARCH));
        m_img_fight_Animator.SetVisible(isFighting);
        m_img_state_PolygonImage.SetVisible(!isFighting);
        ClientUtils.LoadSprite(m_img_state_PolygonImage, entry.icon);
        m_lbl_armyCount_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(army.armyCount));

        // The place icon shows what is being gathered only while COLLECTING is set; in other
        // states, or if no icon is found, the general one is used.
        var gathered = TroopHelp.IsHaveState(entry.armyStatus, COLLECTING) ? GatheredIcon(army) : null;
        ClientUtils.LoadSprite(m_img_place_PolygonImage, gathered ?? "matrix_icon[matrix_icon_1001]");
        OnTap(m_UI_Model_Link,
            () => Notify(CmdConstant.TouchTroopSelect, new TouchTroopSelectParam { armyObjectId = entry.objectId, isOpenWin = true }));

        var goal = MarchGoal.Of(army, entry.armyStatus);
        // A march without a goal hides the whole block, so the link's old target cannot be tapped.
        m_pl_pos.SetVisible(goal != null);
        if (goal != null)
            LinkTo(m_UI_Model_Link_transport1, goal, () => Notify(CmdConstant.OnUnSelectTroop, null));

        m_btn_return_GameButton.SetVisible(IsCanReturn_Back(entry.armyStatus, army.rallyMarchStatus));
        m_btn_return_GameButton.OnOrder(() => Proxy<TroopProxy>().Recall(army));
    }

    private void ShowCaravan(TransportLandObjData caravan)
    {
        ClientUtils.LoadSprite(m_img_char_PolygonImage, Data.Config.transportIcon);
        ClientUtils.LoadSprite(m_img_place_PolygonImage, "matrix_icon[matrix_icon_1003]");
        m_lbl_name2_LanguageText.text = TroopNames.OfCaravan(caravan.transportIndex);
        m_lbl_count2_LanguageText.text = LoadOf(caravan);
        var goal = new MarchGoal(Text(CityOf, caravan.targetName), caravan.targetPos);
        LinkTo(m_UI_Model_Link_transport, goal, () => Notify(CmdConstant.CancelCameraFollow));
        OnTap(m_UI_Model_Link, () => Notify(
            CmdConstant.TouchTransportSelect, new TouchNotTroopSelect { objectId = caravan.objectId, isShowSelectHud = false }));

        // A caravan whose target is the player is already bound for home, so it has no button to
        // send it back.
        m_btn_return_GameButton.SetVisible(caravan.targetRid != Proxy<PlayerProxy>().Rid);
        m_btn_return_GameButton.OnOrder(() =>
        {
            Proxy<TransportProxy>().SendMoveBack(caravan.transportIndex);
            UI.s_assitRes.Close();
        });
    }
}
