/*
 * Finds the longest main-thread frame while each listed window opens, and prints the windows from
 * slowest to fastest. Run walks the list in one game, and LongestFrame shows a window, follows it
 * for 60 frames and closes it before the next. The windows share the process, so code and assets
 * loaded for an earlier one can make a later one cheaper.
 */
using Client;

namespace Benchmarks;

/// <summary>Opens the windows of the main screen and of the city, each for the first time in the process.</summary>
internal sealed class OpeningsBenchmark : IBenchmark
{
    private const int Frames = 60;

    private static readonly UIInfo[] s_windows =
    [
        UI.s_PlayerInfo, UI.s_bagInfo, UI.s_Email, UI.s_chat, UI.s_Taskinfo, UI.s_eventDate, UI.s_AllianceMain, UI.s_captain, UI.s_tavernSummon,
        UI.s_ResearchMain, UI.s_hospitalInfo, UI.s_theWall, UI.s_worker, UI.s_buildCity, UI.s_store, UI.s_Charge, UI.s_Vip, UI.s_VipStore,
        UI.s_cityManager, UI.s_scoutWin, UI.s_monument, UI.s_ranking, UI.s_Setting, UI.s_generalSetting, UI.s_playerHeadPic, UI.s_MapMarker,
        UI.s_WinArmyShow, UI.s_AlianceWar, UI.s_AllianceHelp, UI.s_AllianceGift, UI.s_AllianceStore, UI.s_AllianceTerrtroy,
    ];

    public string Name => "openings";

    public void Run(string[] options)
    {
        using var game = new StartedGame("grown");
        game.Pause(10);
        // Sorting needs all results, so the windows have all been opened before the first line of
        // the table, and notes about unopened ones come above it.
        foreach (var (window, longest) in s_windows.Select(window => (window, LongestFrame(game, window))).OrderByDescending(entry => entry.Item2))
            Console.WriteLine($"{window.assetName,-24} {longest,5:F1} ms of 50");
    }

    /// <summary>Only the time of the main thread counts.</summary>
    private static double LongestFrame(StartedGame game, UIInfo window)
    {
        // Max calls the lambda once per frame in order; Show falls inside the timed part of frame
        // 0.
        var longest = Enumerable.Range(0, Frames).Max(frame =>
        {
            game.Settle();
            var start = ThreadClock.Milliseconds;
            if (frame == 0)
                window.Show();
            game.Frame();
            return ThreadClock.Milliseconds - start;
        });
        if (!window.IsActive)
            Console.WriteLine($"{window.assetName} has not opened");
        window.Close();
        game.Pause(1);
        return longest;
    }
}
