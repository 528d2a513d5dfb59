using Protomsg;

namespace Server;

/// <summary>Fights to look at, without composing a march for each.</summary>
internal static class StagedFights
{
    private const long Distance = 16_000, Clearing = 12_000;

    [Gm("fight MONSTER PERCENT HERO [DEPUTY]", "new soldiers, so much of the advised power, attack such a band west of the city")]
    public static void Stage(Turn turn, Player player, GmWords words)
    {
        var (row, percent) = (words.Row<WorldBarbarianDefine>(turn, 0), words.Number(1, 1, 1000));
        var (captain, deputy) = (words.Number(2, 1, int.MaxValue), words.Number(3, 0, int.MaxValue, fallback: 0));
        var place = Castles.Of(turn, player).Place.Moved(-Distance, 0);
        Wilds.ClearAround(turn, place, Clearing);
        var band = Wilds.Around(turn, place, Clearing).Find(wild => wild.ConfigId == row.id) ?? Barbarians.Add(turn, row, place);

        var arms = Enumerable.Range(1, SoldierRules.Types)
            .Select(type => turn.Tables.Get<TroopDefine>(SoldierRules.IdFor(turn.Tables, player.CampId, type, row.armLevel + 1)))
            .ToList();
        var each = Math.Max(1, row.powerAdvise * percent / 100 / arms.Sum(arm => arm.power));
        arms.ForEach(arm => turn.Grant(player, Goods.Soldiers(arm.id, each)));
        GmCommands.Run(turn, player, "beaten 25");
        var march = Marches.Muster(turn, player, captain, deputy, arms.ConvertAll(arm => new Amount(arm.id, each)));
        Marches.Order(turn, march, MarchCommandTarget.KMarchCommandTargetBattle, band.Id);
    }
}
