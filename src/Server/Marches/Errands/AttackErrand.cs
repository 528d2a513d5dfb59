namespace Server;

/// <summary>Going to an enemy, after it if it moves, and fighting it.</summary>
internal sealed class AttackErrand : Errand
{
    private const string LookEvent = "look at target";

    public override MarchCommandTarget Kind => MarchCommandTarget.KMarchCommandTargetBattle;

    /// <summary>
    /// Engages the target if it is within reach and goes on towards it if not. If it has gone, that ends the errand, but who is to stay there
    /// first walks to the end of his way.
    /// </summary>
    public static void Approach(Turn turn, March march)
    {
        var (entity, player) = (march.Entity(turn), turn.PlayerOf(march.PlayerId));
        if (turn.Find<Entity>(entity.TargetId) is not { } target)
        {
            if (!march.Stays || entity.Path == null)
                Marches.Finish(turn, march);
        }
        else if (Combatant.Hindrance(turn, target, player, march.IsRally) is { } code)
        {
            if (code == ErrorCode.KEcmapCastleInPeaceShield && !march.IsRally)
                Statuses.TellOfShield(turn, player, turn.PlayerOf(target.OwnerId));
            Marches.TurnBack(turn, march);
        }
        else if (!march.IsInside && Pursuit.IsInReach(turn, entity, target))
        {
            march.BeginFight(turn, target);
            turn.Cancel(LookEvent, march.Id);
            turn.Halt(entity);
            Battles.Engage(turn, entity, target);
        }
        else if (Pursuit.WayTo(turn, entity, target) is { } way)
        {
            SetOut(turn, march, target, way);
        }
        else
        {
            Marches.TurnBack(turn, march);
        }
    }

    /// <summary>Whether an attack on it is one on other players.</summary>
    public static bool IsWar(Turn turn, Entity target) => target.OwnerId != 0 || Hosts.AllianceOf(turn, target) != 0;

    /// <summary>In an old world armies can stand before an enemy of whom they have lost sight.</summary>
    public static void RouseIdle(Turn turn) => turn.Db.QueryScalars<long>(
        $"""
        select Id from entities where Errand = {(int)MarchCommandTarget.KMarchCommandTargetBattle} and Path is null
        and not ifnull(BattleId, 0) and Id not in (select Subject from due where Kind = '{LookEvent}')
        """).ForEach(id => LookAgain(turn, id));

    /// <summary>Nobody goes on fighting those who have become friends.</summary>
    [OnDeed]
    public static void MakePeace(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind != DeedKind.JoinedAlliance)
            return;

        var attackers = turn.Db.QueryScalars<long>("select Id from entities where Errand = ? order by Id",
            MarchCommandTarget.KMarchCommandTargetBattle);
        foreach (var march in attackers.Select(turn.Find<March>).OfType<March>())
        {
            if (turn.Find<Entity>(march.Entity(turn).TargetId) is { } target && Hosts.AllianceOf(turn, target) == player.AllianceId
                && turn.PlayerOf(march.PlayerId).AllianceId == player.AllianceId)
                Marches.TurnBack(turn, march);
        }
    }

    public static void LookAgain(Turn turn, long marchId)
    {
        if (turn.Find<Entity>(marchId)?.Errand == MarchCommandTarget.KMarchCommandTargetBattle)
            turn.Schedule(LookEvent, marchId, turn.Now + 1);
    }

    /// <summary>Halfway, and again halfway through the rest, it looks whether its target is still where it was.</summary>
    [Due(LookEvent)]
    public static void Look(Turn turn, long marchId)
    {
        var march = turn.Find<March>(marchId)!;
        var entity = march.Entity(turn);
        if (turn.Find<Entity>(entity.TargetId) is { } target && entity.Path != null && Pursuit.EndsAt(turn, entity, target)
            && !Pursuit.IsInReach(turn, entity, target))
            ScheduleLook(turn, entity);
        else
            Approach(turn, march);
    }

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        var (entity, player) = (march.Entity(turn), turn.PlayerOf(march.PlayerId));
        var target = Enemy(turn, targetId);
        if (Combatant.Hindrance(turn, target, player, march.IsRally) is { } code)
            throw new Refusal(code);

        if (IsWar(turn, target))
            Statuses.GoToWar(turn, player);

        if (MonsterCombatant.RowOf(turn, target) is { } monster && !march.IsRally)
            march.Pay(turn, target, monster.ap, march.MonstersBeaten);

        SetOut(turn, march, target, Pursuit.WayTo(turn, entity, target) ?? throw new Refusal(ErrorCode.KEcmapStateNotConnected));
    }

    /// <summary>Beginning the fight anew would give the enemy all his strength back.</summary>
    public override bool IsAtWork(Turn turn, March march, long targetId) =>
        march.Entity(turn) is { Errand: MarchCommandTarget.KMarchCommandTargetBattle } entity
        && Battles.Of(turn, entity)?[entity.Id].TargetId is > 0 and var enemyId && enemyId == Enemy(turn, targetId).Id;

    public override void Arrive(Turn turn, March march) => Approach(turn, march);

    public override void End(Turn turn, March march)
    {
        turn.Cancel(LookEvent, march.Id);
        Battles.CeaseFire(turn, march.Entity(turn));
        march.Refund(turn);
    }

    /// <summary>In a mine that is whoever works there.</summary>
    private static Entity Enemy(Turn turn, long targetId)
    {
        var target = Target(turn, targetId);
        return Gathering.GathererIn(turn, target) ?? target;
    }

    private static void SetOut(Turn turn, March march, Entity target, MapPoint[] way)
    {
        var entity = march.Entity(turn);
        var isChasing = Battles.Of(turn, entity)?[entity.Id].TargetId == target.Id;
        Marches.SetOut(turn, march, MarchCommandTarget.KMarchCommandTargetBattle, way, 0, target.Id, isChasing
            ? PathReason.Chase : PathReason.None);
        ScheduleLook(turn, entity);
    }

    private static void ScheduleLook(Turn turn, Entity entity)
    {
        if ((entity.ArrivalTime - turn.Now) / 2 is > 0 and var seconds)
            turn.Schedule(LookEvent, entity.Id, turn.Now + seconds);
        else
            turn.Cancel(LookEvent, entity.Id);
    }
}
