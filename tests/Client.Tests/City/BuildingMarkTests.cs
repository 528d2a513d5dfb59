/*
 * Plays the building bubbles, the building menu and the upgrade window through the running client.
 * Gm commands prepare the city, Send raises the notices that the guide would raise, and Driver
 * taps or waits for what is on screen. Checks on the mediators and the HUD list then show what has
 * been left behind.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

/// <summary>What only the guide and the jumps ask of the menu, the bubbles and the upgrade window.</summary>
public class BuildingMarkTests : PlayerTest
{
    private const string Bubble = "UI_Pop_IconOnBuilding/btn_click";

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    private static GlobalResourceMediator Harvests => Global<GlobalResourceMediator>();

    [Fact]
    public void The_guides_bubble_harvests_its_farm_alone_and_holds_the_others_back_until_then()
    {
        Gm("townhall 2", "build 2 1 2");
        var farm = City.GetBuildingInfoByType(Farm)!;
        // The mark is set before time makes the harvest ripe, so that the other bubbles are held
        // back from the start.
        Send(CmdConstant.GuideForceShowResCollect, farm);
        Gm("time +400");
        Driver.Pause(6);
        Assert.Single(HUDManager.Instance!.Shown, hud => hud.assetName == UI_Pop_IconOnBuildingView.VIEW_NAME);
        // Both numbers are read before the tap, which changes them. The range below allows one
        // more unit, as the farm may go on producing until the harvest.
        var (food, ripe) = (Player.Food, Proxy<BuildingResourcesProxy>().GetCurrencyNum(farm));

        Driver.Tap(Bubble);

        Driver.WaitUntil(() => Player.Food > food, () => "Nothing was harvested.");
        Assert.InRange(Player.Food - food, ripe, ripe + 1);
        Assert.Null(Harvests.m_guideForceShowResCollectHud);
        // With the mark cleared, the bubbles held back until now appear.
        Driver.WaitFor(Bubble);
    }

    [Fact]
    public void A_new_building_in_hand_cannot_be_lost_to_a_tap_on_a_bubble()
    {
        Gm("townhall 2", "build 2 1 2", "time +400");
        Driver.WaitFor(Bubble);

        // While the new building is in hand the bubble cannot be tapped; closing the building menu
        // makes it available again.
        Send(CmdConstant.CreateTempBuild, City.GetBuildConfig(Farm));
        Assert.Throws<ScriptException>(() => Driver.Tap(Bubble));

        Send(CmdConstant.CloseBuildingHudMenu);
        Driver.Tap(Bubble);
    }

    [Fact]
    public void A_farm_that_is_upgraded_loses_its_bubble_at_once()
    {
        Gm("townhall 9", "build 2 8", "give wood 99999", "give stone 9999", "time +400");
        var farm = City.GetBuildingInfoByType(Farm)!;
        Driver.WaitFor(Bubble);

        Shortcuts.Send(new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = (uint)farm.buildingIndex });

        Driver.WaitFor("UI_Tip_BuildingBar");
        Assert.DoesNotContain(HUDManager.Instance!.Shown, hud => hud.assetName == UI_Pop_IconOnBuildingView.VIEW_NAME);
        Assert.False(Harvests.OffersHarvest(farm));
    }

    [Fact]
    public void A_guide_points_at_a_command_and_a_jump_opens_the_table_of_levels()
    {
        var wall = City.GetBuildingInfoByType(CityWall)!.buildingIndex;
        Send(CmdConstant.ShowBuildingMenuAndFinger,
            new GOScrptGuide(EnumTaskType.None, (int)wall, menuItemName: CommandBtnFunction.openBuildingUpdata));
        Driver.WaitFor(UI.s_fingerInfo.assetName);
        Driver.Expect("UI_Pop_BuildingMenu", "Wall");

        // Opening the window on page 1 leads straight to the levels and must also close the city
        // menu left by the guide.
        UI.s_buildingUpdate.Show(new UpGradeData(wall, page: 1));

        Driver.Expect("pl_tilte", "Wall durability");
        Assert.False(HUDManager.Instance!.ExistSingleUIInfo(HUDLayer.citymenu));
    }

    [Fact]
    public void The_upgrade_of_what_has_no_next_level_closes_itself()
    {
        // IsOpen is false before the window shows as well, so without this flag the wait could end
        // before anything happened.
        var hasOpened = false;
        CoreUtils.uiManager.AddShowUIListener(window => hasOpened |= window == UI.s_buildingUpdate);
        UI.s_buildingUpdate.Show(City.GetBuildingInfoByType(BuilderHut)!.buildingIndex);

        Driver.WaitUntil(() => hasOpened && !UI.s_buildingUpdate.IsOpen, () => "The window stays.");
    }
}
