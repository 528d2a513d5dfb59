namespace Server;

/// <summary>What becomes of a player's soldiers who have fallen.</summary>
internal static class Casualties
{
    /// <summary>The seriously wounded of one army go to its player's hospital. Those who find no bed die, and a mail says so.</summary>
    public static void Book(Turn turn, Fighter fighter, int army)
    {
        var player = turn.PlayerOf(fighter.Armies[army].PlayerId);
        var turnedAway = Hospital.Admit(turn, player, fighter.Count(stack => stack.Serious, army));
        if (turnedAway.Sum(kind => kind.Count) is > 0 and var bedless)
            Post.Send(turn, player, MailType.KMailHospitalOverstep,
                new CommonMailContent { Subtitle = { $"{bedless}" }, Content = { $"{bedless}" } });

        var lost = turnedAway
            .Concat(fighter.Count(stack => stack.Dead, army).Where(kind => turn.Tables.Get<TroopDefine>(kind.Id).type <= SoldierRules.Types)).ToList();
        if (lost.Sum(kind => kind.Count) is > 0 and var deaths)
            turn.Raise(player, new Deed(DeedKind.LostSoldiers, deaths));

        // Who trains others in their place gains power, unlike one who heals the wounded.
        player.PowerToRegain -= lost.Sum(kind => kind.Count * turn.Tables.Get<TroopDefine>(kind.Id).power);
        turn.PowerChanged(player);
    }
}
