/*
 * Finds the row of the mail table for a battle report and the names that go into its texts. KindOf
 * works on the decoded message and its first battle, while the titles, subtitles and hero come
 * from the mail's BattleMailInfo, whose battles are sorted by start time. BattleSide supplies
 * names and ids for both sides whatever their kind. Cases that cannot be answered go through
 * MailTexts.Fail with a fallback such as 0, null or an empty list.
 */
using Protomsg;
using static Protomsg.BRExtraType;

namespace Client;

/// <summary>
/// Which texts a battle report has. All reports have one type: their row of the mail table follows from the kind of battle and the
/// player's part in it.
/// </summary>
public static class BattleReportTexts
{
    private const string NoReport = "目标非战报邮件";

    /// <summary>0 for a report that cannot be read.</summary>
    public static int KindOf(EmailInfo mail)
    {
        // The message must hold at least one battle whose own side is present, and that battle's
        // type must have a row; the later battles matter only by their count.
        if (MailBody.Of(mail).content is not BattleMail { BattleReport: [{ Entity1: { } own } first, ..] } report
            || Data.Find<BattleMailDefine>((int)first.BattleType) is not { } row)
        {
            return 0;
        }

        switch (own.ExtraType)
        {
            case KBrextraTypeMarch:
                return Choose(row.mailID1, row.mailID2);
            case KBrextraTypeGuildMarch:
                return SelfIsLeader(own) ? Choose(row.mailID3, row.mailID4) : Choose(row.mailID5, row.mailID6);
            // The range takes in the enum's values from fort to pass, so it relies on their order.
            case KBrextraTypeCastle or (>= KBrextraTypeGuildBuildingFort and <= KBrextraTypePass):
                return SelfIsLeader(own) ? Choose(row.mailID7, row.mailID8) : Choose(row.mailID9, row.mailID10);
            default:
                Log.Error($"未预设的ExtraType{own.ExtraType}");
                return row.mailID1;
        }

        // A lone march with one battle gets mailID1, with three battles mailID2.
        int Choose(int single, int several) => IsSimpleTarget(report) ? single : several;
    }

    public static bool IsSimpleTarget(BattleMail report) => report.BattleReport.Count == 1;

    public static bool SelfIsLeader(BREntity entity) => GetExtraMsgPlayerId(entity) == Proxy<PlayerProxy>().Rid;

    public static long GetExtraMsgPlayerId(BREntity entity) => BattleSide.Of(entity)?.LeaderId ?? MailTexts.Fail(0L, "brEntity类型非玩家对象");

    /// <summary>
    /// Victory, defeat and draw are entries 0, 1 and 2. An OutcomeIndex of −1, or a list that is
    /// too short, gives 0.
    /// </summary>
    public static int TitleOf(EmailInfo mail, MailDefine mailDefine) =>
        mail.BattleMailInfo is { } report ? mailDefine.l_nameID.ElementAtOrDefault(report.OutcomeIndex) : MailTexts.Fail(0, NoReport);

    /// <summary>The arguments of a report's subtitle, from its last battle.</summary>
    public static List<string> SubtitleArgumentsOf(EmailInfo mail)
    {
        if (mail.BattleMailInfo is not { BattleReportContents: [.., var last] })
            return MailTexts.Fail<List<string>>([], NoReport);

        // The number and order of the arguments have to fit the placeholders in the text of that
        // row. Rows not listed here get no arguments.
        return KindOf(mail) switch
        {
            200000 or 200002 or 200004 or 200006 or 200009 or 200012 or 200015 or 200041 or 200049 => [NameOf(last.EnemyEntity)],
            200017 or 200019 or 200024 or 200027 or 200033 or 200036 => [NameOf(last.FriendlyEntity), NameOf(last.EnemyEntity)],
            200021 or 200030 => [MailBody.Plain(GetEnemyName(last.EnemyEntity)), NameOf(last.EnemyEntity)],
            _ => [],
        };

        static string NameOf(BREntity entity) => MailBody.Plain(GetTargetNameForMailSubTitle(entity, out _));
    }

    public static string? GetTargetNameForMailSubTitle(BREntity entity, out long playerId)
    {
        var side = BattleSide.Of(entity);
        // For temples and passes LeaderId is an alliance, so it must not leave here as a player's
        // id.
        playerId = entity.ExtraType is KBrextraTypeTemple or KBrextraTypePass ? 0 : side?.LeaderId ?? 0;
        return side?.Name ?? MailTexts.Fail<string?>(null, $"brEntity类型未接入{entity.ExtraType}");
    }

    /// <summary>
    /// Only buildings carry a GuildName, so marches, castles and barbarians take the fallback too.
    /// A fort or flag without an owner gives an empty name, not the fallback.
    /// </summary>
    public static string? GetEnemyName(BREntity entity) =>
        BattleSide.Of(entity)?.GuildName ?? MailTexts.Fail<string?>(null, $"brEntity类型未接入{entity.ExtraType}");

    /// <summary>The pop-up of a new report names the player's hero.</summary>
    public static List<string> BubbleArgumentsOf(EmailInfo mail)
    {
        if (mail.BattleMailInfo == null)
            return MailTexts.Fail<List<string>>([], NoReport);

        return Data.Find<HeroDefine>(GetMyHeroId(mail)) is { } hero ? [Text(hero.l_nameID)] : [];
    }

    /// <summary>
    /// Searches the friendly sides from the earliest battle on. If the player is in none of them,
    /// the default pair gives 0.
    /// </summary>
    public static int GetMyHeroId(EmailInfo mail) => (mail.BattleMailInfo?.BattleReportContents ?? [])
        .SelectMany(battle => GetEntityPlayerIdAndHeroId(battle.FriendlyEntity))
        .FirstOrDefault(army => army.Key == Proxy<PlayerProxy>().Rid).Value;

    /// <summary>Of a player with several armies on one side, the first counts.</summary>
    public static Dictionary<long, int> GetEntityPlayerIdAndHeroId(BREntity entity) =>
        entity.Army.DistinctBy(army => army.PlayerId).ToDictionary(army => (long)army.PlayerId, army => (int)(army.Hero1?.HeroId ?? 0));

    /// <summary>For reports whose subtitle comes as one flat list of both sides' names.</summary>
    public static string FormatBattleReportSubTitle(int key, string text, List<string>? list)
    {
        // Seven entries are the least that will do; null or a shorter list gives an empty text.
        // The place at index 7 is optional and becomes empty when absent.
        if (list is not [_, var ownName, var ownTag, _, var target, var enemyName, var enemyTag, ..])
            return "";

        var (own, enemy, place) = (MailTokens.NameArgument(ownTag, ownName), MailTokens.NameArgument(enemyTag, enemyName), list.ElementAtOrDefault(7) ?? "");
        // Key 200018 fills in own and enemy, 200027 place and own, and 200006, which no range
        // covers, the target alone.
        return MailTokens.Fill(text, key switch
        {
            (>= 200000 and <= 200005) or (>= 200011 and <= 200016) or 200044 or 200046 or 200048 => [enemy],
            (>= 200017 and <= 200020) or 200045 or 200047 => [own, enemy],
            (>= 200021 and <= 200023) or (>= 200030 and <= 200032) => [enemyTag, target],
            (>= 200024 and <= 200026) or (>= 200033 and <= 200038) => [place, enemy],
            >= 200027 and <= 200029 => [place, own],
            _ => [target],
        });
    }
}
