/*
 * Fills one slot of a territory row with a building that stands, one that can be founded, or the
 * reason why it cannot. setData stores the group, type and proxy, wires the buttons and hands over
 * to ShowFlag, ShowCentre or ShowFortress. Each of these picks the visible parts through ShowParts
 * and CheckUIShow, and passes a standing building on to ShowBuilding. That stores the place and id
 * which the jump buttons read when tapped. setData has to run before anything else here, as the
 * type and the proxy are unset until then.
 */
using Protomsg;
using static Client.TerritoryRows;

namespace Client;

/// <summary>A building of the alliance in the territory window, or one that it may or may not build yet.</summary>
public partial class UI_Item_GuildTerrtroyBuildingSingle_SubView
{
    private const int CoordinatesText = 300032, BuiltText = 732094, DurabilityText = 732072, GatheringText = 732088, RemainingText = 732041;
    private const int OtherCentreText = 732091, CentreNeedsText = 732090, FortressNeedsText = 732001, FortressNeedsFlagsText = 732005;
    private const int CentreTip = 4012, FortressTip = 4013, ResourceCentreTip = 4015, FlagTip = 4011;
    private const float ZoomTime = 300;

    private readonly WindowModel m_picture = new();
    private int m_group;
    private AllianceBuildingTypeDefine m_type = null!;
    private AllianceProxy m_alliance = null!;
    /// <summary>
    /// Null until ShowBuilding finds a position. setData clears it, so a slot refilled with an
    /// unbuilt type does not fly to the building it showed before.
    /// </summary>
    private vector2d? m_place;
    private long m_buildingId;

    /// <summary>In percent, also of a building that is not finished in time.</summary>
    public static int GetBuildPro(AllianceBuildInfo building) => building.PercentBuilt;

    /// <param name="type">The group.</param>
    /// <param name="buildCfg">The type of building.</param>
    /// <param name="allianceProxy">Has the buildings that stand.</param>
    /// <param name="lineindex">The row within the group.</param>
    /// <param name="col">The slot within the row.</param>
    /// <param name="flagInfo">The flag that it shows. The first slot of the flags has none, and founds one.</param>
    public void setData(
        int type, AllianceBuildingTypeDefine buildCfg, AllianceProxy allianceProxy, int lineindex, int col, AllianceBuildInfo? flagInfo)
    {
        (m_group, m_type, m_alliance) = (type, buildCfg, allianceProxy);
        (m_place, m_buildingId) = (null, 0);
        m_lbl_name_LanguageText.Set(buildCfg.l_nameId);
        m_btn_info_GameButton.OnClick(OnTipInfo);
        // A slot can be filled many times. Clearing first leaves one listener on the link,
        // whatever earlier fills attached.
        m_btn_link.RemoveAllClickEvent();
        m_btn_link.OnClick(onJumpMap);
        m_btn_army_GameButton.OnClick(onJumpMapArmy);
        m_btn_plus_GameButton.OnClick(OnBtnCreate);
        m_btn_build.RemoveAllClickEvent();
        m_btn_build.OnClick(OnBtnCreate);

        switch (type)
        {
            case FlagGroup:
                ShowFlag(lineindex == 0 && col == 0 ? null : flagInfo);
                break;
            case CentreGroup:
                ShowCentre();
                break;
            default:
                ShowFortress();
                break;
        }
    }

    /// <summary>
    /// Reads m_type, so it must follow setData. The picture is requested only when the content is
    /// shown.
    /// </summary>
    public void CheckUIShow(bool isShown)
    {
        m_pl_content.SetVisible(isShown);
        if (isShown)
            m_picture.Show(m_pl_content.Object, m_type.imgShow, Paint);
    }

