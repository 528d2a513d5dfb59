/*
 * Checks that a world can run while rows that it names are missing from its tables, and that its
 * players have what is theirs when the rows return. The first two tests build up a world, take
 * rows away with Drop, restart and look, then clear Options.Hotfix and restart to compare; the
 * third begins without a row and lets it appear. Drop and the clearing change only Options, so
 * they count from the next Restart, after which the player has to Enter anew. Helpers that take a
 * Turn run inside Server.Run and work on the world directly.
 */
namespace Server.Tests;

/// <summary>A later version or a hot fix can drop what a world names, and the next one can bring it back.</summary>
public sealed class DroppedRowsTests : WorldTest
{
    /// <summary>
    /// Keys of rows in the tables that the first test pairs them with. Temple is the id of an
    /// entity as well, by which BesiegeTemple finds it.
    /// </summary>
    private const int Swordsmen = 10103, Horsemen = 10203, Captain = 1005, Temple = 10003, Pass = 20001, WoodCentre = 9;

    [Fact]
    public async Task A_world_plays_on_without_the_rows_that_it_names_and_has_lost_nothing_when_they_are_back()
    {
        Options = Options with { IsPopulated = true };
        Restart();
        var player = Enter();
        Gm(player, ["guide", .. File.ReadAllLines(Path.Combine(Options.Content, "scenarios", "grown.txt"))]);
        Gm(player, "clearfog 60", $"capture {Temple}", $"capture {Pass}", "war fort", "war flag", "spawn food 4 -16 -6", "march -16 -6 800", "march 8 -12 500");
        Server.Run(FoundCentre);
        Gm(player, "fight 1014 300 1009");
        // Waits until a fighter bears a status, for at most 60 steps of a second. Without one
        // there would be no status ids to collect below, and Drop fails when it removes no row.
        for (var seconds = 0; Fighters().All(fighter => fighter.Statuses.Count == 0); seconds++)
        {
            Assert.True(seconds < 60, "No hero uses his skill.");
            Gm(player, "time +1");
        }

        Gm(player, "attackme 100000");
        var cave = Server.Run(NearestCave);
        var visit = new ScoutCommand { TargetType = ScoutCommandTarget.KScoutCommandTargetVisitCave, TargetId = (ulong)cave };
        Assert.Equal(default, player.CodeOf(new MsgCL2GSScoutRequest { ScoutIndex = 1, Command = visit }));
        // Comes last in the set-up: no time command follows it before the restart, so the garrison
        // and the new battle are there when the ids are gathered.
        Server.Run(BesiegeTemple);
        var before = Holdings();
        // Many ids are read from the world as it stands, so that the dropped rows are ones in use
        // by running battles, gatherers and milestones. Repeated ids do no harm, as Drop only asks
        // whether a row's id is among them.
        var dropped = new Dictionary<Type, int[]>
        {
            [typeof(TroopDefine)] = [Swordsmen, Horsemen],
            [typeof(HeroDefine)] = [Captain],
            [typeof(ChooseInfluenceDefine)] = [101],
            [typeof(SkillsDefine)] = [.. Fighters().SelectMany(fighter => fighter.Skills)],
            [typeof(SkillStatusDefine)] = [.. Fighters().SelectMany(fighter => fighter.Statuses).Select(status => status.StatusId)],
            [typeof(WorldBarbarianDefine)] = [1001, 2001, .. Ids("ConfigId from entities where Type = 102 and BattleId <> 0")],
            [typeof(ResourceGatherTypeDefine)] = [10001, .. Ids("ConfigId from entities where Id in (select MineId from gatherers)")],
            [typeof(AllianceBuildingTypeDefine)] = [WoodCentre],
            [typeof(TempleDefine)] = [Temple],
            [typeof(PassDefine)] = [Pass],
            [typeof(CaveDefine)] = [(int)cave],
            [typeof(EvolutionMilestoneDefine)] = Ids("max(Id) from milestones"),
        };

        foreach (var (record, ids) in dropped)
            Drop(record, ids);
        Restart();
        await Server.Ready;
        player = Enter();
        var city = player.Notice<MsgGS2CLMapDataNotice>().Castle.Position;
        // The steps add up to 94,205 seconds, a little over 26 hours, from a short tick to a whole
        // day at once. The map is viewed before each, so what stands around the city is also sent
        // without its rows.
        foreach (var seconds in (int[])[5, 600, 7200, 86_400])
        {
            player.Ask<MsgGS2CLViewMapReply>(new MsgCL2GSViewMapRequest { Position = city });
            Gm(player, $"time +{seconds}");
        }

        // The server is stopped before its log is judged and its database is opened again. The
        // books are read with the same hot fix, as the rows are still missing at this point.
        Server.Dispose();
        Assert.Empty(Logged);
        using (var books = new Books(DatabasePath, new TableSet(Options.Content, hotfix: Options.Hotfix)))
            Assert.Empty(books.Contradictions());

        Options = Options with { Hotfix = null };
        Restart();
        Enter();
        // More than a day has passed in the world, yet the sums must be the same: Holdings counts
        // soldiers wherever they are, so a march that came home changes nothing.
        Assert.Equal(before, Holdings());
    }

