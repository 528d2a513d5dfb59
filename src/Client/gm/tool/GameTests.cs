/*
 * Carries out actions of the developers' tool on the running game and keeps no state between them.
 * They work through the game's own proxies, mediators and notifications, so they need a loaded
 * game with a role and a city. ShowWonder and ForgetTracking let other classes reach the two
 * partial methods, which are private.
 */
namespace Client;

/// <summary>What the tool does to the running game: the guide, the lines of marches, stored choices, and test data.</summary>
internal static partial class GameTests
{
    public static void ClearStoredChoices()
    {
        LanguageUtils.ClearCache();
        Preferences.Delete("lastLoginName");
        Preferences.Delete("InitQualitySetting");
    }

    public static void DrawMarchLine()
    {
        // The offsets run from 20 below the city to 20 above it and bend round its left side at a
        // distance of 3.5.
        var city = TestFormation.City;
        WorldMainCamera.Instance!.ViewTerrainPos(city.X, city.Y, 500);
        TroopLineMgr.Instance!.CreateTroopLine(
            line => TroopLineMgr.Instance.SetTroopLinePath(
                line, [.. new Vector2[] { new(0, -20), new(0, -3.5f), new(-3.5f, 0), new(0, 3.5f), new(0, 20) }.Select(way => city + way)]),
            "troop_line_send_troop");
    }

    public static void SkipGuide()
    {
        const int Stages = 12;

        var guide = Proxy<GuideProxy>();
        // Joins the bits of stages 1 to 12 with OR, starting from 0, so one number marks them all.
        var steps = Enumerable.Range(1, Stages).Aggregate(0L, (bits, stage) => bits | guide.ConvertStage(stage));
        Proxy<PlayerProxy>().NoviceGuideStep = steps;
        Send(new Protomsg.MsgCL2GSGuideRecordRequest { Type = 1, NoviceGuideStep = (ulong)steps });
        Notify(CmdConstant.ForceCloseGuide);
    }

    public static void InspectLines()
    {
        // Takes the inspector that is already registered, so a second press adds no second one.
        var inspector = FindMediator<TroopLineMediator>() ?? GlobalBehaviourManger.Instance.AddGlobalMeditor<TroopLineMediator>();
        inspector.ShowUI(true);
        CoreUtils.uiManager.CloseAll();
    }

    public static void JumpToTask()
    {
        var row = Data.All<TaskDailyDefine>()[0];
        Notify(CmdConstant.GoScript, new TaskInfo(row.id, row));
    }

    public static void ShowWonder() => AddWonder();

    public static void ForgetTracking() => ResetTracking();

    static partial void AddWonder();

    static partial void ResetTracking();
}
