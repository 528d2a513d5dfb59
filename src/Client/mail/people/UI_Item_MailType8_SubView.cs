/*
 * Turns the ranking in the first mail into one flat list of bracket headers, each followed by its
 * donors. Refresh picks the daily or weekly brackets by the mail's type and builds the rows. The
 * list's callbacks then read those rows by index to choose a prefab and to fill it through
 * ShowBracket or ShowDonor.
 */
using Protomsg;

namespace Client;

/// <summary>The best donors of a day or a week, under the ranks that are rewarded alike.</summary>
public partial class UI_Item_MailType8_SubView : IMailBody
{
    private const int DailyText = 550178, WeeklyText = 570096;
    private const int RankText = 570078, RanksText = 570079, ScoreText = 570099;
    /// <summary>
    /// Bracket ids start at the type times BracketsPerKind, so at 1000 for daily and 2000 for
    /// weekly. At most 500 ids are tried, and the first missing one ends the search.
    /// </summary>
    private const int Medals = 3, BracketsPerKind = 1000;

    private long m_mailId;

    /// <summary>The brackets of the daily (1) or the weekly award (2): their rows' ids follow on each other.</summary>
    public static IEnumerable<AllianceDonateRankingDefine> BracketsOf(int type) => Enumerable.Range(type * BracketsPerKind, BracketsPerKind / 2)
        .Select(id => Data.Find<AllianceDonateRankingDefine>(id)).TakeWhile(row => row != null).OfType<AllianceDonateRankingDefine>();

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        var (isDaily, config) = (mails[0].Type == MailType.KMailGuildRankDayAward, Data.Config);
        var ranking = (MailBody.Of(mails[0]).content as GuildRankAwardContent)?.RankList ?? [];
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_title_LanguageText.Set(
            isDaily ? DailyText : WeeklyText, ClientUtils.FormatComma(isDaily ? config.AllianceDailyUpperLimit : config.AllianceWeeklyUpperLimit));

        // A place in the list is a rank, whatever the entry itself says.
        List<(AllianceDonateRankingDefine Bracket, int Rank)> rows = [];
        // Brackets that begin beyond the last donor are dropped, and the last one kept is cut
        // short. With 5 donors and brackets 1-1, 2-3 and 4-10 there are 3 headers and 5 donors,
        // thus 8 rows.
        foreach (var bracket in BracketsOf(isDaily ? 1 : 2).Where(bracket => bracket.targetMin <= ranking.Count))
        {
            // Rank 0 marks the header, as places in the ranking count from 1.
            rows.Add((bracket, 0));
            for (var rank = bracket.targetMin; rank <= Math.Min(bracket.targetMax, ranking.Count); rank++)
                rows.Add((bracket, rank));
        }

        // The prefab name and ItemEnter must make the same test on the rank, because ItemEnter
        // takes the object for the view of that prefab.
        m_sv_list_view_ListView.Fill(rows.Count, new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            GetItemPrefabName = item => rows[item.index].Rank == 0 ? UI_Item_MailRank_SubView.VIEW_NAME : UI_Item_MailRankChild_SubView.VIEW_NAME,
            ItemEnter = item =>
            {
                var (bracket, rank) = rows[item.index];
                if (rank == 0)
                    ShowBracket(item.go!.ViewAs<UI_Item_MailRank_SubView>(), bracket);
                else
                    ShowDonor(item.go!.ViewAs<UI_Item_MailRankChild_SubView>(), ranking[rank - 1], rank);
            },
        }, rewind: mails[0].emailIndex != m_mailId);
        m_mailId = mails[0].emailIndex;
    }

    private static void ShowBracket(UI_Item_MailRank_SubView row, AllianceDonateRankingDefine bracket)
    {
        // A bracket 1-1 names one rank, while 2-3 names both its ends.
        if (bracket.targetMin == bracket.targetMax)
            row.m_lbl_rank_title_LanguageText.Set(RankText, bracket.targetMin);
        else
            row.m_lbl_rank_title_LanguageText.Set(RanksText, bracket.targetMin, bracket.targetMax);
        row.m_UI_Item_MailRankReward.RefreshRewardGroup(Proxy<RewardGroupProxy>().GetRewardDataByGroup(bracket.itemPackage));
    }

    private static void ShowDonor(UI_Item_MailRankChild_SubView row, Protomsg.PlayerGuildRank donor, int rank)
    {
        row.m_lbl_name_LanguageText.text = MailBody.Plain(donor.Name);
        row.m_lbl_score_LanguageText.Set(ScoreText, ClientUtils.FormatComma((long)donor.Value));
        // Picture and number are both settled for every rank, so a row used again for another
        // donor shows nothing of the last one. Rank 3 gets a picture, rank 4 the text "4".
        row.m_img_rank_PolygonImage.SetVisible(rank <= Medals);
        row.m_lbl_rank_LanguageText.text = rank <= Medals ? "" : $"{rank}";
        if (rank <= Medals)
            ClientUtils.LoadSprite(row.m_img_rank_PolygonImage, $"ui_activity[img_activity_rank{rank}]");
    }
}
