using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>Going into an allied city, building, holy place, pass or rally, and staying there.</summary>
internal class ReinforceErrand : Errand
{
    /// <summary>A rally that has moved on is followed.</summary>
    private const long Slack = 3000;

    public override MarchCommandTarget Kind => KMarchCommandTargetJoinReenforce;

    /// <summary>The march is inside at once.</summary>
    public static void Enter(Turn turn, March march, Entity host)
    {
        (march.HostId, march.ArrivedAt, march.Seniority) = (host.Id, turn.Now, turn.Now);
        march.Entity(turn).TargetId = host.Id;
        Marches.Stop(turn, march, MarchCommandStatus.KMarchCommandStatusReenforce, host);
        Hosts.Tell(turn, host, new MsgGS2CLReenforceUpdateInfoNotice { Info = Hosts.InfoOf(turn, host) });
    }

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        var (host, player) = (Target(turn, targetId), turn.PlayerOf(march.PlayerId));
        Refusal.Unless(Kind == KMarchCommandTargetJoinReenforce
            || host.Type == EntityType.KEntityTypeGuildMarch, ErrorCode.KEcguildNotFoundGuildMarch);
        if (Hosts.Forbids(turn, host, player, march.Strength) is { } code)
            throw new Refusal(code);

        if (turn.Find<Rally>(host.Id) is { } rally)
            Rallies.PayFor(turn, march, rally);

        march.HostId = host.Id;
        SetOut(turn, march, host, Marches.WayTo(turn, march, host.PlaceAt(turn)));
        Hosts.Tell(turn, host, new MsgGS2CLReenforceAddArmyNotice { EntityId = (ulong)host.Id, Reenforce = Hosts.GuestData(turn, march) });
    }

    public override void Arrive(Turn turn, March march)
    {
        var (entity, host) = (march.Entity(turn), turn.Find<Entity>(march.HostId)!);
        if (Pursuit.Gap(turn, entity, host) <= Slack)
        {
            Battles.Withdraw(turn, entity);
            Enter(turn, march, host);
            CityGuests.Note(turn, march, host);
            if (turn.Find<Rally>(host.Id)?.Phase == GuildMarchStatus.KGuildMarchStatusBattle
                && turn.Find<Entity>(host.TargetId) is { } enemy)
                march.BeginFight(turn, enemy);
        }
        else if (Ways.Find(turn, turn.PlayerOf(march.PlayerId), entity.Place, host.PlaceAt(turn)) is { } way)
        {
            SetOut(turn, march, host, way);
        }
        else
        {
            Marches.TurnBack(turn, march);
        }
    }

    public override void End(Turn turn, March march)
    {
        march.Refund(turn);
        if (turn.Find<Entity>(march.HostId) is not { } host)
            return;

        Construction.PayOff(turn, host, march);

        // Only the world takes a guest out of a battle. That ends, and whoever attacks begins it anew: the host too, if it is a rally.
        if (march.IsInside)
            Battles.Withdraw(turn, host);
        if (march.IsInside)
            march.Entity(turn).Place = host.PlaceAt(turn);

        march.HostId = 0;
        turn.Save(march);
        Hosts.Tell(turn, host, new MsgGS2CLReenforceLeaveArmyNotice { EntityId = (ulong)host.Id, LeaveEntityId = (ulong)march.Id });
        AttackErrand.LookAgain(turn, host.Id);
    }

    /// <summary>Nobody walks out of a battle, or out of a rally that is under way. A rally's leader calls it off instead.</summary>
    public override ErrorCode? Forbids(Turn turn, March march) =>
        march.IsInside && (turn.Find<Entity>(march.HostId)?.BattleId is > 0
            || (turn.Find<Rally>(march.HostId) is { } rally && (rally.HasSetOut || rally.LeaderId == march.PlayerId)))
            ? ErrorCode.KEcreenforceCanNotQuit
            : null;

    private void SetOut(Turn turn, March march, Entity host, MapPoint[] way) =>
        Marches.SetOut(turn, march, Kind, way, Footprints.RimOf(turn, host) + march.Army.Radius, host.Id);
}

internal sealed class JoinRallyErrand : ReinforceErrand
{
    public override MarchCommandTarget Kind => KMarchCommandTargetJoinMarch;
}