    [Fact]
    public void What_was_sent_or_paid_for_is_neither_lost_nor_paid_for_twice()
    {
        const int Pack = 101030002, Quarrying = 101, ItsFirstLevel = 110101;
        var wounded = new ArmyInfo { ArmyId = Horsemen, Count = 50 };
        var player = Enter();
        Gm(player, "guide", "townhall 5", "build 13 5", "build 14 5", "give food 99999", "give wood 99999", "give stone 99999",
            $"wound {Horsemen} 50");
        Assert.Equal(default, player.CodeOf(new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { wounded } }));
        // Read between the two orders: the price of the treatment is already off, that of the
        // research not yet.
        var food = (player = Enter()).Notice<MsgGS2CLPlayerBaseNotice>().Food;
        Assert.Equal(default, player.CodeOf(new MsgCL2GSResearchRequest { TechId = Quarrying }));
        var letter = Server.Run(turn =>
        {
            var gift = Goods.Gems(1) + Goods.Item(Pack, 7) + Goods.Soldiers(Swordsmen, 9);
            Post.Send(turn, turn.PlayerOf(1), MailType.KMailSystemNormal, new NormalMailContent(), gift);
            // Asked in the same turn as the sending, so the highest id is this letter's.
            return turn.Db.ExecuteScalar<long>("select max(Id) from mails");
        });

        Drop(typeof(ItemDefine), Pack);
        Drop(typeof(TroopDefine), Swordsmen, Horsemen);
        Drop(typeof(ScienceDefine), ItsFirstLevel);
        Restart(downSeconds: 86_400);
        player = Enter();
        // Equal food means that what the research took has been given back and that the treatment
        // has not been refunded. The end time of 0 means that no treatment is still running after
        // the day.
        Assert.Equal((food, 0), (player.Notice<MsgGS2CLPlayerBaseNotice>().Food, player.Notice<MsgGS2CLHospitalInfoNotice>().EndTime));
        var order = new MailOperator { Id = (ulong)letter, ReadFlag = (uint)MailReadFlag.KMailFlagExtract };
        var claimed = player.Ask<MsgGS2CLMailOperatorReply>(new MsgCL2GSMailOperatorRequest { OperatorIds = { order } });
        // Only the gems can be handed out now, since the rows of the pack and the swordsmen are
        // gone. The rest must stay owed.
        Assert.Equal(Goods.Gems(1).ToSet(), claimed.Set);

