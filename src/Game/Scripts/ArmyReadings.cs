/*
 * Registers the readings by which a script asks for the player's troops, heroes and progress, each
 * worked out anew from the client's proxies or the march window when it is read.
 */
using Client;

namespace Launcher;

/// <summary>What marches and fights change of the player's state.</summary>
internal static class ArmyReadings
{
    private static PlayerProxy Player => Proxy<PlayerProxy>();

    public static void AddTo(ScriptNumbers numbers)
    {
        numbers.Readings["points"] = _ => Player.ActionPower;
        numbers.Readings["beaten"] = _ => Player.BarbarianLevel;
        // Adds up the num of every kind, so 200 of one and 50 of another read as 250.
        numbers.Readings["soldiers"] = _ => Player.GetSoldiersInCity().Values.Sum(kind => kind.num);
        numbers.Readings["wounded"] = _ => Player.GetWoundedInfo().Values.Sum(kind => kind.num);
        numbers.Readings["levels"] = _ => Proxy<HeroProxy>().GetSummonerHeros().Sum(hero => hero.level);
        // A button text of "00:01:30" reads as 90; without the window, or with a text that is no
        // time span, it is 0.
        numbers.Readings["promised"] = _ => PromisedSeconds();
    }

    /// <summary>The time on the button of the march window.</summary>
    private static long PromisedSeconds() => FindMediator<UI_Win_CreateArmyMediator>() is { } window
        && TimeSpan.TryParse(window.view.m_UI_Model_DoubleLineButton_Yellow.m_lbl_line2_LanguageText.text, out var time)
            ? (long)time.TotalSeconds
            : 0;
}
