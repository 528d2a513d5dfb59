/*
 * Turns a battle mail into list rows, each a prefab name paired with the action that fills it.
 * RowsOf decides which rows there are and in what order; Refresh hands them to the ListView, which
 * asks by index for the prefab and then has the row filled. One TroopCurve is shared by the chart,
 * the own army and the battle bars, so they agree on the time scale.
 */
using Protomsg;

namespace Client;

/// <summary>A battle report: a list of its summary, its chart, a bar for each battle, and a panel for each battle.</summary>
public partial class UI_Item_MailFightReport_SubView : IMailBody
{
    private EmailInfo? m_currentBattleReport;

    private ListView List => m_sv_fightReport_ListView;

    /// <summary>
    /// Only the first mail is shown, and the list must hold at least one.
    /// </summary>
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails) => Refresh(kind, mails[0], isProcessGuide: true);

    /// <param name="kind">The mail's row.</param>
    /// <param name="mail">Need not be the player's own.</param>
    /// <param name="isProcessGuide">Whether a lost hunt may call the adviser.</param>
    public void Refresh(MailDefine kind, EmailInfo mail, bool isProcessGuide)
    {
        _ = MailBody.Of(mail);
        if (mail.BattleMailInfo is not { } report)
            return;

        // The same mail is shown again whenever the mailbox changes.
        var isAnother = m_currentBattleReport?.emailIndex != mail.emailIndex;
        // Set only after the comparison above, which would otherwise find the mail equal to
        // itself. Before the first report the field is null, which counts as another mail.
        m_currentBattleReport = mail;
        var rows = RowsOf(kind, mail, report);
        List.Fill(rows.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => rows[item.index].Template,
            ItemEnter = item =>
            {
                rows[item.index].Fill(item.go!);
                List.Fit(item);
            },
        }, isAnother);
        // Without the check for another mail, each refresh of the same report would call the
        // adviser again.
        if (isProcessGuide && isAnother)
            report.BattleReportContents.ForEach(SendGuideFuncTrigger);
    }

    private static void SendGuideFuncTrigger(BattleReportContent battle)
    {
        // Levels 1 to 5 and those above map to separate ranges of stages: level 5 gives 5 + 11 =
        // 16, level 6 gives 6 + 30 = 36. A level of 0 or less triggers nothing.
        const int FirstStage = 11, LaterStages = 30, LastOfFirst = 5;
        if (battle is { BattleResult: BattleVictoryType.KBvtLose, EnemyEntity.ExtraType: BRExtraType.KBrextraTypeBarbarians }
            && BattleParty.Of(battle.EnemyEntity).Level is > 0 and var level)
        {
            Notify(CmdConstant.FuncGuideTrigger, level + (level <= LastOfFirst ? FirstStage : LaterStages));
        }
    }

    private List<FightReportItemData> RowsOf(MailDefine kind, EmailInfo mail, BattleMailInfo report)
    {
        var (battles, curve, resources) = (report.BattleReportContents, new TroopCurve(report), Plunder.In(mail.MailInfo.Ress?.Ress));
        var items = Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(mail.MailInfo.Ress?.Ress).FindAll(good => good.ItemData != null);
        List<FightReportItemData> rows =
            [FightReportItemData.Of<UI_Item_MailTitle_SubView>(UI_Item_MailTitle_SubView.VIEW_NAME, row => row.Refresh(kind, mail))];
        if (resources != default)
            Add<UI_Item_MailWarRes_SubView>(UI_Item_MailWarRes_SubView.VIEW_NAME, row => row.Refresh(resources, none: "0"));
        if (items.Count > 0)
            Add<UI_Item_MailWarKill_SubView>(UI_Item_MailWarKill_SubView.VIEW_NAME, row => row.Refresh(items));
        if (battles.Count > 0)
            Add<UI_Item_MailWarSelf_SubView>(UI_Item_MailWarSelf_SubView.VIEW_NAME, row => row.Refresh(report, curve));
        if (report.TroopSamples.Count > 0)
            Add<UI_Item_MailWarCoordinate_SubView>(UI_Item_MailWarCoordinate_SubView.VIEW_NAME, row => row.Refresh(report, curve));

        // Index of the first panel, taken before the bars are added because rows.Count grows with
        // them. With 4 rows so far and 3 battles, the bars get 4 to 6 and the panels 7 to 9, so
        // the bar with i = 1 jumps to 8. A row put between bars and panels would have to be
        // counted here.
        var firstPanel = rows.Count + battles.Count;
        foreach (var (i, battle) in battles.Index())
        {
            Add<UI_Item_WarMailBar_SubView>(
                UI_Item_WarMailBar_SubView.VIEW_NAME, row => row.Refresh(battle, curve, () => List.JumpTo(firstPanel + i)));
        }

        // Panels follow in the same order as the bars, since firstPanel + i relies on it.
        foreach (var battle in battles)
            Add<UI_Item_WarMailWar_SubView>(UI_Item_WarMailWar_SubView.VIEW_NAME, row => row.Refresh(report, battle));
        return rows;

        void Add<TView>(string template, Action<TView> fill) where TView : class => rows.Add(FightReportItemData.Of(template, fill));
    }
}
