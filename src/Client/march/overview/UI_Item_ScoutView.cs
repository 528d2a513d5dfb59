/*
 * Fills a row for one scout: Show sets the name, icons and buttons, then calls Tick for what
 * changes with time. The two share only the scout's id, and Tick looks everything else up anew. An
 * exploring scout gets a progress bar, any other a line of text with a countdown. Both buttons
 * select the scout on the map and close the overview.
 */
namespace Client;

/// <summary>A scout who is out, in the overview of marches.</summary>
public partial class UI_Item_ScoutView
{
    private const int Waiting = 181268, Returning = 181152, Spying = 181162, Searching = 181153, ExploredText = 181145;

    private long m_scoutId;

    public void Show(TroopMainCreateData entry)
    {
        // Stored ahead of the lookup, so Tick and the buttons refer to this scout even if the
        // lookup fails and the rest is skipped.
        m_scoutId = entry.objectId;
        if (Proxy<ScoutProxy>().GetSoutInfoById(m_scoutId) is not { } scout)
            return;

        m_lbl_name_LanguageText.text = Proxy<ScoutProxy>().GetNameById(scout.scoutIndex);
        m_UI_Model_CaptainHead.SetIcon(entry.scoutIcon);
        ClientUtils.LoadSprite(m_img_state_PolygonImage, entry.icon);
        m_UI_btn_Blue.m_btn_languageButton_GameButton.OnClick(ShowOnMap);
        m_pl_Link.m_btn_treaty_GameButton.OnClick(ShowOnMap);
        Tick();
    }

    /// <summary>What changes by the second.</summary>
    public void Tick()
    {
        // Both the scout's record and its object on the map are needed; without either the row
        // stays as it was.
        if (Proxy<ScoutProxy>().GetSoutInfoById(m_scoutId) is not { } scout || TroopHelp.GetScoutLandObjData(m_scoutId) is not { } data)
            return;

        var isExploring = scout.state == ArmyStatus.DISCOVER;
        m_pl_Link.SetLinkText(UI_Item_ArmyShowView.PlaceOf(data));
        m_pb_rogressBar_GameSlider.SetVisible(isExploring);
        m_lbl_desc_LanguageText.SetVisible(!isExploring);
        if (isExploring)
        {
            // The mediator's figure counts down, so it is taken from 100: 30 gives 70 in the text
            // and 0.7 on the bar.
            var explored = 100 - Global<FogSystemMediator>().GetScoutExplorerPercent(m_scoutId);
            m_lbl_barText_LanguageText.Set(ExploredText, explored);
            m_pb_rogressBar_GameSlider.Value = explored / 100d;
            return;
        }

        // Every state not named here, apart from the exploring handled above, reads as waiting.
        var doing = scout.state switch
        {
            ArmyStatus.RETURN => Returning,
            ArmyStatus.SCOUNT => Spying,
            ArmyStatus.SURVEYING => Searching,
            _ => Waiting,
        };
        m_lbl_desc_LanguageText.text = MarchStateText.WithClock(doing, scout.endTime);
    }

    private void ShowOnMap()
    {
        Notify(CmdConstant.TouchScoutSelect, new TouchNotTroopSelect { objectId = m_scoutId });
        UI.s_WinArmyShow.Close();
    }
}
