/*
 * Keeps the lifetime achievements of players and shows them. Note receives deeds and adds them to
 * the player's PlayerRecord, and for kills also to a KillsOfRank row; some new totals are pushed
 * to the player at once, the others wait until somebody asks through Battles. The highest level of
 * barbarians has its own path, through CountBeaten and SetHighestMonster, with a notice of its
 * own. Rows come into being at the first save, so reading must cope with their absence, which Of
 * does.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>What a player has achieved, for anybody to look at.</summary>
internal static class Records
{
    /// <summary>
    /// Never null, but a made-up record is not in the database until the caller saves it.
    /// </summary>
    public static PlayerRecord Of(Turn turn, Player player) =>
        turn.RowsOf<PlayerRecord>(player).FirstOrDefault() ?? new PlayerRecord { PlayerId = player.Id };

    /// <summary>
    /// Deeds that match no case are passed over.
    /// </summary>
    [OnDeed]
    public static void Note(Turn turn, Player player, Deed deed)
    {
        switch (deed)
        {
            case { Kind: DeedKind.ReachedPower }:
                // Keeps the peak: after 900, a deed with 700 changes nothing.
                Change(record => record.HighestPower = Math.Max(record.HighestPower, deed.Amount));
                break;
            // A fight whose outcome is neither a win nor a loss matches neither case and is not
            // counted.
            case { Kind: DeedKind.Fought, Detail: (long)BattleVictoryType.KBvtWin }:
                Change(record => ++record.Victories);
                break;
            case { Kind: DeedKind.Fought, Detail: (long)BattleVictoryType.KBvtLose }:
                Change(record => ++record.Defeats);
                break;
            case { Kind: DeedKind.LostSoldiers }:
                Change(record => record.Dead += deed.Amount);
                break;
            case { Kind: DeedKind.Gathered }:
                // Change runs first, as an argument, so the total is saved before Tell pushes it.
                Tell(PlayerAttributeType.KPlayerAttrCollectionCount, Change(record => record.Gathered += deed.Amount));
                break;
            case { Kind: DeedKind.Scouted }:
                Tell(PlayerAttributeType.KPlayerAttrScoutCount, Change(record => ++record.Scoutings));
                break;
            case { Kind: DeedKind.Helped }:
                Tell(PlayerAttributeType.KPlayerAttrHelpCount, Change(record => record.Helps += deed.Amount));
                break;
            case { Kind: DeedKind.Supplied }:
                Tell(PlayerAttributeType.KPlayerAttrResHelpCount, Change(record => record.Supplied += deed.Amount));
                break;
            case { Kind: DeedKind.Killed }:
                // The rank's row and the overall count grow by the same amount, so the two stay in
                // step; change them together.
                var ofRank = turn.RowsOf<KillsOfRank>(player).Find(row => row.Rank == deed.Subject)
                    ?? new KillsOfRank { PlayerId = player.Id, Rank = deed.Subject };
                ofRank.Count += deed.Amount;
                turn.Save(ofRank);
                turn.Touch(player.CastleEntityId);
                Tell(PlayerAttributeType.KPlayerAttrKillCount, Change(record => record.Kills += deed.Amount));
                break;
            // Other kinds of monsters do not count. The deed's detail is the level.
            case { Kind: DeedKind.BeatMonster, Subject: (long)EntityType.KEntityTypeBarbarians }:
                CountBeaten(turn, player, (int)deed.Detail);
                break;
        }

        // Loads, changes and saves the record in one go and returns what the lambda gives. The
        // increments stand in front (++record.Scoutings) because behind the field they would
        // return the old count, and Tell would send that.
        long Change(Func<PlayerRecord, long> change)
        {
            var record = Of(turn, player);
            var value = change(record);
            turn.Save(record);
            return value;
        }

        // Sends the whole total, not the increase.
        void Tell(PlayerAttributeType type, long value) =>
            turn.Push(player, new MsgGS2CLPlayerAttributeNotice { Attributes = { new PlayerAttribute { Type = (uint)type,
                Value = (ulong)value } } });
    }

    /// <summary>The next level of barbarians opens.</summary>
    public static void CountBeaten(Turn turn, Player player, int level)
    {
        // After level 5, beating level 3 does nothing, while level 8 sets 8 at once without the
        // steps between.
        if (level > Of(turn, player).HighestMonster)
            SetHighestMonster(turn, player, level);
    }

    [Entry(EntryOrder.Monsters)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLMonsterDataNotice { MonsterLv = Of(turn, player).HighestMonster }];

    [Handler]
    public static void Battles(Turn turn, MsgCL2GSBattleStatisticsRequest request, MsgGS2CLBattleStatisticsReply reply)
    {
        reply.BattleStatistics = new();
        var player = turn.PlayerOf((long)request.PlayerId);
        var record = Of(turn, player);
        // The recorded peak may lie below the present power, or be 0 without a record, so the
        // greater of the two is shown.
        reply.BattleStatistics = new BattleStatistics
        {
            MaxPower = (ulong)Math.Max(player.Power, record.HighestPower),
            BattleWin = (ulong)record.Victories,
            BattleFail = (ulong)record.Defeats,
            Death = (ulong)record.Dead,
        };
    }

    [Handler]
    public static void Kills(Turn turn, MsgCL2GSKillRequest request, MsgGS2CLKillReply reply)
    {
        (reply.PlayerId, reply.KillArmyCount) = (request.PlayerId, new());
        // A rank without kills has no row and so no entry; the client gets the rest in ascending
        // order.
        reply.KillArmyCount.KillCount.Add(turn.RowsOf<KillsOfRank>(turn.PlayerOf((long)request.PlayerId)).OrderBy(row => row.Rank)
            .Select(row => new KillArmyCount { Rank = (uint)row.Rank, Count = (ulong)row.Count }));
    }

    /// <summary>
    /// Unlike CountBeaten, it does not compare with the old level, so it can also lower it.
    /// </summary>
    [Gm("beaten LEVEL", "sets the highest level of barbarians that the player has beaten")]
    public static void SetHighestMonster(Turn turn, Player player, GmWords words) =>
        SetHighestMonster(turn, player, (int)words.Number(0, 0, 99));

    private static void SetHighestMonster(Turn turn, Player player, int level)
    {
        var record = Of(turn, player);
        record.HighestMonster = level;
        turn.Save(record);
        // The same notice as at entry, so the client learns the new level without logging in
        // again.
        turn.Push(player, new MsgGS2CLMonsterDataNotice { MonsterLv = level });
    }
}

/// <summary>
/// One row for a player; Of takes the first that it finds.
/// </summary>
[Table("records")]
internal sealed class PlayerRecord : PlayerRow
{
    public long HighestPower { get; set; }
    /// <summary>
    /// 0 until the first victory over barbarians.
    /// </summary>
    public int HighestMonster { get; set; }

    /// <summary>Against other players.</summary>
    public long Victories { get; set; }

    public long Defeats { get; set; }
    /// <summary>
    /// Sums the amounts of LostSoldiers deeds.
    /// </summary>
    public long Dead { get; set; }

    /// <summary>The soldiers of other players who were killed or seriously wounded.</summary>
    public long Kills { get; set; }

    public long Gathered { get; set; }
    /// <summary>
    /// Grows by one for a deed, whereas Gathered, Helps and Supplied grow by the deed's amount.
    /// </summary>
    public long Scoutings { get; set; }
    public long Helps { get; set; }
    public long Supplied { get; set; }
}

/// <summary>
/// One row for each rank of which the player has killed soldiers, made at the first kill.
/// </summary>
[Table("kills")]
internal sealed class KillsOfRank : PlayerRow
{
    public long Rank { get; set; }
    public long Count { get; set; }
}
