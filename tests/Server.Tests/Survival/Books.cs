/*
 * Audits the SQLite file of a world. Begin adds tables and triggers that record what play would
 * otherwise erase; Supply, Rest and Lock then change the conditions under which players act.
 * Balance adds up what is held, spent and lost, and Forgotten compares the messages players
 * received with what the file holds. Both need the notes of Begin, while Contradictions reads the
 * world's own tables and works without them. The queries see the file at the moment they run.
 */
using SQLite;
using static Protomsg.CurrencyType;

namespace Server.Tests;

/// <summary>
/// Reads a world's file while no server writes. Triggers in the file note what its tables forget: what was paid for works, the batches that
/// were collected, the tax on deliveries, old mails, and each state of a purse. So what a player owns can be added up from where it went.
/// </summary>
internal sealed class Books : IDisposable
{
    /// <summary>An item that nobody finds, wins or uses.</summary>
    public const int Bought = 303010001;

    /// <summary>
    /// These three states go as numbers into the queries of Misfits, which treats armies in them as
    /// standing still for a good reason.
    /// </summary>
    private const int Camps = (int)MarchCommandStatus.KMarchCommandStatusStation;
    private const int Works = (int)MarchCommandStatus.KMarchCommandStatusCollect;
    private const int Inside = (int)MarchCommandStatus.KMarchCommandStatusReenforce;

    /// <summary>
    /// The currencies that Balance follows. They are summed over all players together, because
    /// caravans and plunder move them from one owner to another.
    /// </summary>
    private static readonly CurrencyType[] s_resources = [KCurrencyTypeStone, KCurrencyTypeGold];

    private readonly SQLiteConnection _db;
    private readonly TableSet _tables;

    public Books(string path, TableSet tables) => (_db, _tables) = (new SQLiteConnection(path), tables);

    public void Dispose() => _db.Dispose();

    /// <summary>Begins to take notes.</summary>
    public void Begin()
    {
        // A batch is noted only if it was done when its row went, so cancelled ones do not count.
        // Deliveries are keyed by caravan, so writing one again replaces its note instead of
        // doubling the tax. The condition "where 0" copies the columns of mails without a row, and
        // mails are saved before deletion, while they can still be read. Loads of computer players
        // are kept when their marches vanish. Each update of a player adds a row, so noted_purses
        // lists the states a purse has passed through.
        string[] steps =
        [
            "create table noted_works (PlayerId, Paid)",
            "create trigger note_work after insert on works begin insert into noted_works values (new.PlayerId, new.Paid); end",
            "create table noted_batches (PlayerId, Count)",
            $"""
            create trigger note_batch after delete on works when old.Kind = {(int)WorkKind.Training} and old.IsDone
            begin insert into noted_batches values (old.PlayerId, old.Count); end
            """,
            "create table noted_deliveries (CaravanId primary key, Package)",
            """
            create trigger note_delivery after insert on caravans when new.HasDelivered
            begin insert or replace into noted_deliveries values (new.Id, new.Package); end
            """,
            "create table old_mails as select * from mails where 0",
            "create trigger keep_mail before delete on mails begin insert into old_mails select * from mails where Id = old.Id; end",
            "create view noted_mails as select * from mails union all select * from old_mails",
            "create table noted_lines (Number)",
            """
            create trigger note_line after insert on chat_lines when new.Channel like '2:%'
            begin insert into noted_lines values (new.Number); end
            """,
            "create table noted_plunder (Load)",
            """
            create trigger note_plunder after delete on marches when old.PlayerId in (select PlayerId from computer_players)
            begin insert into noted_plunder values (old.LoadBytes); end
            """,
            "create table noted_purses (PlayerId, Food, Wood, Stone, Gold, Gems)",
            """
            create trigger note_purse after update on players
            begin insert into noted_purses values (new.Id, new.Food, new.Wood, new.Stone, new.Gold, new.Gems); end
            """,
        ];
        // Needs the world's tables to exist already, and works once per file: a second call fails
        // because noted_works is there.
        Array.ForEach(steps, step => _db.Execute(step));
    }