    /// <summary>
    /// A null building hides the data part, and a null text hides its note. The plus button depends
    /// on the group alone, so fortresses and centres are founded through the build part.
    /// </summary>
    private void ShowParts(bool canBuild, AllianceBuildInfo? building, string? obstacle = null, string? closingNote = null)
    {
        m_pl_build.SetVisible(canBuild);
        m_btn_plus_GameButton.SetVisible(m_group == FlagGroup);
        m_pl_data.SetVisible(building != null);
        Note(m_lbl_limit_LanguageText, obstacle);
        Note(m_lbl_limitButtom_LanguageText, closingNote);

        static void Note(LanguageText label, string? text)
        {
            // Hidden and emptied together, so no text of an earlier fill stays in the label.
            label.SetVisible(text != null);
            label.text = text ?? "";
        }
    }

    private void ShowFlag(AllianceBuildInfo? flag)
    {
        // Without a flag this is the founding slot: it offers to build with no check of members or
        // power, and has no picture.
        ShowParts(canBuild: flag == null, flag);
        CheckUIShow(flag != null);
        if (flag != null)
            ShowBuilding(flag);
    }

    private void ShowFortress()
    {
        var fortress = m_alliance.Buildings.GetFortressesByType(m_type.id);
        var guild = m_alliance.GetGuild();
        // All conditions must hold at once. With member_num 30 and 29 members this is false
        // however much power there is, and the slot shows the obstacle without a picture. An
        // alliance that is not loaded also gives false.
        var canBuild = fortress == null && guild != null && HasPrerequisite()
            && guild.MemberNum >= m_type.member_num && guild.Power >= (ulong)m_type.power
            && m_alliance.Buildings.GuildFlagCount >= m_type.preNum1;
        // No obstacle is told if the fortress stands or can be built. Otherwise preNum1 picks the
        // text: above 0 the one that also speaks of flags.
        ShowParts(canBuild, fortress, fortress != null || canBuild
            ? null
            : Text(m_type.preNum1 > 0 ? FortressNeedsFlagsText : FortressNeedsText,
                m_type.member_num, ClientUtils.FormatComma(m_type.power), m_type.preNum1));
        CheckUIShow(fortress != null || canBuild);
        if (fortress != null)
            ShowBuilding(fortress);
    }

    /// <summary>
    /// A preBuilding1 below 1 asks for nothing. Otherwise that fortress must stand and be finished;
    /// one that is missing fails the pattern just as one under construction does.
    /// </summary>
    private bool HasPrerequisite() =>
        m_type.preBuilding1 < 1
        || m_alliance.Buildings.GetFortressesByType(m_type.preBuilding1) is { IsUnderConstruction: false };

    private void ShowCentre()
    {
        var centre = m_alliance.Buildings.FindResourceCenter();
        // Without a guild the comparison is with null, which is false, so nothing is allowed.
        var isAllowed = m_alliance.GetGuild()?.MemberNum >= m_type.member_num
            && m_alliance.Buildings.GuildFlagCount >= m_type.preNum1;
        // FindResourceCenter gives one centre for all the centre slots, so only the slot whose
        // type matches it shows the building. If it is of another type and this one is allowed,
        // the slot gets the closing note in place of the build part.
        var own = centre?.cfg == m_type ? centre : null;
        ShowParts(isAllowed && centre == null, own,
            isAllowed || own != null ? null : Text(CentreNeedsText, m_type.member_num, m_type.preNum1),
            isAllowed && centre != null && own == null ? Text(OtherCentreText) : null);
        CheckUIShow(isAllowed || own != null);
        if (own == null)
            return;

        // Has to come before the lines below, which replace the state text and the durability that
        // it writes. The colour it sets stays.
        ShowBuilding(own);
        if (own.IsUnderConstruction)
            return;

        // Only a centre in view is known to the last load.
        m_lbl_state_LanguageText.Set(GatheringText);
        m_lbl_process_LanguageText.text = AllianceBuildings.GetResCenterObjData(own.id) is { } place
            ? Text(RemainingText, ClientUtils.FormatComma(RemainingIn(place)))
            : "";
    }

