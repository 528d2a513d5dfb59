/*
 * Shows the log as one list whose first row is the head with time and place, followed by a row for
 * each line that BattleLog gives.
 */
namespace Client;

/// <summary>One battle of a downloaded report in sentences. No window of the game leads here.</summary>
public sealed class UI_Win_BattleLogMediator(SceneObject go) : WindowMediator<UI_Win_BattleLogView>(go)
{
    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);

    protected override void BindUIData()
    {
        var log = new BattleLog(OpenData<EmailBattleLogParam>());
        List<(string Text, bool IsTitle)> lines = [.. log.Lines()];
        // The head takes index 0, so line n of the log is row n + 1. If the log has no lines, the
        // head still shows.
        view.m_sv_list_ListView.Fill(lines.Count + 1, new ListView.FuncTab
        {
            GetItemPrefabName = item => item.index == 0
                ? UI_Item_MailBattleLogTitle_SubView.VIEW_NAME
                : UI_Item_MailBattleLogContent_SubView.VIEW_NAME,
            ItemEnter = item =>
            {
                if (item.index == 0)
                    item.go!.ViewAs<UI_Item_MailBattleLogTitle_SubView>().Refresh(log.Time, log.Place);
                else
                    item.go!.ViewAs<UI_Item_MailBattleLogContent_SubView>().Refresh(lines[item.index - 1].Text, lines[item.index - 1].IsTitle);
                // Comes after Refresh, since the row must hold its text before it is fitted.
                view.m_sv_list_ListView.Fit(item);
            },
        });
    }
}
