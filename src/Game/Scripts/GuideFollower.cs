using Client;
using Engine.UI;

namespace Launcher;

/// <summary>Plays the guide as a newcomer does, who taps only what it shows.</summary>
internal sealed class GuideFollower(ScriptDriver driver)
{
    /// <summary>So long a newcomer looks at a locked screen before he believes that the game has hung.</summary>
    private const double MostSeconds = 15;

    private const int MostTaps = 40;
    private const double ReadingSeconds = 0.6;

    private static int Step => FindMediator<GuideGlobalMediator>()?.Step ?? 0;

    private static bool HasHole => LoosePath.Find("UI_Win_Guide/img_target") != null && LoosePath.Find("UI_Win_Guide/img_fullMask") == null;

    private static Vector2? HoleOnScreen =>
        HasHole && LoosePath.Find("UI_Win_Guide/img_target")?.Rect() is { } hole ? hole.LocalToScreen(hole.Rect.Center) : null;

    private static SceneObject? Talk => LoosePath.Find("UI_Win_NPCDialog/btn_noTextButton");

    /// <param name="words">The step before which to stop, or nothing for the end; and "shots" for a picture of each step.</param>
    public void Follow(string[] words)
    {
        var last = words.Select(word => int.TryParse(word, out var id) ? id : 0).DefaultIfEmpty().Max();
        DebugLogSetting.GuideDebug = words.Contains("debug");
        driver.WaitUntil(() => GuideProxy.IsGuideing, () => "the guide does not run.");
        var (shown, waited, taps) = (0, 0.0, 0);
        while (GuideProxy.IsGuideing)
        {
            if (!HasHole && Talk == null)
            {
                driver.Pause(1.0 / 60);
                if (words.Contains("films") && Time.Frame % 90 == 0)
                    driver.Shot($"film-{Step:0000}-{Time.Frame}");
                if ((waited += 1.0 / 60) > MostSeconds)
                    throw new ScriptException($"The guide's step {Step} leaves the player waiting.");
                continue;
            }

            if (last != 0 && Step >= last)
                return;

            if (Talk != null)
                driver.Pause(ReadingSeconds);
            if (words.Contains("shots") && shown != Step)
            {
                driver.Pause(ReadingSeconds);
                driver.Shot($"guide-{Step:0000}");
            }

            if ((Talk != null ? Screen.Size / 2 : HoleOnScreen) is not { } point)
                continue;

            taps = shown == Step ? taps + 1 : 0;
            if (taps > MostTaps)
                throw new ScriptException($"The guide's step {Step} takes no tap.");

            (shown, waited) = (Step, 0);
            driver.Tap(point);
        }
    }
}