    /// <summary>
    /// Computed once through a temporary state object. The number does not count down in the slot;
    /// it changes when setData runs again.
    /// </summary>
    private static long RemainingIn(GuildFortLandObjData centre)
    {
        var state = new AllianceBuildInfoUI();
        state.UpdateData(centre);
        return state.RemainingNow();
    }

    private void ShowBuilding(AllianceBuildInfo building)
    {
        var data = building.data;
        (m_place, m_buildingId) = (data.Position, building.id);
        // Help can be sent only while it is being built and IsReinforce is not set.
        m_btn_army_GameButton.SetVisible(building.IsUnderConstruction && !data.IsReinforce);
        // Without a position the link is written from 0 and 0, but m_place stays null and a tap
        // goes nowhere.
        m_btn_link.SetLinkText(Text(CoordinatesText,
            PosHelper.ServerUnitToClientPos(data.Position?.X ?? 0), PosHelper.ServerUnitToClientPos(data.Position?.Y ?? 0)));
        m_lbl_state_LanguageText.text = RS.GetGuildBuildState(data);
        // The colour follows the status, with one exception: a building of normal status that is
        // not active takes the colour of KMapBuildingStatusNone. One that burns keeps the colour
        // of burning, active or not.
        m_lbl_state_LanguageText.Color = RS.GetBuildingStatusColor(
            data is { BuildingStatus: MapBuildingStatus.KMapBuildingStatusNormal, Active: MapBuildingActive.KMapBuildingActiveNot }
                ? MapBuildingStatus.KMapBuildingStatusNone
                : data.BuildingStatus);
        m_lbl_process_LanguageText.text = building.IsUnderConstruction
            ? Text(BuiltText, GetBuildPro(building))
            : Text(DurabilityText, building.PercentDurable);
    }

    private void Paint(SceneObject picture)
    {
        // Only flags carry the alliance's signs; other pictures stay as loaded.
        if (m_type.id == AllianceBuildingType.Flag)
            AllianceSigns.SetUIFlag(m_alliance.GuildFlagSigns, picture);
    }

    private void OnTipInfo()
    {
        // The fortress group holds two kinds with different tips, so there the type decides as
        // well.
        var tip = m_group switch
        {
            FortressGroup => m_type.id == AllianceBuildingType.Center ? CentreTip : FortressTip,
            CentreGroup => ResourceCentreTip,
            _ => FlagTip,
        };
        HelpTip.CreateTip(tip, m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowDown).Show();
    }

    private void onJumpMap() => FlyThere(null);

    private void onJumpMapArmy()
    {
        // Copied because the callback runs later, when a refill of the slot may have changed
        // m_buildingId.
        var id = m_buildingId;
        FlyThere(() =>
        {
            Log.Info($"前往建筑{id}");
            FightHelper.Instance.Reinfore(id, 0, id, isAllianceBulid: true);
        });
    }

    private void FlyThere(Action? arrived)
    {
        // Checked before the windows close, so a tap that cannot lead anywhere leaves them open.
        if (m_place is not { } place || WorldMainCamera.Instance is not { } camera)
            return;

        CoreUtils.uiManager.CloseGroupUI(UI.ALLIANCE_GRPOP);
        var goal = PosHelper.ServerPosToClientV2(place);
        // The zoom starts from the callback of the move, and arrived is passed on to the zoom, so
        // reinforcing is not begun here at once.
        camera.ViewTerrainPos(goal.X, goal.Y, 0, () => camera.SetCameraDxf(camera.getCameraDxf("dispatch"), ZoomTime, arrived));
    }

    private void OnBtnCreate()
    {
        CoreUtils.uiManager.CloseGroupUI(UI.ALLIANCE_GRPOP);
        UI.s_AllianceCreateBuildRes.Show(m_type);
        // Unlike a jump this needs no place, and a missing camera only skips the zoom.
        WorldMainCamera.Instance?.SetCameraDxf(WorldMainCamera.Instance.getCameraDxf("dispatch"), ZoomTime);
    }
}