    /// <summary>Makes good what the players have lost and spent, so that they go on.</summary>
    public void Supply()
    {
        // Raises what is low and never lowers it, except that action points are set outright. Only
        // existing rows are touched, so a kind of troop without a row does not come back. The
        // additions are not noted: compare balances only if no call lies between them.
        const int Soldiers = 20_000, Riches = 900_000;
        const string OfPeople = "not in (select PlayerId from computer_players)";
        _db.Execute($"update troops set Count = {Soldiers} where Count < {Soldiers} and PlayerId {OfPeople}");
        _db.Execute($"""
            update players set Food = max(Food, {Riches}), Wood = max(Wood, {Riches}), Stone = max(Stone, {Riches}),
            Gold = max(Gold, {Riches}), ActionPoints = 1000 where Id {OfPeople}
            """);
    }

    /// <summary>The world has been left alone for so long.</summary>
    public void Rest(long seconds) => _db.Execute("update kingdom set TimeOffset = TimeOffset + ?", seconds);

    /// <summary>Nothing can be written into the file for a moment.</summary>
    public void Lock(TimeSpan time)
    {
        // Lets the next statement wait up to 10 seconds for a writer to finish instead of failing
        // at once.
        _db.BusyTimeout = TimeSpan.FromSeconds(10);
        // Takes the write lock immediately, although nothing is written; a plain begin would take
        // it only at the first write. The rollback releases it.
        _db.Execute("begin immediate");
        Thread.Sleep(time);
        _db.Execute("rollback");
    }

    /// <summary>What the players own, with all that has been spent or has fallen. It stays the same, whatever they do.</summary>
    public string Balance(IReadOnlyList<BusyPlayer> players) => string.Join('\n', players.Select(player =>
        $"{player.Id}: {Soldiers(player.Id)} soldiers, {Gems(player.Id)} gems")
        .Append($"{Resources(players.Select(player => player.Id))} of stone and gold"));

    /// <summary>Soldiers of a player, wherever they are and whatever became of them, without those who were trained.</summary>
    private long Soldiers(long playerId)
    {
        // Marches without a slot are left out of the count.
        var marches = _db.Table<March>().Where(march => march.PlayerId == playerId && march.Slot > 0).ToList();
        // Each soldier must be counted in one place, wherever he goes. If 5 of 100 die, troops
        // show 95 and the records 5. If a batch of 20 is collected, troops show 120 and the noted
        // 20 are taken off again. Soldiers given as the price of a work are added back, and those
        // struck down in a battle still running at the city come from FallenInCity.
        return Sum("troops", "Count") + marches.SelectMany(march => march.Everybody).Sum(kind => kind.Count)
            + Sum("wounded", "Waiting + Healing") + Sum("records", "Dead") + FallenInCity(playerId) + PaidFor(playerId, GoodKind.Soldiers)
            - Sum("noted_batches", "Count");

        // The sum over no rows is null in SQL, hence the coalesce. Table and column cannot be
        // bound as parameters and come from the calls above; the player's id is bound.
        long Sum(string table, string column) =>
            _db.ExecuteScalar<long>($"select coalesce(sum({column}), 0) from {table} where PlayerId = ?", playerId);
    }

    /// <summary>Gems of a player, held or spent in the shop, without those who were bought or claimed.</summary>
    private long Gems(long playerId)
    {
        // The first purchase of a pack gives firstPresenter in place of presenter. With denarNum
        // 200, presenter 10 and firstPresenter 200, two purchases make 2 * 210 + 200 - 10 = 610.
        var player = _db.Get<Player>(playerId);
        var bought = _db.Table<Offer>().Where(offer => offer.PlayerId == playerId && offer.Mall == RechargeMallType.KRechargeMallTypeGem)
            .ToList().Sum(offer => _tables.Get<RechargeGemMallDefine>(offer.Key) is var row
                ? (offer.Count * (row.denarNum + row.presenter)) + row.firstPresenter - row.presenter : 0);
        // The item is never used up, so the number held tells how many were bought and thus what
        // they cost.
        var spent = _db.ExecuteScalar<long>("select coalesce(sum(Count), 0) from items where PlayerId = ? and ItemId = ?", playerId, Bought)
            * _tables.Get<ItemDefine>(Bought).price_gem;
        // Income from purchases and claimed mails is taken off and spending is put back, which
        // leaves a number that play should not change.
        return player.Gems + player.PaidGems + spent + PaidFor(playerId, GoodKind.Currency, KCurrencyTypeEmoney) - bought
            - Claimed(playerId, KCurrencyTypeEmoney);
    }

