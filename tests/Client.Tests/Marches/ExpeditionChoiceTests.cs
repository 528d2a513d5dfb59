/*
 * Checks which preview lines a march choice asks for as its selection changes. The news it sends
 * is recorded and written as text, plus for a line shown and minus for lines cleared, and compared
 * along with the totals in the view. The choice reads the troops through a delegate, so a test
 * changes the list and then refreshes.
 */
namespace Client.Tests;

public class ExpeditionChoiceTests : MarchTest
{
    [Fact]
    public void The_preview_lines_follow_the_choice_and_a_fallen_troop_leaves_it()
    {
        // The last one is the enemy; it is no troop of the player, so the title counts three.
        List<ArmyData> troops = [Ours(1), Ours(2), Ours(3), new ArmyData(Target) { objectId = Target }];
        var view = OpenView();
        var choice = new ExpeditionMarchChoice(view, new OpenPanelData(Target, OpenPanelType.Common), () => troops);
        var heard = Listen(CmdConstant.ExpeditionSelectEnemyToMarch, CmdConstant.ExpeditionClearSelectEnemyToMarch);

        Assert.Equal("+1", After(choice.Open));
        Assert.Equal(("Marches: 3/3", "100"), (view.m_lbl_title_LanguageText.text, view.m_lbl_count_LanguageText.text));

        Assert.Equal("+1 +2 +3", After(() => choice.OnSelectAll(true)));
        Assert.Equal("600", view.m_lbl_count_LanguageText.text);

        // The fallen troop takes its 200 from the 600, and the two that stay are announced again.
        troops[1].armyStatus = (long)ArmyStatus.FAILED_MARCH;
        Assert.Equal("-2 +1 +3", After(choice.OnRefreshView));
        Assert.Equal("400", view.m_lbl_count_LanguageText.text);
        Assert.Equal("-1,3", After(choice.Leave));

        string After(Action step)
        {
            // Forgets earlier news, so the text holds only what this step sent.
            heard.Clear();
            step();
            return string.Join(' ', heard.Select(news => news.Body is ClearSelectTroopParam cleared
                ? $"-{string.Join(',', cleared.TroopObjectIds)}"
                : $"+{((SelectEnemyToMarchPreviewParam)news.Body!).PlayerTroopObjectId}"));
        }
    }

    private static OwnTroop Ours(int id) => new(id)
    {
        objectId = id, heroId = Hero, troopNums = 100 * id,
        soldiers = new() { [Infantry] = SoldierInfos.Of(Shortcuts.Data.Get<TroopDefine>(Infantry), 100 * id) },
    };

    private UI_Pop_ArmySelectView OpenView()
    {
        UI.s_createMainTroops.Show(new OpenPanelData(0, OpenPanelType.Common));
        StepUntil(() => UI.s_createMainTroops.View is UI_Pop_ArmySelectView { m_bg: not null });
        return (UI_Pop_ArmySelectView)UI.s_createMainTroops.View!;
    }

    private sealed class OwnTroop(long id) : ArmyData(id)
    {
        public override bool isPlayerHave => true;
    }
}
