using System.Globalization;
using Engine.UI;

namespace Client;

/// <summary>The name, the level and the round buttons over the selected building.</summary>
public partial class BuildingMenuView
{
    /// <summary>What the main screen's bars take of the canvas; a menu keeps between them.</summary>
    public const float UpperBar = 66, LowerBar = 118;

    private const int LevelText = 180306;

    /// <summary>The title clears the roof: so high over the ground, and higher with each cell of the building's side.</summary>
    private const float TitleHeight = 62, TitleHeightOfCell = 13;

    /// <summary>The buttons hang so far under the ground's middle, and lower under the bar of a building at work.</summary>
    private const float ButtonsDrop = 6, BarRoom = 30;

    /// <summary>How far the level's plate reaches over the title's place, and the ring of buttons under its own.</summary>
    private const float TitleReach = 52, RingReach = 127;

    /// <summary>So far over the ground's middle the buttons may rise at the screen's lower edge.</summary>
    private const float HighestButtons = 70;

    /// <summary>How far a building's bar hangs under the ground's middle at the usual zoom, and buttons above the bar over that.</summary>
    private const float BarDrop = 47, ButtonsOverBar = 159;

    /// <summary>The air between a bar and the buttons below it.</summary>
    private const float BarAir = 8;

    /// <summary>At this zoom the heights hold as they are. Nearer, the building and its bar take more room.</summary>
    private const float UsualZoom = 182, DropOfNearness = 56;

    private const string FreeSpeedUpIcon = "ui_hud[btn_hud_1046]";

    private float m_titleHeight, m_buttonsDrop;

    private static float Nearness => Math.Max(1, UsualZoom / (WorldMainCamera.Instance?.getCurrentCameraDxf() ?? UsualZoom));

    /// <summary>How far a building's menu reaches over and under the ground's middle at this zoom, in units of the canvas.</summary>
    public static (float Above, float Below) ReachOf(CityBuildingInfo building)
    {
        var (title, buttons) = PlacesOf(building);
        return ((title * Nearness) + TitleReach, buttons + ((Nearness - 1) * DropOfNearness) + RingReach);
    }

    /// <summary>A road also tells how many more cells can be laid.</summary>
    public void ShowTitle(CityBuildingInfo building, CityBuildingDefine type)
    {
        var city = Proxy<CityBuildingProxy>();
        var hasLevel = CityBuildingProxy.CanUpGradeBuildType(building.type) && building.level != 0;
        m_pl_Title_Animator.SetVisible(!city.IsPlaceStatus(building.buildingIndex));
        (m_titleHeight, m_buttonsDrop) = PlacesOf(building);
        FitToZoom();
        m_lbl_buildingName_LanguageText.Set(type.l_nameId);
        m_img_levelBg_PolygonImage.SetVisible(hasLevel);
        m_lbl_level_LanguageText.text = hasLevel ? Text(LevelText, building.level) : "";

        var isRoad = CityBuildingProxy.IsRoad(building.type);
        foreach (var label in new[] { m_lbl_num_LanguageText, m_lbl_line_LanguageText, m_lbl_num2_LanguageText })
            label.SetVisible(isRoad);
        if (!isRoad)
            return;

        var limit = city.GetBuildCountLimit(building.type);
        m_lbl_num_LanguageText.text = ClientUtils.FormatComma(limit - city.GetBuildCount(building.type));
        m_lbl_num2_LanguageText.text = ClientUtils.FormatComma(limit);
    }

    /// <summary>Keeps the title over the roof, and the buttons under the building's bar and over those of the main screen.</summary>
    public void FitToZoom()
    {
        m_pl_Title_Animator.Object.Rect()!.AnchoredPosition = new Vector2(0, m_titleHeight * Nearness);
        var ground = gameObject.Rect()!.AnchoredPosition.Y + (CoreUtils.uiManager.GetCanvas().RectTransform.Height / 2);
        var wanted = -m_buttonsDrop - ((Nearness - 1) * DropOfNearness);
        var buttons = Math.Max(wanted, Math.Min(LowerBar + RingReach - ground, HighestButtons));

        // Where they find no room below the bar, they jump over it.
        if (m_buttonsDrop > ButtonsDrop && buttons > wanted + BarAir)
            buttons = Math.Max(buttons, ButtonsOverBar - (BarDrop * Nearness));
        m_UI_Item_FeatureBtns.m_root_RectTransform.AnchoredPosition = new Vector2(0, buttons);
    }

    /// <summary>A button for each id, named after it and without a command yet. None if there is no layout for so many.</summary>
    public List<UI_Model_CommandBtnView> ShowButtons(List<int> menuIds)
    {
        var buttons = new List<UI_Model_CommandBtnView>();
        foreach (var (slot, id) in m_UI_Item_FeatureBtns.ShowButtons(menuIds.Count).Zip(menuIds))
        {
            slot.gameObject.Name = id.ToString(CultureInfo.InvariantCulture);
            slot.m_btn_noTextButton_GameButton.OnClick(null);
            buttons.Add(slot.gameObject.ViewAs<UI_Model_CommandBtnView>());
            Enable(buttons[^1], true);
        }

        return buttons;
    }

    public static void Dress(UI_Model_CommandBtnView button, BuildingMenuDataDefine menu, bool isFree)
    {
        ClientUtils.LoadSprite(button.m_btn_noTextButton_PolygonImage, isFree ? FreeSpeedUpIcon : menu.btnIcon);
        var startsAge = menu.func == CommandBtnFunction.openBuildingUpdataAge;
        button.m_img_era_PolygonImage.SetVisible(startsAge);
        button.m_lbl_lbl1_LanguageText.SetVisible(startsAge);
        button.m_lbl_lbl2_LanguageText.SetVisible(startsAge);
        button.m_lbl_lbl3_LanguageText.SetVisible(isFree);
        if (!startsAge)
            return;

        button.m_lbl_lbl1_LanguageText.Set(menu.param);
        button.m_lbl_lbl2_LanguageText.Set(menu.param1);
    }

    public static void Enable(UI_Model_CommandBtnView button, bool isEnabled)
    {
        button.m_btn_noTextButton_GameButton.Interactable = isEnabled;
        if (isEnabled)
            button.gameObject.Get<MakeChildrenGray>()?.Normal();
        else
            button.gameObject.GetOrAdd<MakeChildrenGray>().Gray();
    }

    private static (float Title, float Buttons) PlacesOf(CityBuildingInfo building)
    {
        var city = Proxy<CityBuildingProxy>();
        var side = BuildingRules.TakesCells(building.type) ? city.GetBuildConfig(building.type)?.size ?? 3 : 3;
        var hasBar = city.GetBuildingQueue(building.buildingIndex) != null || city.IsStudding(building.buildingIndex);
        return (TitleHeight + (side * TitleHeightOfCell), ButtonsDrop + (hasBar ? BarRoom : 0));
    }
}