    /// <summary>Stone and gold of all players together, held, under way, spent, or carried off by the computer's lords.</summary>
    private long Resources(IEnumerable<long> players) => s_resources.Sum(resource => players.Sum(id =>
            _db.Get<Player>(id).AmountOf(resource) + PaidFor(id, GoodKind.Currency, resource) - Claimed(id, resource))
        + _db.Table<Caravan>().Where(caravan => !caravan.HasDelivered).ToList()
            .Sum(caravan => Load(caravan.Package, resource, load => load.Value + load.Tax))
        + _db.QueryScalars<byte[]>("select Package from noted_deliveries").Sum(package => Load(package, resource, load => load.Tax))
        + _db.QueryScalars<byte[]>("select LoadBytes from marches union all select Load from noted_plunder")
            .SelectMany(load => ResourceData.Parser.ParseFrom(load).BattleRes).Where(good => good.SubType == (uint)resource)
            .Sum(good => (long)good.Value));

    /// <summary>What the players have been told and does not hold.</summary>
    public IEnumerable<string> Forgotten(BusyPlayer player)
    {
        foreach (var message in player.Told)
        {
            // Decides for each message whether the file bears it out. A purse changes constantly,
            // so the amount told need only match one of its noted states; since notes start with
            // Begin, earlier amounts may have none. Levels and counts can have grown since, so at
            // least the value told is enough. Mails are also found after deletion. Currencies
            // without a column, failed research, other chats and other kinds of message pass
            // unchecked.
            var isKept = message switch
            {
                MsgGS2CLPlayerAttributeNotice notice => notice.Attributes.Where(value => value.Type == (uint)PlayerAttributeType.KPlayerAttrCurrency)
                    .All(value => ColumnOf((CurrencyType)value.SubType) is not { } column
                        || Has($"from noted_purses where PlayerId = ? and {column} = ?", player.Id, (long)value.Value)),
                MsgGS2CLMailNewNotice { Mail: var mail } => Has("from noted_mails where Id = ? and PlayerId = ?", (long)mail.Id, player.Id),
                MsgGS2CLOneChatMessageNotice { Type: ChatType.KChatGuild, ChatMessage: var line } =>
                    Has("from noted_lines where Number = ?", (long)line.MsgId),
                MsgGS2CLCityBuildingUpdateNotice { Data: { Level: > 0 } building } =>
                    Has("from buildings where PlayerId = ? and Number = ? and Level >= ?", player.Id, building.Id, building.Level),
                MsgGS2CLDealResearchReply { ErrorCode: 0, Info: var known } =>
                    Has("from technologies where PlayerId = ? and Type = ? and Level >= ?", player.Id, known.TechId, known.Level),
                MsgGS2CLUpdateItemNotice { Info: { ItemId: Bought } item } =>
                    Has("from items where PlayerId = ? and ItemId = ? and Count >= ?", player.Id, Bought, item.Count),
                MsgGS2CLRechargeSuccessNotice { Data: { MallType: RechargeMallType.KRechargeMallTypeGem } offer } =>
                    Has("from offers where PlayerId = ? and Mall = ? and Key = ? and Count >= ?", player.Id, offer.MallType, offer.GoodsId, offer.BuyTimes),
                _ => true,
            };
            if (!isKept)
                yield return $"Player {player.Id} was told, but it is lost: {message}";
        }
    }

    /// <summary>What does not fit together in any world.</summary>
    public IEnumerable<string> Contradictions() => Misfits().Concat(Battles());