        Options = Options with { Hotfix = null };
        Restart();
        player = Enter();
        // The letter is not claimed again, so the packs come from the first claim. The count must
        // match exactly: 14 would mean that they were given twice.
        Assert.Contains(new ItemInfo { ItemId = Pack, Count = 7 }, player.Notice<MsgGS2CLAllItemNotice>().Infos);
        Assert.Equal(default, player.CodeOf(new MsgCL2GSHospitalAwardTreatmentRequest()));
        // Enters once more because the army notice of the last login was sent before the healed
        // came home.
        var soldiers = Enter().Notice<MsgGS2CLAllArmyNotice>().Infos[0].ArmyInfo;
        Assert.Contains(wounded, soldiers);
        Assert.Contains(new ArmyInfo { ArmyId = Swordsmen, Count = 9 }, soldiers);
    }

    [Fact]
    public void Soldiers_who_are_healed_as_their_civilisation_gets_a_kind_of_its_own_come_home_once()
    {
        const int Guards = 10104, Oathguards = 11104;
        // The world starts without the civilisation's own kind, so the wounded go into treatment
        // as Guards.
        Drop(typeof(TroopDefine), Oathguards);
        Restart();
        var player = Enter();
        Gm(player, "guide", "civilisation 101", "build 14 5", "give food 99999", "give wood 99999", "give gold 99999", $"wound {Guards} 50");
        var guards = new ArmyInfo { ArmyId = Guards, Count = 50 };
        Assert.Equal(default, player.CodeOf(new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { guards } }));

        Options = Options with { Hotfix = null };
        Restart(downSeconds: 86_400);
        Assert.Equal(default, Enter().CodeOf(new MsgCL2GSHospitalAwardTreatmentRequest()));
        // A second restart shows what was really saved, and would bring to light soldiers who are
        // handed out again on starting.
        Restart();
        player = Enter();
        Assert.Equal(0, player.Notice<MsgGS2CLHospitalInfoNotice>().EndTime);
        // Exactly 50 are expected, and under the new id: 100 would mean that they had come home
        // twice.
        Assert.Contains(new ArmyInfo { ArmyId = Oathguards, Count = 50 }, player.Notice<MsgGS2CLAllArmyNotice>().Infos[0].ArmyInfo);
    }

    private static int FoundCentre(Turn turn)
    {
        var alliance = turn.PlayerOf(1).AllianceId;
        // First throws when the alliance has no flag, so this can run only once it has one.
        var flag = Stronghold.Of(turn, alliance).First(building => building.Kind == EntityType.KEntityTypeGuildFlag).Entity(turn).Place;
        var row = turn.Tables.Get<AllianceBuildingTypeDefine>(WoodCentre);
        // Finished in the turn in which it is founded, so no building time has to pass.
        Construction.Finish(turn, Construction.Found(turn, alliance, row, new MapPoint(flag.X + 9000, flag.Y + 9000)));
        return 0;
    }

    /// <summary>
    /// The world must hold at least one cave. The id of the entity is also used as the key in
    /// CaveDefine.
    /// </summary>
    private static long NearestCave(Turn turn) => turn.Query<Entity>("select * from entities where Type = ?", EntityType.KEntityTypeCave)
        .MinBy(cave => cave.Place.DistanceTo(Castles.Of(turn, turn.PlayerOf(1)).Place))!.Id;

    /// <summary>
    /// The first column is the row's id. At least one row must go, or the test would pass without
    /// having dropped anything. Calls have to add up, as the tests make several before one Restart.
    /// </summary>
    private void Drop(Type record, params int[] ids) => Options = Options with
    {
        Hotfix = HotfixOf(record, (rows, _) => Assert.NotEqual(0, rows.RemoveAll(row => ids.Contains(int.Parse(row[0]))))),
    };

    /// <summary>An army of the alliance's is in it, and a stranger's fights that.</summary>
    private static int BesiegeTemple(Turn turn)
    {
        var temple = turn.Find<Entity>(Temple)!;
        // Only lords without a march are taken, split into those of player 1's alliance and the
        // others. There must be one of each, or First throws.
        var lords = ComputerPlayers.Neighbours(turn).FindAll(lord => Marches.Of(turn, lord).Count == 0).ToLookup(lord => lord.AllianceId == turn.PlayerOf(1).AllianceId);
        // The garrison goes in before the stranger engages, so that he finds it there.
        Put(lords[true].First(), MarchCommandTarget.KMarchCommandTargetJoinReenforce, MarchCommandStatus.KMarchCommandStatusReenforce, Temple);
        Battles.Engage(turn, Put(lords[false].First(), MarchCommandTarget.KMarchCommandTargetBattle, MarchCommandStatus.KMarchCommandStatusMoving, 0), temple);
        return 0;

        // Sets the army down at the temple without any travel. Its state lies in two rows, the
        // march with status and host and the entity with errand, target and place, so both are
        // saved.
        Entity Put(Player lord, MarchCommandTarget errand, MarchCommandStatus status, long host)
        {
            var march = ComputerMarches.Muster(turn, lord)!;
            var entity = march.Entity(turn);
            (march.Status, march.HostId) = (status, host);
            (entity.Errand, entity.TargetId, entity.Place) = (errand, Temple, temple.Place);
            turn.Save(march);
            return turn.Save(entity);
        }
    }

    /// <summary>His civilisation, his soldiers of the two kinds wherever they are, his captain, and what his alliance holds.</summary>
    private (int, long, long, string, string) Holdings() => Server.Run(turn =>
    {
        var player = turn.PlayerOf(1);
        // Adds up those at home, the wounded who wait and those on marches: 100, 20 and 30 make
        // 150. A kind that is nowhere gives an empty group and thus 0.
        var soldiers = turn.RowsOf<Troops>(player).Select(row => new Amount(row.TroopId, row.Count))
            .Concat(turn.RowsOf<Wounded>(player).Select(row => new Amount(row.TroopId, row.Waiting)))
            .Concat(Marches.Of(turn, player).SelectMany(march => march.Everybody)).ToLookup(kind => kind.Id, kind => kind.Count);
        return (player.CampId, soldiers[Swordsmen].Sum(), soldiers[Horsemen].Sum(), $"{Heroes.Find(turn, player, Captain)?.Read()}",
            string.Join(',', HolyPlaces.Of(turn, player.AllianceId).Select(place => place.Id)));
    });

    private List<Fighter> Fighters() => Server.Run(turn =>
        turn.Query<StoredBattle>("select * from battles").SelectMany(stored => stored.Battle.Fighters).ToList());

    /// <summary>
    /// The query is what follows "select distinct", such as "max(Id) from milestones".
    /// </summary>
    private int[] Ids(string query) => Server.Run(turn => turn.Db.QueryScalars<int>($"select distinct {query}").ToArray());
}
