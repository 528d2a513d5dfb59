/*
 * Decides whether a mail may go out now and gives the text to show if it may not. Objection tests
 * the right to decrees, their number, the pause since the last sending and the count of mails
 * sent, in that order, and the first rule broken gives the answer. MostDecrees holds the limit for
 * each kind of decree, which the writing window also shows in its counter.
 */
using Protomsg;

namespace Client;

/// <summary>The rules by which a mail may not be sent now.</summary>
public static class MailRations
{
    private const int NoRightText = 730136;
    private const int AllianceDecreesFullText = 570121, KingdomDecreesFullText = 570122;
    private const int TooFastText = 570054, HourlyLimitText = 570055;
    private const int Unlimited = -1;

    public static int MostDecrees(Enum_DecreeType type) =>
        type == Enum_DecreeType.KEnumDecreeTypeGuild ? Data.Config.UnionRegulationsNum : Data.Config.KingdomRegulationsNum;

    /// <summary>Why not, or null. To several receivers, a letter counts as several.</summary>
    public static string? Objection(WriteMailParam letter, int receivers)
    {
        var (mail, isDecree) = (Proxy<EmailProxy>(), letter.writeType == WriteMailType.Decree);
        if (isDecree && !Proxy<AllianceProxy>().GetSelfRoot(GuildRoot.Decree))
            return Text(NoRightText);
        // Only a new decree needs a free place; one with a mailId is being changed and is not
        // tested against the limit.
        if (isDecree && letter.mailId == 0 && mail.GetDecreeCount(letter.decreeType) >= MostDecrees(letter.decreeType))
            return Text(letter.decreeType == Enum_DecreeType.KEnumDecreeTypeGuild ? AllianceDecreesFullText : KingdomDecreesFullText);

        var pause = ServerNow - mail.GetLastOpTime();
        if (mail.GetLastOpTime() > 0 && pause >= 0 && pause <= Data.Config.emailTimeInterval)
            return Text(TooFastText);

        var level = (int)Proxy<PlayerProxy>().GetTownHall();
        var most = Data.Find<MailLevelLimitDefine>(level)?.mailNum ?? Unlimited;
        // With most at 20, 18 sent and 3 receivers, 21 is over the limit. An empty receiver list
        // counts as one mail, and a level without a row has no limit.
        return most != Unlimited && (mail.IsSendCountRecalculate() ? 0 : mail.GetSendCount()) + Math.Max(1, receivers) > most
            ? Text(HourlyLimitText, level, most)
            : null;
    }
}
