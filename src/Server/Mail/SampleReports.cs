/*
 * Answers the "reports" command with four invented battle reports; no battle is fought and no
 * troops change. The defence is written out by hand, with two overlapping fights, samples and
 * reinforcements, while the other three go through the local Send, which derives the samples from
 * the armies. Side and Army build each party from just its soldiers and losses. Times are offsets
 * in seconds from a common start, which Report, Sample and Delta add.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using static Protomsg.BattleVictoryType;
using static Protomsg.BRTroopDeltaType;
using static Protomsg.BRTroopSampleType;

namespace Server;

/// <summary>Reports of battles that take several alliances or much time, to look at.</summary>
internal static class SampleReports
{
    private const uint Infantry = 10101, Archers = 10201, Tower = 30501;
    private const long Length = 240;

    [Gm("reports", "sends reports of a defence with reinforcements, a won holy place, a defeat at one blow and a draw")]
    public static void SendByCommand(Turn turn, Player player, GmWords words)
    {
        // Starting Length seconds ago lets the longest battles end exactly now and none in the
        // future. The player's castle serves as the place of every report.
        var (place, start) = (Castles.Of(turn, player).Place.ToWire(), turn.Now - Length);
        var rival = new BRExtraMarch { PlayerId = 1, PlayerName = "Aldric", GuildShortName = "OAK", Head = player.Head };
        var me = Lord(new BRExtraCastle(), player);
        var temple = turn.Tables.All<TempleDefine>()[0];

        // The city holds out against two, with friends who come and go.
        var defence = new BattleMail
        {
            Victor = KBvtWin,
            BattleReport =
            {
                Report(BattleType.KBattleTypeCastle, KBvtWin, 0, 130, Side(BRExtraType.KBrextraTypeCastle, me, 9000, 2600, Ally()),
                    Side(BRExtraType.KBrextraTypeMarch, rival, 7000, 7000)),
                Report(BattleType.KBattleTypeCastle, KBvtWin, 90, Length, Side(BRExtraType.KBrextraTypeCastle, me, 8000, 1900, Ally()),
                    Side(BRExtraType.KBrextraTypeMarch, rival, 5200, 5200)),
            },
            TroopNumSample =
            {
                Sample(0, 9000, KTroopSampleTypeBegin), Sample(60, 7800), Sample(80, 9800), Sample(130, 8600), Sample(170, 7900),
                Sample(190, 8500), Sample(Length, 7100, KTroopSampleTypeEnd),
            },
            TroopDelta =
            {
                Delta(80, 2000, KBrtroopDeltaTypeJoin, "Maud"), Delta(150, -400, KBrtroopDeltaTypeLeave, "Maud"),
                Delta(190, 350, KBrtroopDeltaTypeTrain, player.Name), Delta(190, 250, KBrtroopDeltaTypeCure, player.Name),
            },
        };
        var loot = Goods.Of([Currency(3, 24_000), Currency(4, 18_500)]);
        // Sent directly, as the local Send makes reports of a single fight without loot. The loot
        // is only shown, not granted.
        Post.Send(turn, player, MailType.KMailBattleReport, defence, loot, isDelivered: true, isQuiet: true);

        var rally = Lord(new BRExtraGuildMarch(), player);
        Send(BattleType.KBattleTypeTempleNpc1, KBvtWin, Length, Side(BRExtraType.KBrextraTypeGuildMarch, rally, 60_000, 14_000, Ally()),
            Side(BRExtraType.KBrextraTypeTemple, new BRExtraTemple { ConfigId = (uint)temple.id }, 45_000, 45_000));
        // All 300 fall within one second, so this report has no sample between beginning and end.
        Send(BattleType.KBattleTypeWildPvp, KBvtLose, 1, Side(BRExtraType.KBrextraTypeMarch, Lord(new BRExtraMarch(), player), 300, 300),
            Side(BRExtraType.KBrextraTypeMarch, rival, 80_000, 10));
        Send(BattleType.KBattleTypeWildPvp, KBvtDraw, 40, Side(BRExtraType.KBrextraTypeMarch, Lord(new BRExtraMarch(), player), 4000, 900),
            Side(BRExtraType.KBrextraTypeMarch, rival, 4100, 850));

        void Send(BattleType type, BattleVictoryType victor, long length, BREntity own, BREntity enemy)
        {
            // Counts the whole side, allies included: the rally has 60,000 and Maud's 2,000 at
            // first, then 46,000 and 1,600.
            var (count, left) = (Count(own.Army.SelectMany(army => army.InitTroops)), Count(own.Army.SelectMany(army => army.CurrentTroops)));
            var mail = new BattleMail { Victor = victor, BattleReport = { Report(type, victor, 0, length, own, enemy) } };
            mail.TroopNumSample.Add(Sample(0, count, KTroopSampleTypeBegin));
            // The middle sample shows a third of the losses: (62,000 * 2 + 47,600) / 3 is 57,200
            // at second 120. In a very short battle it would crowd the other two; with a length of
            // 1 it would fall on the first.
            if (length > 3)
                mail.TroopNumSample.Add(Sample(length / 2, (count * 2 + left) / 3));
            mail.TroopNumSample.Add(Sample(length, left, KTroopSampleTypeEnd));
            Post.Send(turn, player, MailType.KMailBattleReport, mail, isQuiet: true);
        }

        BattleReport Report(BattleType type, BattleVictoryType victor, long from, long until, BREntity own, BREntity enemy) => new()
        {
            BattleType = type, Victor = victor, StartTime = start + from, EndTime = start + until, Position = place, Entity1 = own, Entity2 = enemy,
        };

        BRTroopSample Sample(long time, long count, BRTroopSampleType type = KTroopSampleTypeRoundTime) =>
            new() { Time = start + time, RemainTroopNum = (uint)count, Type = type };

        // Deltas only explain jumps that the samples must already contain, and nothing checks that
        // they agree. Maud's 2,000 at second 80 turn 7,800 into 9,800; 350 trained and 250 cured
        // at second 190 turn 7,900 into 8,500.
        BRTroopDelta Delta(long time, int by, BRTroopDeltaType type, string name) =>
            new() { Time = start + time, TroopNumDelta = by, Type = type, PlayerName = name, Head = player.Head };

        // Needs at least one soldier, because the losses are divided by that number.
        BREntity Side(BRExtraType type, IMessage who, uint soldiers, uint lost, params BRArmyData[] others)
        {
            // The id 1 has to match LeaderEntityId below, which names this army as the leader's
            // among the others.
            var army = Army(player.Name, 1, soldiers, lost);
            // DamageScale is the loss in thousandths, without the others' armies. Multiplying
            // first keeps the fraction: 2,600 of 9,000 gives 288.
            return new BREntity
            {
                Position = place, Power = soldiers * 4, ExtraType = type, ExtraAny = Any.Pack(who), Army = { army, others }, LeaderEntityId = 1,
                Hero1 = new HeroInfo { HeroId = army.Hero1.HeroId, HeroLv = army.Hero1.HeroLevel, Star = 4 }, DamageScale = 1000 * lost / soldiers,
            };
        }

        BRArmyData Ally() => Army("Maud", 2, 2000, 400);

        // Splits soldiers and losses in halves, an odd one going to the archers, with one tower
        // taken from their number. Maud's 2,000 are 1,000 infantry, 999 archers and a tower;
        // losing 400 leaves 800 and 800. Losses must not exceed the soldiers, or the unsigned
        // subtraction wraps round. The id is also an index into the heroes, so that table needs
        // more rows than the highest id.
        BRArmyData Army(string name, ulong id, uint soldiers, uint lost) => new()
        {
            PlayerName = name, EntityId = id, PlayerId = id, IsInit = true,
            Hero1 = new BRHeroSimple { HeroId = (uint)turn.Tables.All<HeroDefine>()[(int)id].hero_id, HeroLevel = 14 }, Hero2 = new BRHeroSimple(),
            InitTroops = { Troops(Infantry, soldiers / 2), Troops(Archers, soldiers - soldiers / 2 - 1), Troops(Tower, 1) },
            CurrentTroops = { Troops(Infantry, soldiers / 2 - lost / 2), Troops(Archers, soldiers - soldiers / 2 - (lost - lost / 2)) },
            SlightWoundTroops = { Troops(Infantry, lost / 2) }, SeriousWoundTroops = { Troops(Archers, (lost - lost / 2) / 2) },
            DeadTroops = { Troops(Archers, lost - lost / 2 - (lost - lost / 2) / 2), Troops(Tower, 1) },
        };
    }

    /// <summary>
    /// Fills in the player's id, name and head for any of the record classes, which share no
    /// interface with these properties.
    /// </summary>
    private static T Lord<T>(T record, Player player) where T : IMessage<T>
    {
        // Merging goes by field numbers, not names: it works only while T gives these three fields
        // the same numbers and types as BRExtraMarch. The compiler cannot notice a mismatch.
        record.MergeFrom(new BRExtraMarch { PlayerId = (ulong)player.Id, PlayerName = player.Name, Head = player.Head }.ToByteArray());
        return record;
    }

    private static long Count(IEnumerable<TroopData> troops) => troops.Sum(kind => kind.TroopUints);

    private static TroopData Troops(uint id, uint count) => new() { TroopId = id, TroopUints = count };

    private static Resource Currency(uint id, ulong amount) => new() { ResType = 1, SubType = id, Value = amount };
}
