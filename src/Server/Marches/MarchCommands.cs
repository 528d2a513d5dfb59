/*
 * Backs a text command that musters a march and puts it at its goal within one call. It uses the
 * same Muster and Order as a player's request, so their refusals hold here too.
 */
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>Puts the player's marches on the map without the wait.</summary>
internal static class MarchCommands
{
    [Gm("march DX DY [SOLDIERS] [DEPUTY]", "the next free hero camps so many units from the city, or gathers at a mine there")]
    public static void Put(Turn turn, Player player, GmWords words)
    {
        var place = words.PlaceFrom(Castles.Of(turn, player).Place, 0);
        var (count, deputy) = (words.Number(2, 1, int.MaxValue, fallback: 3000), words.Number(3, 0, int.MaxValue, fallback: 0));
        // With no hero free this is 0, which Muster refuses.
        var captain = Heroes.Of(turn, player).Select(hero => hero.HeroId).Except([deputy, .. Marches.HeroesOut(turn, player)])
            .FirstOrDefault();
        var troops = turn.RowsOf<Troops>(player);
        // Each kind gives the same share: 3000 wanted of 12000 at home is 0.25, so 1000 of one
        // kind send 250. Kinds that round to 0 are dropped below, since Muster refuses them.
        var share = Math.Min(1, (double)count / Math.Max(1, troops.Sum(row => row.Count)));
        var soldiers = troops.ConvertAll(row => new Amount(row.TroopId, (long)Math.Round(row.Count * share)));
        var march = Marches.Muster(turn, player, captain, deputy, soldiers.FindAll(kind => kind.Count > 0));
        var mine = MapSearch.Nearest(turn, player, HomeGround.Reach,
            wild => wild.Type == EntityType.KEntityTypeCollect && wild.Place == place);
        Marches.Order(turn, march, mine == null ? KMarchCommandTargetPosition : KMarchCommandTargetCollect, mine?.Id ?? 0, place);
        // Order only sends it off; this call ends the way at once.
        Entities.Arrive(turn, march.Id);
    }
}
