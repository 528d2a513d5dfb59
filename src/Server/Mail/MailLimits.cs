using Google.Protobuf;

namespace Server;

/// <summary>
/// Old mail goes by itself: the oldest of a full shelf, any that is untouched for a month, and alarms after three days. Never one that is
/// saved or holds goods, or whose first look still lifts fog. After a long absence the month begins anew. Nothing goes while the player is
/// in the game: his client asks for the list as it enters, and would go on offering what is gone.
/// </summary>
internal static class MailLimits
{
    private const long Lifetime = 30 * TimeSpan.SecondsPerDay, AlarmLifetime = 3 * TimeSpan.SecondsPerDay;
    private const int Gathering = 3, Exploring = 4, Supplies = 11, Letters = 13, SentLetters = 14, Spies = 17;

    private static readonly string s_mayGo = $"""
        PlayerId = ? and SaveFlag = 0 and not HasGoodsToClaim and DecreeId = 0 and (ReadFlags & {(int)MailReadStatus.KMailDoneStatus}
        or Type not in ({(int)MailType.KScoutFindPassEmail}, {(int)MailType.KScoutFindTempleEmail}))
        """;

    public static bool CanSaveOneMore(Turn turn, Player player) =>
        turn.Db.ExecuteScalar<int>("select count(*) from mails where PlayerId = ? and SaveFlag != 0",
            player.Id) < turn.Tables.Config.emailSave;

    [Entry(EntryOrder.MailQuota)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        Tidy(turn, player);
        return [];
    }

    /// <summary>Whoever plays through midnight goes on reading the list that he has.</summary>
    [DayChange]
    public static void OnNewDay(Turn turn, Player player)
    {
        if (!turn.World.IsPlaying(player.Id))
            Tidy(turn, player);
    }

    private static void Tidy(Turn turn, Player player)
    {
        var time = PlayTime.Of(turn, player);
        var oldest = time.IsAway(turn) || time.BackSince > turn.Now - Lifetime ? 0 : turn.Now - Lifetime;
        turn.Db.Execute($"delete from mails where {s_mayGo} and (OperateTime < ? or (Type = ? and OperateTime < ?))",
            player.Id, oldest, MailType.KMailGuildBuildingBeAttacked, turn.Now - AlarmLifetime);

        foreach (var shelf in turn.Db.Query<StoredMail>($"select Id, Type from mails where {s_mayGo} order by Id desc", player.Id)
            .GroupBy(mail => ShelfOf(turn, mail.Type)))
        {
            foreach (var mail in shelf.Skip(shelf.Key.Size))
                turn.Drop(mail);
        }
    }

    /// <summary>Some groups have a shelf of their own; the others share their tab's. Battle reports have no row under their type.</summary>
    private static (int Tab, int Group, int Size) ShelfOf(Turn turn, MailType type)
    {
        var (config, row) = (turn.Tables.Config, turn.Tables.Find<MailDefine>((int)type));
        int? size = row?.group switch
        {
            Gathering => config.emailResourceSave,
            Exploring => config.mailExploreSave,
            Supplies => config.emailResourceHelpSave,
            Letters or SentLetters => config.emailMessageSave,
            Spies => config.emailBeScoutSave,
            _ => null,
        };
        return size == null ? (row?.tab ?? 0, 0, config.emailSave) : (0, row!.group, size.Value);
    }
}
