namespace Server;

/// <summary>
/// Old mail goes by itself: the oldest of a full shelf, any that is untouched for a month, and alarms after three days. Never one that is
/// saved or holds goods, or whose first look still lifts fog. After a long absence the month begins anew.
/// </summary>
internal static class MailLimits
{
    private const long Lifetime = 30 * TimeSpan.SecondsPerDay, AlarmLifetime = 3 * TimeSpan.SecondsPerDay;
    private const int Gathering = 3, Exploring = 4, Supplies = 11, Letters = 13, SentLetters = 14, Spies = 17;

    private static readonly string s_mayGo = $"""
        PlayerId = ? and SaveFlag = 0 and not HasGoodsToClaim and DecreeId = 0 and (ReadFlags & {(int)MailReadStatus.KMailDoneStatus}
        or Type not in ({(int)MailType.KScoutFindPassEmail}, {(int)MailType.KScoutFindTempleEmail}))
        """;

    /// <summary>A shelf overflows by so many before it is cut back, since the client then goes through its whole list.</summary>
    private const int Slack = 10;

    public static bool CanSaveOneMore(Turn turn, Player player) =>
        turn.Db.ExecuteScalar<int>("select count(*) from mails where PlayerId = ? and SaveFlag != 0",
            player.Id) < turn.Tables.Config.emailSave;

    public static void MakeRoom(Turn turn, Player player, MailType type)
    {
        var shelf = ShelfOf(turn, type);
        var mails = turn.Db.Query<StoredMail>($"select Id, Type from mails where {s_mayGo} order by Id", player.Id)
            .FindAll(mail => ShelfOf(turn, mail.Type) == shelf);
        if (mails.Count < shelf.Size + Slack)
            return;

        foreach (var oldest in mails.SkipLast(shelf.Size))
            turn.Drop(oldest);
        TellList(turn, player);
    }

    [DayChange]
    public static void Expire(Turn turn, Player player)
    {
        var time = PlayTime.Of(turn, player);
        var oldest = time.IsAway(turn) || time.BackSince > turn.Now - Lifetime ? 0 : turn.Now - Lifetime;
        if (turn.Db.Execute($"delete from mails where {s_mayGo} and (OperateTime < ? or (Type = ? and OperateTime < ?))",
            player.Id, oldest, MailType.KMailGuildBuildingBeAttacked, turn.Now - AlarmLifetime) > 0)
            TellList(turn, player);
    }

    private static void TellList(Turn turn, Player player) =>
        turn.Push(player, new MsgGS2CLMailIDListNotice { Id = { Mailbox.IdsOf(turn, player) } });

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
