/*
 * Answers players' requests about the marches in a host. Each request that names a host first
 * passes Allied, which finds it and refuses strangers; the two that change something also ask
 * Commands for the right to do so. Who leads is not stored as such but follows from the order in
 * which Hosts sorts the guests.
 */
namespace Server;

/// <summary>Looking at who is in a host, choosing who leads there, and sending a guest home.</summary>
internal static class GuestHandlers
{
    [Handler]
    public static void Query(Turn turn, MsgCL2GSReenforceQueryInfoRequest request, MsgGS2CLReenforceQueryInfoReply reply)
    {
        var host = Allied(turn, request.EntityId);
        reply.Info = Hosts.InfoOf(turn, host);
        // A city without a reinforcement capacity is refused to allies, but its owner may still
        // look.
        Refusal.Unless(reply.Info.Capacity > 0 || host.OwnerId == turn.Player.Id, ErrorCode.KEccastleReenforceWithoutUnionCenter);
    }

    /// <summary>For officers, and for the one who leads now.</summary>
    [Handler]
    public static void ChangeLeader(Turn turn, MsgCL2GSReenforceChangeLeaderRequest request, MsgGS2CLReenforceChangeLeaderReply reply)
    {
        var host = Allied(turn, request.EntityId);
        var inside = Hosts.Inside(turn, host);
        var heir = inside.Find(march => (ulong)march.Id == request.LeaderId) ?? throw new Refusal(ErrorCode.KEcreenforceNotJoinYet);
        Refusal.Unless(host.OwnerId == 0 && Commands(turn, host), ErrorCode.KEcguildNoPermission);
        // Guests are sorted by ascending seniority, so one less than the present leader's puts the
        // heir first: if the leader has 5000, the heir gets 4999.
        heir.Seniority = inside[0].Seniority - 1;
        turn.Save(heir);
        Hosts.Tell(turn, host, new MsgGS2CLReenforceUpdateInfoNotice { Info = Hosts.InfoOf(turn, host) });
    }

    [Handler]
    public static void SendHome(Turn turn, MsgCL2GSReenforceKickRequest request, MsgGS2CLReenforceKickReply reply)
    {
        (reply.EntityId, reply.TargetEntityId) = (request.EntityId, request.TargetEntityId);
        var host = Allied(turn, request.EntityId);
        // Guests also holds marches still on their way, so these can be sent back too.
        var guest = Hosts.Guests(turn, host).Find(march => (ulong)march.Id == request.TargetEntityId)
            ?? throw new Refusal(ErrorCode.KEcreenforceNotJoinYet);
        Refusal.Unless(guest.PlayerId == turn.Player.Id || Commands(turn, host), ErrorCode.KEcguildNoPermission);
        // Even a commander cannot pull out a march when its errand forbids it, as during a battle
        // or from a rally that has set out.
        if (Errand.Of(guest.Entity(turn).Errand)!.Forbids(turn, guest) is { } code)
            throw new Refusal(code);

        Marches.TurnBack(turn, guest);
    }

    /// <summary>A client says when its list of wars is open. Only then it hears how far the rallies have come.</summary>
    [Handler]
    public static void WatchWars(Turn turn, MsgCL2GSSetGuildWarStatusRequest request, MsgGS2CLSetGuildWarStatusReply reply)
    {
        if (request.GuildWarStatus)
            Rallies.TellPlaces(turn, turn.Player);
    }

    private static Entity Allied(Turn turn, ulong id)
    {
        var host = turn.Find<Entity>((long)id) ?? throw new Refusal(ErrorCode.KEcmapNotFoundEntity);
        // The owner test comes first, so owners reach their own host without their alliance being
        // looked up.
        Refusal.Unless(host.OwnerId == turn.Player.Id
            || Hosts.AllianceOf(turn, host) == Alliances.Require(turn, turn.Player).Id, ErrorCode.KEcguildNotInSameGuild);
        return host;
    }

    /// <summary>
    /// A host with an owner obeys that owner alone. Otherwise a high enough rank will do, or having
    /// the leading march inside; with nobody inside, only rank counts.
    /// </summary>
    private static bool Commands(Turn turn, Entity host) => host.OwnerId != 0
        ? host.OwnerId == turn.Player.Id
        : Alliances.MemberOf(turn, turn.Player).Rank >= GuildPosition.KGuildPositionViceMaster
        || Hosts.Inside(turn, host).FirstOrDefault()?.PlayerId == turn.Player.Id;
}
