namespace Client;

/// <summary>One scout: what it does and where, and the way to it or on to the nearest fog.</summary>
public partial class UI_Item_Scout_SubView
{
    private const int ExploredText = 181145, AllKnownText = 181164, FogTakenText = 181166;

    private ScoutProxy.ScoutInfo m_scout = null!;
    private ArmyStatus m_lastState;

    /// <summary>Closes the window that holds the row, before the camera moves.</summary>
    public Action? Leaving { get; set; }

    /// <summary>A free scout can be sent on from here; otherwise each has the button that shows it on the map.</summary>
    public bool OffersFog { get; set; }

    public void SetScoutInfo(ScoutProxy.ScoutInfo scout)
    {
        (m_scout, m_lastState) = (scout, scout.state);
        m_lbl_name_LanguageText.text = Proxy<ScoutProxy>().GetNameById(scout.scoutIndex);
        m_UI_Model_CaptainHead.SetIcon(ScoutProxy.GetScoutIcon(scout.scoutIndex));
        ClientUtils.LoadSprite(m_img_state_PolygonImage, TroopHelp.GetIcon((long)scout.state));
        m_pb_rogressBar_GameSlider.SetVisible(scout.state == ArmyStatus.DISCOVER);
        m_lbl_desc_LanguageText.SetVisible(scout.state != ArmyStatus.DISCOVER);
        m_pl_Link.SetVisible(scout.state != ArmyStatus.STANBY);
        m_UI_btn_Blue.SetVisible(!OffersFog || scout.state == ArmyStatus.DISCOVER);
        SetYellowBtnVisible(OffersFog && scout.IsFree());
        RefreshScoutInfo();
    }

    /// <summary>What changes by the second.</summary>
    public void RefreshScoutInfo()
    {
        if (m_scout.state != m_lastState)
        {
            SetScoutInfo(m_scout);
            return;
        }

        var doing = Text(ScoutState.TextOf(m_scout.state));
        m_pl_Link.SetLinkText(PosHelper.FormatClientPosToUnit(m_scout.Place()));
        m_lbl_desc_LanguageText.text = m_scout.state == ArmyStatus.STANBY ? doing : $"{doing} {m_scout.TimeLeft()}";
        if (m_scout.state != ArmyStatus.DISCOVER)
            return;

        m_lbl_barText_LanguageText.Set(ExploredText, m_scout.Explored());
        m_pb_rogressBar_GameSlider.Value = m_scout.Explored() / 100d;
    }

    public void SetYellowBtnVisible(bool isVisible) => m_UI_btn_Yellow.SetVisible(isVisible && !FogOfWar.IsAllFogOpen());

    protected override void BindEvent()
    {
        m_UI_btn_Blue.m_btn_languageButton_GameButton.OnClick(OnGoClick);
        m_pl_Link.m_btn_treaty_GameButton.OnClick(OnGoClick);
        m_UI_btn_Yellow.m_btn_languageButton_GameButton.OnClick(OnExploerClick);
    }

    private void OnGoClick()
    {
        Leaving?.Invoke();
        Notify(CmdConstant.TouchScoutSelect, new TouchNotTroopSelect { objectId = m_scout.objectId, isShowSelectHud = true });
    }

    /// <summary>Offers the nearest fog that no other scout is on the way to.</summary>
    private void OnExploerClick()
    {
        Leaving?.Invoke();
        var (fog, camera, start) = (Global<FogSystemMediator>(), WorldMainCamera.Instance!, m_scout.Place());
        var taken = Proxy<ScoutProxy>().GetAllActiveScounts().Where(other => other.state == ArmyStatus.DISCOVER)
            .Select(other => TroopHelp.GetScoutLandObjData(other.objectId)).OfType<ScoutLandObjData>()
            .Select(other => other.FogTileIndex).Concat(Proxy<ScoutProxy>().OrderedFog)
            .Select(PosHelper.FogIndexToTile).Select(tile => FogOfWar.GetGroupIdByTile(tile.x, tile.y))
            .Distinct().ToDictionary(group => group, _ => true);

        // The middle of the tile: its corner belongs to a neighbour as soon as anything is rounded.
        var target = fog.FindClosestAtWorldPos2(start.X, start.Y, taken) + new Vector2(PosHelper.TIlE_BASE_SIZE / 2f);
        var isAllKnown = FogOfWar.IsAllFogOpen();
        if (isAllKnown || !fog.HasFogAtWorldPos(target.X, target.Y) || taken.ContainsKey(fog.GetGroupIdByPos(target.X, target.Y)))
        {
            Tip.CreateTip(isAllKnown ? AllKnownText : FogTakenText).Show();
            return;
        }

        FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
        FogOfWar.CreateFadeGroup(fog.GetFadeGroupId(target.X, target.Y, FogOfWar.GROUP_SIZE), FogOfWar.FADE_TYPE_CLICK,
            FogOfWar.GROUP_SIZE);
        var time = Data.Config.scoutcameramovetime;
        camera.SetCameraDxf(camera.getCameraDxf(GuideLimits.LeadsCamera ? "FTE_Scout" : "dispatch"), time,
            () => camera.ViewTerrainPos(target.X, target.Y, time, () => UI.s_scoutSearchMenuu.Show(target)));
    }
}
