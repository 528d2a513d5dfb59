/*
 * Looks up the building by the index that the window was opened with and fills the description,
 * again after a level up. A second page holds the table of levels, which is made when first asked
 * for; ShowPage switches between the two. The level and the table need the building, so they may
 * be used only after BindUIData has found it.
 */
namespace Client;

/// <summary>Describes one of the player's buildings as it is now; a barracks also lists its soldiers, who can be dismissed.</summary>
public sealed class BuildingDescMediator(SceneObject go) : WindowMediator<BuildingDescView>(go)
{
    private const int LevelAndNameText = 300015;

    private CityBuildingInfo? m_buildingInfo;
    private BuildingLevelTable? m_levelTable;

    /// <summary>
    /// At least 1, so a building of level 0 is described as one of level 1.
    /// </summary>
    private int Level => Math.Max(1, m_buildingInfo!.level);

    public override bool onMenuBackCallback()
    {
        // On the table page, back leads to the description and counts as handled; on the
        // description the answer is false.
        if (!view.m_pl_sv_level.Object.Active)
            return false;

        ShowPage(isTable: false);
        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.InSoldierInfoChange, RefreshSoldierHead);
        On(CmdConstant.CityBuildingLevelUP, BindUIData);
    }

    protected override void BindUIData()
    {
        m_buildingInfo = Proxy<CityBuildingProxy>().GetBuildingInfoByindex(OpenData(0L));
        // The pattern tests for null and takes out the type in one step.
        if (m_buildingInfo is not { type: var type })
        {
            Log.Error(view.data == null ? "buildingIndex is null" : $"Getting Building Info By Index is wrong! Index:{view.data}");
            // The delay lets this method return before the window closes.
            After(0.02, Close);
            return;
        }

        var (row, lines) = (Data.Get<CityBuildingDefine>((int)type), BuildingDescAttr.Of(type, Level));
        var (name, hasLevels) = (Text(row.l_nameId), BuildingRules.CanUpgrade(type));
        var isRoad = CityBuildingProxy.IsRoad(type);
        // A road shows its level in the title although it has no table of levels.
        view.m_UI_Model_Window_Type1.setWindowTitle(hasLevels || isRoad ? Text(LevelAndNameText, Level, name) : name);
        BuildingPicture.Show(view.m_img_buildImg, type);
        view.m_btn_BuildLevelInfo_GameButton.SetVisible(hasLevels);
        view.m_lbl_buildingDesc_LanguageText.Set(row.l_descId);
        view.m_pl_attr.SetVisible(lines.Count > 0);
        view.m_UI_Item_BuildingData.Repeat(lines.Count, (line, i) =>
        {
            (line.m_lbl_name_LanguageText.text, line.m_lbl_val_LanguageText.text) = lines[i];
            // A divider stands between lines, so the last has none: of three lines, 0 and 1 show
            // it.
            line.m_go_line_PolygonImage.SetVisible(i < lines.Count - 1);
        });
        RefreshSoldierHead();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_Window_Type1.setBackHandle(() => ShowPage(isTable: false));
        view.m_btn_BuildLevelInfo_GameButton.OnClick(ShowLevelInfo);
    }

    private void RefreshSoldierHead()
    {
        // The soldiers' event can come while no building was found, before the window has closed.
        var isBarracks = m_buildingInfo != null && SoldierRules.TypeTrainedIn((int)m_buildingInfo.type) != 0;
        view.m_pl_solider_PolygonImage.SetVisible(isBarracks);
        if (isBarracks)
            view.m_UI_Item_BuildingDescSoiler.Show(new BarracksRoster(m_buildingInfo!));
    }

    private void ShowLevelInfo()
    {
        // The table is kept, as the type stays the same; the level is passed with each call, so a
        // level up still counts.
        m_levelTable ??= new(new BuildingStatistics(m_buildingInfo!.type), view.m_pl_tilte, view.m_sv_levelData_ListView);
        m_levelTable.ShowLevelInfo(Level, () => ShowPage(isTable: true));
        // Rows count from 0: level 5 is row 4.
        view.m_sv_levelData_ListView.ScrollList2IdxCenter(Level - 1, autoScroll: false);
    }

    private void ShowPage(bool isTable)
    {
        view.m_pl_content.SetVisible(!isTable);
        view.m_pl_sv_level.SetVisible(isTable);
        view.m_UI_Model_Window_Type1.m_btn_back_GameButton.SetVisible(isTable);
    }
}
