using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>Fights that take place in thought only, by the rounds of the real ones.</summary>
internal static class Trials
{
    private const long Own = 1, Foe = 2;

    /// <summary>What share of the player's best march falls when it storms each of the neighbours' cities; 1 if it is beaten.</summary>
    public static List<double> StormNeighbours(Turn turn, Player player)
    {
        var heroes = Captain.Ranked(turn, player);
        var leaders = new Leaders(turn, player, (long)heroes[0].HeroId, (long)(heroes.ElementAtOrDefault(1)?.HeroId ?? 0));
        var soldiers = turn.RowsOf<Troops>(player).Select(row => new Amount(row.TroopId, row.Count))
            .Concat(Marches.Of(turn, player).SelectMany(march => march.Everybody)).GroupBy(kind => kind.Id)
            .Select(same => (Row: turn.Tables.Get<TroopDefine>(same.Key), Count: same.Sum(kind => kind.Count)))
            .Where(kind => kind.Row.type < SoldierRules.Types).OrderByDescending(kind => kind.Row.rank).ToList();
        return ComputerPlayers.Neighbours(turn).ConvertAll(lord =>
        {
            var room = leaders.Capacity;
            return Storm(turn, leaders, soldiers.Select(kind => new Amount(kind.Row.id, Take(kind.Count))).Where(kind => kind.Count > 0), lord);

            long Take(long count)
            {
                var taken = Math.Min(room, count);
                room -= taken;
                return taken;
            }
        });
    }

    /// <summary>What share of an army would fall in the city of a lord; 1 if it is beaten.</summary>
    public static double Storm(Turn turn, Leaders leaders, IEnumerable<Amount> army, Player lord)
    {
        var march = leaders.Muster(Own, army);
        march.Type = EntityType.KEntityTypeMarch;
        var city = new CityCombatant().Muster(turn, Castles.Of(turn, lord));
        city.Type = EntityType.KEntityTypeCastle;
        return Fallen(turn.Tables, march, city);
    }

    /// <summary>The attacker's loss, from 0 to 1.</summary>
    public static double Fallen(ITables tables, Fighter attacker, Fighter defender)
    {
        var sent = attacker.Strength;
        (attacker.Id, attacker.TargetId, defender.Id) = (Own, Foe, Foe);
        var battle = new Battle
        {
            Fighters = [attacker, defender],
            Bouts = [new Bout { Attacker = BoutSide.Of(attacker), Defender = BoutSide.Of(defender) }],
        };
        while (battle.Fighters.TrueForAll(fighter => fighter.Strength > 0))
            new Round(tables, battle, battle.Rounds).Play();
        return 1 - (attacker.Strength / (double)Math.Max(1, sent));
    }
}