    /// <summary>
    /// Each query selects one column naming the offenders, so a sound world yields nothing. Many
    /// rules come in pairs that look both ways: a work needs its event in due, and such an event
    /// needs its work. With several arguments, min is SQLite's smallest of the values in a row and
    /// not an aggregate, so one negative amount is enough. A new kind of march that may stand still
    /// has to be added to the exceptions of "an army that waits for nothing".
    /// </summary>
    private IEnumerable<string> Misfits() =>
        from rule in new (string Text, string Query)[]
        {
            ("an event that has failed", "select Kind from due where IsSetAside"),
            ("a march without its place on the map", "select Id from marches where Id not in (select Id from entities)"),
            ("a march without its owner", "select Id from marches where PlayerId not in (select Id from players)"),
            ("an army on the map without its march", "select Id from entities where Type in (1, 2) and Id not in (select Id from marches)"),
            ("a scout without its errand", "select Id from entities where Type = 110 and Id not in (select Id from scouts)"),
            ("a cart without its load", "select Id from entities where Type = 117 and Id not in (select Id from caravans)"),
            ("something on the map without its owner", "select Id from entities where OwnerId <> 0 and OwnerId not in (select Id from players)"),
            ("a player without his city", "select Id from players where CastleEntityId not in (select Id from entities where Type = 101 and OwnerId = players.Id)"),
            ("a second city", "select OwnerId from entities where Type = 101 group by OwnerId having count(*) > 1"),
            ("something that never arrives", "select Id from entities where Path is not null and Id not in (select Subject from due where Kind = 'arrival')"),
            ("an arrival of nothing", "select Subject from due where Kind = 'arrival' and Subject not in (select Id from entities)"),
            ("a work that never ends", "select Id from works where not IsDone and Id not in (select Subject from due where Kind = 'work')"),
            ("an end of no work", "select Subject from due where Kind = 'work' and Subject not in (select Id from works)"),
            ("a gatherer without his march", "select Id from gatherers where Id not in (select Id from marches)"),
            ("a rally without its march", "select Id from rallies where Id not in (select Id from marches)"),
            ("a battle that stands still", "select Id from battles where Id not in (select Subject from due where Kind = 'round')"),
            ("somebody in a battle that is over",
                "select Id from entities where BattleId <> 0 and BattleId not in (select Id from battles)"),
            ("a guest of nobody", "select Id from marches where HostId <> 0 and HostId not in (select Id from entities)"),
            ("a guest who fights by himself",
                $"select Id from marches join entities using (Id) where HostId <> 0 and Status = {Inside} and BattleId <> 0"),
            ("an army that waits for nothing",
                $"""
                select Id from marches join entities using (Id) where Path is null and not BattleId
                and Status not in ({Camps}, {Works}, {Inside}) and Id not in (select Subject from due where Kind = 'look at target')
                """),
            ("a gatherer who never ends",
                $"select Id from marches where Status = {Works} and Id not in (select Subject from due where Kind = 'gathered')"),
            ("a rally that never sets out",
                $"""
                select Id from rallies where Phase < {(int)GuildMarchStatus.KGuildMarchStatusMoving}
                and Id not in (select Subject from due where Kind = 'rally')
                """),
            ("a member of no alliance", "select Id from players where AllianceId <> 0 and AllianceId not in (select Id from alliances)"),
            ("a debt", "select Id from players where min(Food, Wood, Stone, Gold, Gems, PaidGems, VipPoints, Merit, ActionPoints) < 0"),
            ("fewer than no soldiers", "select Id from troops where Count <= 0"),
            ("fewer than no wounded", "select Id from wounded where min(Waiting, Healing) < 0"),
            ("fewer than no items", "select Id from items where Count <= 0"),
        }
        from subject in _db.QueryScalars<string>(rule.Query)
        select $"{rule.Text}: {subject}";

