using static Protomsg.BuildingStatus;

namespace Server;

/// <summary>What every change of a building has to do.</summary>
internal static class Buildings
{
    /// <summary>Refuses an id that the player's own city does not have.</summary>
    public static Building Get(Turn turn, Player player, long number) =>
        turn.Db.FindWithQuery<Building>("select * from buildings where PlayerId = ? and Number = ?", player.Id, number)
        ?? throw new Refusal(ErrorCode.KEccityBuildingNotExisit);

    /// <summary>The one place where a level changes.</summary>
    public static void SetLevel(Turn turn, Player player, Building building, int level)
    {
        building.Level = level;
        Store(turn, player, building);
        turn.PowerChanged(player);
        if (building.Type == Building.TownHall)
            OnHallChanged(turn, player, level);
        Attributes.Changed(turn, player);
        turn.Raise(player, new Deed(DeedKind.Built, Subject: building.Type, Detail: level));
    }

    /// <summary>Saves a building and tells its owner. A producer works unless the builders are at it.</summary>
    public static void Store(Turn turn, Player player, Building building, bool? isUnderWork = null)
    {
        var isBusy = isUnderWork ?? Builders.WorkOn(turn, player, building) != null;
        turn.Save(building);
        Tell(turn, player, building, isBusy ? KBuildingStatusUpgrading : KBuildingStatusNormal);
        Production.Update(turn, player, building, isBusy);
    }

    public static void Remove(Turn turn, Player player, Building building)
    {
        turn.Drop(building);
        turn.PowerChanged(player);
        Tell(turn, player, building, KBuildingStatusNone);
    }

    private static void Tell(Turn turn, Player player, Building building, BuildingStatus status) =>
        turn.Push(player, new MsgGS2CLCityBuildingUpdateNotice { Data = building.ToInfo(status) });

    private static void OnHallChanged(Turn turn, Player player, int level)
    {
        var city = Castles.Of(turn, player);
        city.Level = level;
        turn.Save(city);

        var config = turn.Tables.Config;
        if (BuildingRules.EndsYouth(config, EnumCityBuildingType.TownCenter, level))
            turn.Pay(player, Goods.Item(config.cityRemoveItem1, Bag.CountOf(turn, player, config.cityRemoveItem1)));
    }
}
