/*
 * Resolves a jump type to a list of possible ways in the JumpTypeDefine table and follows the
 * first that is open to the player. The public Go picks the way with IsOpen and closes the events
 * window; the private Go then carries it out by notification, proxy call or window. If no way is
 * open, a tip appears and the events window stays.
 */
using static Client.FunctionJumpManager;

namespace Client;

/// <summary>Where the "Go" of a task or a poster leads.</summary>
internal static class EventJumps
{
    private const int RowsPerJump = 1000, MostWays = 499;
    private const int NoWayText = 762305;
    private const int BarbarianSearch = 4006, LastSearch = 4010, AllianceWindow = 5003;

    /// <summary>The kinds of <see cref="JumpTypeDefine"/>.</summary>
    private enum Way
    {
        /// <summary>
        /// Table values are cast to these members, so the numbers must match the type column; a
        /// number not listed here counts as closed.
        /// </summary>
        IntoCity = 100,
        Window = 200,
        BuildingMenu = 300,
        BuildMenu = 400,
        OutOfCity = 500,
        Site = 600,
    }

    /// <summary>Takes the first way of the jump that is open to the player, and closes the events window for it.</summary>
    public static void Go(int jumpType)
    {
        // Rows of one jump start 1000 apart: jump type 12 starts at row 12001.
        var ways = ActivityTables.RowsFrom<JumpTypeDefine>((jumpType * RowsPerJump) + 1, MostWays).ToList();
        if (ways.Count == 0)
        {
            Log.Info($"not find jumpType:{jumpType}");
            return;
        }

        // Find takes the first match, so the order of the rows sets the priority among the ways.
        if (ways.Find(IsOpen) is not { } way)
        {
            Tip.CreateTip(NoWayText).SetStyle(Tip.TipStyle.Middle).Show();
            return;
        }

        UI.s_eventDate.Close();
        Go(way);
    }

    /// <summary>
    /// Only a test, so the check of the system is told not to pop up a tip; a systemOpen of 0 means
    /// no condition.
    /// </summary>
    private static bool IsOpen(JumpTypeDefine way) => (Way)way.type switch
    {
        Way.IntoCity or Way.OutOfCity or Way.Site => true,
        Way.Window => Data.Find<OpenUiDefine>(way.typeData1) is { } window
            && (window.systemOpen == 0 || SystemOpen.IsSystemOpen(window.systemOpen, autoPopTip: false)),
        Way.BuildingMenu => Proxy<CityBuildingProxy>().GetBuildingInfoByType((EnumCityBuildingType)way.typeData1) != null,
        Way.BuildMenu => Proxy<CityBuildingProxy>().HasBuildableBuild((EnumBuildingGroupType)way.typeData1),
        _ => false,
    };

    private static void Go(JumpTypeDefine way)
    {
        var isInside = Global<GlobalViewLevelMediator>().IsInSide();
        // A player who is already on the right side of the city wall matches no case, and nothing
        // more happens.
        switch ((Way)way.type)
        {
            case Way.IntoCity when !isInside:
                Notify(CmdConstant.ClickEnterCity);
                break;
            case Way.OutOfCity when isInside:
                Notify(CmdConstant.ExitCity);
                break;
            case Way.Site:
                Notify(CmdConstant.CancelCameraFollow);
                Proxy<RssProxy>().SeekNearest((RssType)way.typeData1);
                break;
            case Way.Window:
                GoToWindow(way);
                break;
            case Way.BuildingMenu:
                JumpToBuildingMenu(way);
                break;
            case Way.BuildMenu:
                UI.s_buildCity.Show(new GOScrptGuide((EnumBuildingGroupType)way.typeData1));
                break;
        }
    }

    private static void GoToWindow(JumpTypeDefine way)
    {
        var window = way.typeData1;
        // The search is preset one level above the player's: 7 gives 8.
        if (window == BarbarianSearch)
            Proxy<SearchProxy>().currBarbarianLevel = (int)Proxy<PlayerProxy>().BarbarianLevel + 1;
        // Windows 4006 to 4010, both included, send the player out of the city before they open.
        if (window is >= BarbarianSearch and <= LastSearch)
            Notify(CmdConstant.ExitCity);
        // A player without a guild gets the row's second window in place of the alliance's.
        OpenUi(window == AllianceWindow && Proxy<PlayerProxy>().GuildId == 0 ? way.typeData2 : window);
    }
}
