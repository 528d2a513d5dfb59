/*
 * Does up to six random deeds as one player, undoes the accepted ones in random order, and
 * compares accounts taken before and after. No entry may rise and the number of soldiers must stay
 * the same, while other losses are allowed. The constructor prepares two cities, an alliance and
 * the targets, then fills a table that pairs each deed with its undoing. Several deeds leave an id
 * in a field for their undoing to read, so a deed has to be tried before it is undone.
 */
using static Protomsg.MarchCommandTarget;

namespace Server.Tests;

/// <summary>
/// Gives orders of every kind and takes them back, in any order. <c>ROUNDS=1000 SEED=3 ./test Server Undoing</c> does it for weeks of the
/// world's time.
/// </summary>
public sealed class UndoingTests : MarchTest
{
    private const int Tree = 53, FarmType = 2, RoadType = 200, TalentHero = 1002, SparePage = 2, RoundsBetweenRests = 25;

    private readonly Random _random = new(int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "1"));
    private readonly int _rounds = int.Parse(Environment.GetEnvironmentVariable("ROUNDS") ?? "10");
    private readonly long _alliance, _allysCity, _band, _mine, _fort;
    private readonly Dictionary<string, (Func<ErrorCode> Do, Func<ErrorCode> Undo)> _deeds;
    /// <summary>
    /// For each deed tried so far, the default code once it has succeeded, otherwise its latest
    /// refusal.
    /// </summary>
    private readonly Dictionary<string, ErrorCode> _outcomes = [];
    /// <summary>
    /// Written by a deed as it is tried and read by its undoing.
    /// </summary>
    private uint _upgraded, _farm, _tree;
    private ulong _rally;
    private CityCoord _road = new();

    public UndoingTests()
    {
        var (ally, allyId) = Settle(2);
        string[] city =
        [
            "guide", "townhall 16", "build 6 10", "build 9 10", "build 10 10", "build 13 12", "build 16 10", "build 17 10", "build 19 10",
            "build 14 10 2", "tech 221", "troops 10201 3000", "hero 1002 20", "hero 1003 20", "give food 90000000", "give wood 90000000",
            "give stone 90000000", "give gold 90000000",
        ];
        Gm(ally, city);
        Gm(ally, "alliance OAK");
        Gm(Lord, city);
        // The alliance's id is read only after this, because membership is undone by joining that
        // same alliance again.
        Gm(Lord, "alliance OAK", "beaten 4", $"give ap {Defaults.vitalitylimit}", "time +1");
        (_alliance, _allysCity) = (PlayerOf(LordId).AllianceId, PlayerOf(allyId).CastleEntityId);
        (_band, _mine) = (Band(3, x: 60, y: 40), Farm(x: -50, y: 40));
        _fort = Server.Run(turn => Barbarians.Add(turn, Tables.Get<WorldBarbarianDefine>(Barbarians.Forts + 1), Near(-20, -70)).Id);
        // A deed answers with the default code when it is accepted. The order for help names the
        // building of the last attempted upgrade, or 0 before the first attempt, and has nothing
        // to undo.
        _deeds = new()
        {
            ["an attack"] = (() => Out(KMarchCommandTargetBattle, _band), Home),
            ["gathering"] = (() => Out(KMarchCommandTargetCollect, _mine), Home),
            ["a reinforcement"] = (() => Out(KMarchCommandTargetJoinReenforce, _allysCity), Home),
            ["an upgrade"] = (
                () => Do(new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = _upgraded = NumberOf(14) }),
                () => Do(new MsgCL2GSCityCancelBuildingRequest { BuildingId = _upgraded })),
            ["a farm"] = (() => Create(FarmType, out _farm), () => Do(new MsgCL2GSCityCancelBuildingRequest { BuildingId = _farm })),
            ["a tree"] = (() => Create(Tree, out _tree), () => Do(new MsgCL2GSCityRemoveBuildingRequest { BuildingId = _tree })),
            ["a road"] = (
                () => Do(new MsgCL2GSCityAddRoadRequest { RoadType = RoadType, Coords = { NewRoad() } }),
                () => Do(new MsgCL2GSCityRemoveRoadRequest { Coords = { _road } })),
            ["training"] = (
                () => Do(new MsgCL2GSTrainRequest { Army = new ArmyInfo { ArmyId = Infantry, Count = 100 } }),
                () => Do(new MsgCL2GSCancelTrainRequest { ArmyId = Infantry })),
            ["a promotion"] = (
                () => Do(new MsgCL2GSUpRankRequest { Army = new ArmyInfo { ArmyId = 10201, Count = 100 } }),
                () => Do(new MsgCL2GSCancelTrainRequest { ArmyId = 10202 })),
            ["research"] = (Research, () => Do(new MsgCL2GSCancelResearchRequest())),
            ["a rally"] = (Rally, () => Do(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = _rally })),
            ["membership"] = (
                () => Do(new MsgCL2GSGuildQuitRequest()), () => Do(new MsgCL2GSGuildJoinRequest { GuildId = (ulong)_alliance })),
            ["a talent"] = (
                () => Do(new MsgCL2GSUpgradeTalentRequest { HeroId = TalentHero, TalentIndex = SparePage, TalentId = FirstTalent() }),
                () => Do(new MsgCL2GSResetTalentRequest { HeroId = TalentHero, TalentIndex = SparePage })),
            ["a caravan"] = (
                () => Do(new MsgCL2GSTransportRequest { TransportIndex = 1, Command = BusyPlayer.Cart((ulong)allyId, stone: 900) }),
                () => Do(new MsgCL2GSTransportRequest
                    { TransportIndex = 1, Command = new TransportCommand { CommandType = TransportCommandType.KTransportCommandTypeMoveBack } })),
            ["help"] = (
                () => Do(new MsgCL2GSGuildAssistAskForAssistRequest
                    { Item = new GuildAssistItem { Type = AssistType.KAssistTypeBuilding, Id = _upgraded } }),
                () => default),
        };
    }

    [Fact]
    public void Nothing_pays_for_being_undone()
    {
        var before = Account();
        for (var round = 1; round <= _rounds; round++)
        {
            // Up to a day goes by, with its harvest, its tasks and its events.
            if (round % RoundsBetweenRests == 0)
            {
                // Harvests and events of the rest would look like gains, so the account is taken
                // anew after them.
                Skip(_random.Next((int)TimeSpan.SecondsPerDay));
                Gm(Lord, "give food 1000000", "give wood 1000000", "give stone 1000000", "give gold 1000000");
                before = Account();
            }

            // The six draws may repeat: two roads, three trainings and a tree leave three names.
            // FindAll then carries the deeds out in that order and keeps those that were accepted.
            var names = _random.GetItems(_deeds.Keys.ToArray(), 6).Distinct().ToList();
            var begun = names.FindAll(Begin);
            if (begun.Count == 0)
                continue;

            Skip(_random.Next(3));
            // The random picks set the order, and the full list at the end makes sure that nothing
            // is left out. With A, B and C begun and the picks C, A, C, A, A, C, the order is C,
            // A, B.
            foreach (var name in _random.GetItems(begun.ToArray(), 2 * begun.Count).Concat(begun).Distinct())
                _deeds[name].Undo();

            // What is still carried along the road is in no entry of the account, and its arrival
            // in a later round would pass for a gain.
            SkipUntil(() => Server.Run(turn => Marches.Of(turn, turn.PlayerOf(LordId)).Count == 0 && turn.Db.Table<Caravan>().Count() == 0));

            var after = Account();
            // An entry that was not there before counts as zero, so a new item shows as 0 -> 1.
            // Entries that have vanished are not looked at, since losing is allowed.
            var gains = after.Where(entry => entry.Value > before.GetValueOrDefault(entry.Key))
                .Select(entry => $"{entry.Key}: {before.GetValueOrDefault(entry.Key)} -> {entry.Value}").ToList();
            Assert.True(gains.Count == 0, $"After {string.Join(", ", begun)} in round {round}:\n{string.Join('\n', gains)}");
            // More soldiers would have failed above already; this also catches fewer.
            Assert.Equal(before["soldiers"], after["soldiers"]);

            // Each undone deed may cost something, and next to the sum of that a later gain would not be seen.
            before = after;
        }

        // Fewer than 100 rounds leave too much to chance. In longer runs each deed that was tried
        // must have been accepted at least once.
        Assert.True(_rounds < 100 || _outcomes.Values.All(code => code == default), $"Some are never done: {string.Join(", ", _outcomes)}");
    }

    private bool Begin(string name)
    {
        var code = _deeds[name].Do();
        // A success sticks: a refusal followed by a success leaves the default code, and later
        // refusals do not replace it.
        _outcomes[name] = _outcomes.GetValueOrDefault(name, code) == default ? default : code;
        return code == default;
    }

    /// <summary>All that a player can gain.</summary>
    private Dictionary<string, long> Account() => Server.Run(turn =>
    {
        var (player, account) = (turn.PlayerOf(LordId), new Dictionary<string, long>());
        // The entry for action points that this loop writes is replaced right below.
        foreach (var currency in Enum.GetValues<CurrencyType>())
            account[$"{currency}"] = player.AmountOf(currency);

        // Up to their limit they grow by themselves.
        account[$"{CurrencyType.KCurrencyTypeAp}"] = Math.Max(Defaults.vitalitylimit, player.ActionPoints);
        turn.RowsOf<ItemStack>(player).ForEach(item => account[$"item {item.ItemId}"] = item.Count);
        foreach (var task in turn.Find<TaskLog>(LordId)?.Tasks ?? [])
            account[$"task {task.TaskId}"] = (long)task.Value;
        foreach (var part in turn.Db.Table<ActivityPart>().Where(part => part.PlayerId == LordId))
        {
            account[$"score {part.ActivityId}"] = part.Score;
            foreach (var task in part.Tasks.Tasks)
                account[$"event's task {task.TaskId}"] = (long)task.Value;
        }

        // Neither boards nor milestones are narrowed to this player, so a gain of the ally or of
        // the whole world fails the test too.
        foreach (var score in turn.Db.Table<BoardScore>())
            account[$"board {score.Board} of {score.Owner}"] = score.Score;
        foreach (var milestone in turn.Db.Table<Milestone>())
            account[$"milestone {milestone.Id}"] = milestone.Value;
        account["power"] = player.Power;
        account["soldiers"] = Census(turn);
        return account;

        // Soldiers at home and on the march are added up, so that being away does not count as a
        // loss.
        long Census(Turn at) => at.RowsOf<Troops>(player).Sum(row => row.Count) + Marches.Of(at, player).SelectMany(march => march.Everybody)
            .Sum(kind => kind.Count);
    });

    private ErrorCode Do(Google.Protobuf.IMessage request) => Lord.CodeOf(request);

    /// <summary>
    /// The hero is 1001, 1002 or 1003. Should the order be refused, the deed is simply not among
    /// those to undo.
    /// </summary>
    private ErrorCode Out(MarchCommandTarget errand, long target) =>
        Do(NewMarch(Order(errand, target), hero: (uint)(1001 + _random.Next(3))));

    /// <summary>
    /// Calls back all five slots whatever is in them, so undoing one march brings the others home
    /// as well. The answers are ignored, since an empty slot is no fault here.
    /// </summary>
    private ErrorCode Home()
    {
        for (var slot = 1u; slot <= 5; slot++)
            Command(slot, Order(KMarchCommandTargetMoveBack));
        return default;
    }

    /// <summary>
    /// The requests are sent lazily, for 101 up to 130, and stop at the first that is accepted, so
    /// one call starts at most one research. If 101 and 102 are refused and 103 is accepted, 104 is
    /// never asked for. If all are refused, the fallback code marks the deed as not done.
    /// </summary>
    private ErrorCode Research() => Enumerable.Range(101, 30).Select(type => Do(new MsgCL2GSResearchRequest { TechId = (uint)type }))
        .FirstOrDefault(code => code == default, ErrorCode.KEctechnologyMaxLevel);

    private ErrorCode Rally()
    {
        // Only the army of this march is used; the march itself is never sent.
        var army = NewMarch(new MarchCommand(), hero: (uint)(1001 + _random.Next(3))).Army;
        var reply = Lord.Ask<MsgGS2CLCreateGuildMarchReply>(
            new MsgCL2GSCreateGuildMarchRequest { ArmyData = army, WaitTimeIndex = 11, Command = new MarchCommand { TargetId = (ulong)_fort } });
        _rally = reply.GuildMarchEntityId;
        return (ErrorCode)reply.ErrorCode;
    }

    private ErrorCode Create(int type, out uint building)
    {
        var reply = Lord.Ask<MsgGS2CLCityCreateBuildingReply>(new MsgCL2GSCityCreateBuildingRequest
            { ConstructionType = (uint)type, Coord = FreeCells(Tables.Get<CityBuildingDefine>(type).size) });
        // Stored even after a refusal, which does no harm because a refused deed is not undone.
        building = reply.BuildingId;
        return (ErrorCode)reply.ErrorCode;
    }

    /// <summary>
    /// Takes the first cell, in the order of the bounds, where an area of this size is free. The
    /// ground is read anew at each call, so a tree begun after a farm does not get the farm's
    /// cells. Throws when there is no room left.
    /// </summary>
    private CityCoord FreeCells(int size) => Server.Run(turn =>
    {
        var ground = new CityGround(turn, turn.PlayerOf(LordId));
        return ground.Bounds.Cells.Where(cell => ground.IsFree(new CellArea(cell.X, cell.Y, size)))
            .Select(cell => new CityCoord { X = cell.X, Y = cell.Y }).First();
    });

    /// <summary>
    /// Keeps the cell while the request is being built, because the removal has to name the same
    /// one.
    /// </summary>
    private CityCoord NewRoad() => _road = FreeCells(1);

    /// <summary>
    /// Throws if the city has no building of this type, so the constructor has to have placed one.
    /// </summary>
    private uint NumberOf(int type) =>
        Server.Run(turn => (uint)Building.Of(turn, turn.PlayerOf(LordId)).First(building => building.Type == type).Number);

    private static uint FirstTalent()
    {
        // Picks a talent of level 1 from one of the hero's own trees, which needs no other talent
        // to be looked up first.
        var trees = Tables.Get<HeroDefine>(TalentHero).talent;
        return (uint)Tables.All<HeroTalentGainTreeDefine>().First(row => trees.Contains(row.gainTree) && row.level == 1).ID;
    }
}