    private IEnumerable<string> Battles()
    {
        var battles = _db.Table<StoredBattle>().ToList();
        // Keeps the battle's id beside each fighter, since the check against entities needs both.
        var fighters = battles.SelectMany(stored => stored.Battle.Fighters, (stored, fighter) => (stored.Id, Fighter: fighter)).ToList();
        // Three checks of the stored battles against the map and each other. A fighter must stand
        // on the map with this battle's id, the reverse of the rule about battles that are over.
        // An army may appear once among all battles; those with PlayerId 0 are skipped. Both sides
        // of a bout must be known fighters.
        return fighters.Where(each => !Has("from entities where Id = ? and BattleId = ?", each.Fighter.Id, each.Id))
            .Select(each => $"a fighter who is not there: {each.Fighter.Id}")
            .Concat(fighters.SelectMany(each => each.Fighter.Armies).Where(army => army.PlayerId != 0).GroupBy(army => army.EntityId)
                .Where(army => army.Count() > 1).Select(army => $"an army that fights in two places: {army.Key}"))
            .Concat(battles.SelectMany(stored => stored.Battle.Bouts).SelectMany(bout => new[] { bout.Attacker.Id, bout.Defender.Id })
                .Where(id => !fighters.Exists(each => each.Fighter.Id == id)).Select(id => $"a bout with nobody: {id}"));
    }

    /// <summary>Of those at home: they have left the city's own count, and the battle has still to say what becomes of them.</summary>
    private long FallenInCity(long playerId) => _db.Table<StoredBattle>().ToList().SelectMany(stored => stored.Battle.Fighters)
        .Where(fighter => fighter.Type == EntityType.KEntityTypeCastle && fighter.Armies[0].PlayerId == playerId)
        .SelectMany(fighter => fighter.Stacks)
        .Where(stack => stack.Army == 0 && _tables.Get<TroopDefine>(stack.TroopId).type <= SoldierRules.Types)
        .Sum(stack => stack.Slight + stack.Serious + stack.Dead);

    /// <summary>
    /// The result is put into the text of a query, so it must name a column of noted_purses. Null
    /// means that no such column is kept, and Forgotten then lets the amount pass.
    /// </summary>
    private static string? ColumnOf(CurrencyType currency) => currency switch
    {
        KCurrencyTypeFood => "Food",
        KCurrencyTypeWood => "Wood",
        KCurrencyTypeStone => "Stone",
        KCurrencyTypeGold => "Gold",
        KCurrencyTypeEmoney => "Gems",
        _ => null,
    };

    /// <summary>
    /// The caller chooses what to count. A caravan under way counts value and tax; once delivered,
    /// only the tax, because the value is in the receiver's purse. With 90 and 10 that makes 100
    /// before, and 90 held plus 10 afterwards.
    /// </summary>
    private static long Load(byte[] package, CurrencyType resource, Func<TransportResource, ulong> amount) =>
        TransportPackage.Parser.ParseFrom(package).GuildPackage.ResourceSet.Where(load => load.SubType == (uint)resource)
            .Sum(load => (long)amount(load));

    /// <summary>
    /// Takes the query from its "from" onwards and stops at the first match. The arguments fill the
    /// question marks in order.
    /// </summary>
    private bool Has(string query, params object[] arguments) => _db.ExecuteScalar<int>($"select exists (select 1 {query})", arguments) > 0;

    /// <summary>
    /// Adds up the price of works from the notes, as the rows of works themselves disappear. The
    /// default currency means no filter by id, which is how soldiers of each kind are counted
    /// together; for currencies the good's id is the currency.
    /// </summary>
    private long PaidFor(long playerId, GoodKind kind, CurrencyType currency = default) =>
        _db.QueryScalars<byte[]>("select Paid from noted_works where PlayerId = ?", playerId).SelectMany(paid => Goods.FromBytes(paid).Entries)
            .Where(good => good.Kind == kind && (currency == default || good.Id == (int)currency)).Sum(good => good.Count);

    /// <summary>
    /// Counts mails with nothing left to claim, including deleted ones. That also selects mails
    /// that never carried goods, so those without any are dropped before the sum. Goods still
    /// waiting in a mail are not yet in the purse and stay out.
    /// </summary>
    private long Claimed(long playerId, CurrencyType currency) =>
        _db.Query<StoredMail>("select * from noted_mails where PlayerId = ? and not HasGoodsToClaim", playerId)
            .Select(mail => mail.Read().Ress?.Ress).Where(goods => goods != null).SelectMany(goods => Goods.Of(goods!.Res).Entries)
            .Where(good => good.Kind == GoodKind.Currency && good.Id == (int)currency).Sum(good => good.Count);
}
