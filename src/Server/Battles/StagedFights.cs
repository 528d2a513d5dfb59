/*
 * Carries out a game master's command that stages a battle: it clears a spot near the player's
 * city, makes sure that the wanted band stands there, gives the player soldiers and sends them
 * against it. Stage keeps this order because the march is mustered from the soldiers just granted
 * and aimed at the band's id. PlaceBeside picks the spot.
 */
using Protomsg;

namespace Server;

/// <summary>Fights to look at, without composing a march for each.</summary>
internal static class StagedFights
{
    private const long Distance = 16_000, Clearing = 12_000, Room = 4_000;

    [Gm("fight MONSTER PERCENT HERO [DEPUTY]", "new soldiers, so much of the advised power, attack such a band beside the city")]
    public static void Stage(Turn turn, Player player, GmWords words)
    {
        var (row, percent) = (words.Row<WorldBarbarianDefine>(turn, 0), words.Number(1, 1, 1000));
        var (captain, deputy) = (words.Number(2, 1, int.MaxValue), words.Number(3, 0, int.MaxValue, fallback: 0));
        var place = PlaceBeside(turn, Castles.Of(turn, player).Place);
        Wilds.ClearAround(turn, place, Clearing);
        var band = Wilds.Around(turn, place, Clearing).Find(wild => wild.ConfigId == row.id) ?? Barbarians.Add(turn, row, place);

        var arms = Enumerable.Range(1, SoldierRules.Types)
            .Select(type => turn.Tables.Get<TroopDefine>(SoldierRules.IdFor(turn.Tables, player.CampId, type, row.armLevel + 1)))
            .ToList();
        // The advised power times the percentage is shared evenly by head: 100,000 at 50 percent,
        // with powers that sum to 10, gives 5,000 soldiers of each type. At least one of each is
        // granted.
        var each = Math.Max(1, row.powerAdvise * percent / 100 / arms.Sum(arm => arm.power));
        arms.ForEach(arm => turn.Grant(player, Goods.Soldiers(arm.id, each)));
        GmCommands.Run(turn, player, "beaten 25");
        var march = Marches.Muster(turn, player, captain, deputy, arms.ConvertAll(arm => new Amount(arm.id, each)));
        Marches.Order(turn, march, MarchCommandTarget.KMarchCommandTargetBattle, band.Id);
    }

    /// <summary>Round the city from the west; there too if neighbours, water and mountains leave no room anywhere.</summary>
    private static MapPoint PlaceBeside(Turn turn, MapPoint city)
    {
        const int Directions = 16;
        var places = Enumerable.Range(0, Directions).Select(step => city.Moved(-Distance, -step * Math.Tau / Directions)).ToList();
        return places.Where(IsFree).FirstOrDefault(places[0]);

        // Wild bands and marches don't count as obstacles, while any other entity within Room
        // does.
        bool IsFree(MapPoint place) => Land.Of(turn).IsDry(place, Room / 1000f) && Footprints.InTheWay(turn, place, Room)
            .All(entity => turn.Db.Find<Wild>(entity.Id) != null || turn.Find<March>(entity.Id) != null);
    }
}
