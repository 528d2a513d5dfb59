/*
 * Keeps what each producing building has made without a running counter. A building row holds a
 * store, the time it was counted, a rate and a capacity, and AmountOf works out the present amount
 * from those four on demand. Update counts the store afresh whenever rate or capacity changes, and
 * Harvest empties it into the player's goods. Both end in Store, which saves the row and pushes it
 * to the client. UpdateAll runs Update over all producers of a player, when bonuses change and
 * before the stores are listed.
 */
namespace Server;

/// <summary>The stores of farms, sawmills, quarries and mines. Each is counted only when its yield changes or it is harvested.</summary>
internal static class Production
{
    [Handler]
    public static void Stores(Turn turn, MsgCL2GSCollectInfoRequest request, MsgGS2CLCollectInfoReply reply)
    {
        UpdateAll(turn, turn.Player);
        reply.Infos.Add(ProducersOf(turn, turn.Player).Select(ToInfo));
    }

    /// <summary>A building that is being upgraded keeps its store until the work is over.</summary>
    [Handler]
    public static void Harvest(Turn turn, MsgCL2GSCollectResourceRequest request, MsgGS2CLCollectResourceReply reply)
    {
        reply.Type = request.Type;
        var player = turn.Player;
        // A BuildingId of 0 harvests all producers of the requested currency, any other only the
        // building with that number. Finding none is refused, so a wrong number or a currency that
        // nothing here makes never reaches the grant.
        var chosen = ProducersOf(turn, player)
            .FindAll(building => CurrencyOf(building) == request.Type
            && (request.BuildingId == 0 || building.Number == request.BuildingId));
        Refusal.Unless(chosen.Count > 0, ErrorCode.KEccityBuildingNotExisit);

        long yield = 0;
        foreach (var building in chosen)
        {
            if (Builders.WorkOn(turn, player, building) == null)
            {
                // The amount must be read before the next line sets the store to 0 and restarts
                // its clock.
                yield += AmountOf(turn, building);
                (building.Store, building.StoreTime) = (0, turn.Now);
            }

            // A building under work adds nothing to the yield, yet its unchanged row is still
            // saved and pushed.
            Store(turn, player, building);
        }

        turn.Grant(player, Goods.Of(request.Type, yield));
        // Harvesting empty stores succeeds with a value of 0, but does not count as a deed.
        if (yield > 0)
            turn.Raise(player, new Deed(DeedKind.Harvested, yield, (long)request.Type));
        reply.Value = (ulong)yield;
    }

    [BonusesChanged]
    public static void UpdateAll(Turn turn, Player player)
    {
        foreach (var building in ProducersOf(turn, player))
            Update(turn, player, building, isUnderWork: Builders.WorkOn(turn, player, building) != null);
    }

    /// <summary>Counts what a producer has made so far, if it yields or holds something else from now on.</summary>
    public static void Update(Turn turn, Player player, Building building, bool isUnderWork)
    {
        // Kinds that produce nothing, and levels without a row in the tables, are left as they
        // are.
        if (ProductionRules.ProducerOf(building.Kind) is not { } producer
            || ProductionRules.Level(turn.Tables, building.Kind, building.Level) is not { } level)
            return;

        var bonus = Attributes.Sum(turn, player, producer.Bonus);
        // Work sets the rate to 0 but leaves the capacity, so a store stops growing without being
        // cut.
        var (perHour, capacity) = (isUnderWork ? 0 : ProductionRules.PerHour(level, bonus), ProductionRules.Capacity(level, bonus));
        // With nothing changed, the old StoreTime stays and the count simply runs on from it.
        // Otherwise the store is counted first, at the old rate and capacity, because AmountOf
        // reads both from the building; replacing them earlier would apply the new rate to time
        // already past.
        if ((perHour, capacity) == (building.PerHour, building.Capacity))
            return;

        // The guide has its farm harvested at once.
        var isGuided = building.Capacity == 0 && Guide.IsFirstFarm(turn, player);
        (building.Store, building.StoreTime) = (isGuided ? perHour : AmountOf(turn, building), turn.Now);
        (building.PerHour, building.Capacity) = (perHour, capacity);
        Store(turn, player, building);
    }

    private static List<Building> ProducersOf(Turn turn, Player player) =>
        Building.Of(turn, player).FindAll(building => building.Level > 0 && ProductionRules.ProducerOf(building.Kind) != null);

    /// <summary>
    /// The null check is waived because callers pass only buildings from ProducersOf, or ones that
    /// Update has already found to be producers.
    /// </summary>
    private static CurrencyType CurrencyOf(Building building) => (CurrencyType)ProductionRules.ProducerOf(building.Kind)!.Currency;

    private static long AmountOf(Turn turn, Building building) =>
        ProductionRules.Stored(building.Store, building.PerHour, building.Capacity, turn.Now - building.StoreTime);

    private static void Store(Turn turn, Player player, Building building)
    {
        turn.Save(building);
        turn.Push(player, new MsgGS2CLCollectInfoNotice { Info = ToInfo(building) });
    }

    private static CollectInfo ToInfo(Building building) => new()
    {
        Type = CurrencyOf(building),
        BuildingId = (uint)building.Number,
        LastChangeTime = building.StoreTime,
        Store = (ulong)building.Store,
        Speed = (ulong)building.PerHour,
        MaxCollection = (ulong)building.Capacity,
    };
}
