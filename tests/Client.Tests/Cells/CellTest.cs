/*
 * Gives tests of single cells their heroes and their place on screen. A test sends the heroes to
 * the client as a server notice through Own, builds a cell from its template with Make, and can
 * read the explanation behind a widget with TipOf.
 */
using Protomsg;

namespace Client.Tests;

/// <summary>Puts cells on the main screen of a player whose heroes the test chooses.</summary>
public abstract class CellTest : PlayerTest
{
    protected const int Edric = 1001, Samira = 1002, Maelis = 1004, Khorvan = 1005, Fenn = 1009, Pia = 1012;

    protected static HeroProxy.Hero HeroOf(int id) => Shortcuts.Proxy<HeroProxy>().GetHeroByID(id)!;

    protected static void Own(params HeroInfo[] heroes) => Receive(new MsgGS2CLAllHeroNotice { Infos = { heroes } });

    /// <summary>
    /// The skill levels fill the slots in order, and each id is built from hero and slot: slot 0 of
    /// hero 1001 is 10011. Without levels the hero has no skills.
    /// </summary>
    protected static HeroInfo Hero(int id, uint level = 1, uint star = 1, params uint[] skills) => new()
    {
        HeroId = (uint)id, HeroLv = level, Star = star, TalentIndex = 1,
        Skills = { skills.Select((skillLevel, slot) => new SkillInfo { SkillId = (uint)((id * 10) + slot + 1), SkillLv = skillLevel }) },
    };

    protected static HeroInfo Awakened(int id) => Hero(id, 40, 5, 5, 5, 5, 5);

    protected static bool IsOn(Component widget) => widget.Enabled && widget.Object.ActiveInHierarchy;

    protected T Make<T>(string template) where T : UI_SubView
    {
        var cell = Assets.Instantiate(template, CoreUtils.uiManager.GetUILayer(UILayer.WindowLayer).Object).ViewAs<T>();
        // One step lets the new cell start up before the test fills it.
        Step();
        return cell;
    }

    /// <summary>Taps the widget and reads the bubble that it opens.</summary>
    protected string TipOf(Component widget)
    {
        // The tap is aimed by the name of the object, so that name has to lead to this widget.
        Driver.Tap(Driver.PointOf(widget.Object.Name));
        WaitFor(UI.s_helpTip);
        Step(2);
        var text = Driver.TextOf(UI.s_helpTip.assetName);
        // Closed again, so that the next call reads a new bubble and not this one.
        CoreUtils.uiManager.CloseUI(UI.s_helpTip, IsForceClose: true);
        Step(2);
        return text.Trim().Replace("\r\n", "\n");
    }
}
