using System.Globalization;

namespace Server;

/// <summary>What becomes of a player's soldiers who have fallen.</summary>
internal static class Casualties
{
    /// <summary>The seriously wounded of one army go to its player's hospital. Those who find no bed die, and a mail says so.</summary>
    public static void Book(Turn turn, Fighter fighter, int army)
    {
        var player = turn.PlayerOf(fighter.Armies[army].PlayerId);
        var turnedAway = Hospital.Admit(turn, player, fighter.Count(stack => stack.Serious, army)).Sum(kind => kind.Count);
        if (turnedAway > 0)
        {
            var dead = turnedAway.ToString("N0", CultureInfo.InvariantCulture);
            Post.Send(turn, player, MailType.KMailHospitalOverstep, new CommonMailContent { Subtitle = { dead }, Content = { dead } });
        }

        var killed = fighter.Count(stack => stack.Dead, army)
            .Where(kind => turn.Tables.Get<TroopDefine>(kind.Id).type <= SoldierRules.Types);
        if (turnedAway + killed.Sum(kind => kind.Count) is > 0 and var lost)
            turn.Raise(player, new Deed(DeedKind.LostSoldiers, lost));

        turn.PowerChanged(player);
    }
}
