/*
 * Runs an alliance's joint attack from its opening to the parting of its armies. Open stores an
 * entity, a Rally and a March under one id, and puts the leader's own army in as a guest. A
 * scheduled event then calls SetOut, which gives up, parts, waits for late arrivals or sends the
 * whole off to battle. Part undoes all of it and sends the guests home. Each change of phase,
 * guests, wishes or target is told to the attacking and the defending alliance, each from its own
 * side.
 */
using Google.Protobuf;
using static Protomsg.DisbandGuildMarchReason;
using static Protomsg.GuildMarchStatus;
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>A rally gathers in its leader's city, waits for those who are on their way, attacks, and parts.</summary>
internal static class Rallies
{
    /// <summary>
    /// One event serves the end of the gathering, the arrival of the last latecomer and an early
    /// end when the target is gone; SetOut tells them apart by the state it finds.
    /// </summary>
    private const string StartEvent = "rally";
    /// <summary>
    /// The index by which a request names the first of the four waits.
    /// </summary>
    private const uint FirstWait = 11;

    /// <summary>
    /// Throws a Refusal if the player may not rally on the target or if his army alone exceeds the
    /// capacity. The wait is in seconds and runs from now.
    /// </summary>
    public static Rally Open(Turn turn, March leader, Entity target, long waitSeconds)
    {
        var player = turn.PlayerOf(leader.PlayerId);
        var (alliance, city, heroes) = (Alliances.Require(turn, player), Castles.Of(turn, player), leader.Leaders(turn));
        if (Forbids(turn, player, target) is { } code)
            throw new Refusal(code);

        // Saved first, because the rally and its march take over the id that it is given. Until it
        // sets out it stands at the leader's city, which is also its target.
        var entity = turn.Save(new Entity { Type = EntityType.KEntityTypeGuildMarch, OwnerId = player.Id, Place = city.Place,
            TargetId = city.Id, Errand = KMarchCommandTargetCreateGuildMarch });
        var rally = new Rally
        {
            Id = entity.Id,
            AllianceId = alliance.Id,
            LeaderId = player.Id,
            TargetId = target.Id,
            DefenderId = Hosts.AllianceOf(turn, target),
            Capacity = MarchRules.RallyCapacity(heroes[PlayerExtendAttribute.KExtendAttrkGuildMarchArmyCapacity],
                heroes[PlayerExtendAttribute.KExtendAttrkIncRateGuildMarchArmyCapacity]),
            Phase = KGuildMarchStatusBuildUp,
            PhaseStart = turn.Now,
            PhaseEnd = turn.Now + waitSeconds,
            Target = BaseDataOf(turn, target).ToByteArray(),
        };
        // An army that fills the capacity exactly is accepted.
        Refusal.Unless(leader.Strength <= rally.Capacity, ErrorCode.KEcguildJoinMarchArmyCountLimit);
        turn.Save(rally);
        // This march stands for the sum of all armies, so it starts with a copy of the leader's
        // army; the leader's own march remains a separate one. OnGuestsChanged brings the sum up
        // to date.
        turn.Save(new March { Id = rally.Id, PlayerId = player.Id, IsRally = true, Status = MarchCommandStatus.KMarchCommandStatusReenforce,
            Army = leader.Army.Clone() });
        turn.Schedule(StartEvent, rally.Id, rally.PhaseEnd);
        turn.PushToAlliance(rally.AllianceId, new MsgGS2CLAddGuildMarchNotice { Data = rally.ToInfo(turn, isDefence: false) });
        turn.PushToAlliance(rally.DefenderId,
            new MsgGS2CLAddDefenceGuildMarchListNotice { PlayerId = (ulong)player.Id, Datas = { rally.ToInfo(turn, isDefence: true) } });

        // The rally is already stored here, and PayFor reads the target and the defending alliance
        // from it.
        PayFor(turn, leader, rally);
        leader.Entity(turn).Errand = KMarchCommandTargetJoinMarch;
        // The leader joins in the same way as those who reinforce, and so counts among the guests
        // that SetOut looks at.
        ReinforceErrand.Enter(turn, leader, entity);
        turn.Raise(player, new Deed(DeedKind.OpenedRally, Subject: (long)target.Type));
        return rally;
    }

    /// <summary>Why the player cannot rally on this; null if they can.</summary>
    public static ErrorCode? Forbids(Turn turn, Player player, Entity target) =>
        Building.LevelOf(turn, player, EnumCityBuildingType.Castel) == 0 ? ErrorCode.KEcguildNeedArmyCamp
        : Rally.All(turn).Exists(rally => rally.LeaderId == player.Id) ? ErrorCode.KEcguildCreateMarchCountLimit
        : target.Type == EntityType.KEntityTypeCastle && Hosts.AllianceOf(turn, target) == 0
        && target.Level < turn.Tables.Config.rallyCityMinLevel ? ErrorCode.KEcguildMarchTargetCityLvLimit
        : Hindrance(turn, player, target);

    /// <summary>Each army pays its action points, and gives up its city's shield against players.</summary>
    public static void PayFor(Turn turn, March march, Rally rally)
    {
        // The target may have gone since the rally was opened. No action points are paid then, but
        // a defending alliance on record still costs the player his shield. A target with neither
        // a monster's row, an owner nor a defending alliance costs nothing.
        var (target, player) = (turn.Find<Entity>(rally.TargetId), turn.PlayerOf(march.PlayerId));
        if (target != null && MonsterCombatant.RowOf(turn, target) is { } monster)
            march.Pay(turn, target, monster.rallyAP, monstersBeaten: 0);
        else if (rally.DefenderId != 0 || target?.OwnerId is > 0)
            Statuses.GoToWar(turn, player);
    }

    /// <summary>The rallies that a player's armies are in. He hears of them wherever they are, to see where his marches are.</summary>
    public static IEnumerable<Entity> JoinedBy(Turn turn, Player player) =>
        Marches.Of(turn, player).Where(march => march.IsInside && turn.Find<Rally>(march.HostId) != null)
            .Select(march => turn.Find<Entity>(march.HostId)!);

    /// <summary>Whether it is one of those.</summary>
    public static bool Includes(Turn turn, Entity rally, long playerId) => rally.Type == EntityType.KEntityTypeGuildMarch
        && Hosts.Inside(turn, rally).Exists(march => march.PlayerId == playerId);

    /// <summary>
    /// The new phase starts now, so the caller gives only its end. Saved before it is told.
    /// </summary>
    public static void Enter(Turn turn, Rally rally, GuildMarchStatus phase, long endTime)
    {
        (rally.Phase, rally.PhaseStart, rally.PhaseEnd) = (phase, turn.Now, endTime);
        turn.Save(rally);
        Tell(turn, rally);
    }

    /// <summary>Of a rally, or of what a rally attacks.</summary>
    public static void OnGuestsChanged(Turn turn, Entity host)
    {
        // Applies when the host is itself a rally. If no troops are left in it, the march keeps
        // the army it had, and only the notices below go out.
        if (turn.Find<March>(host.Id) is { IsRally: true } march && Hosts.ArmyOf(turn, host) is { CurrentTroops.Count: > 0 } army)
        {
            march.Army = army;
            // The radius is worked out from march.Soldiers, so the new army has to be in the march
            // before this. The factor of 1000 turns it into the unit of the message.
            army.Radius = (uint)(1000 * MarchRules.Radius(turn.Tables,
                march.Soldiers.Select(kind => KeyValuePair.Create(kind.Id, kind.Count)), isRally: true));
            turn.Save(march);
        }

        // A host can be the rally itself or the target of several, for a change in the target's
        // garrison shows in what the defenders see.
        Rally.All(turn).FindAll(rally => rally.Id == host.Id || rally.TargetId == host.Id).ForEach(rally => Tell(turn, rally));
    }

    /// <param name="turn">The armies part where the rally stands, and go home.</param>
    /// <param name="rally">Is over.</param>
    /// <param name="reason">For those who watch it.</param>
    /// <param name="beatenId">What it has beaten: victors over a holy place or a pass go into it.</param>
    public static void Part(Turn turn, Rally rally, DisbandGuildMarchReason reason = KDisbandGuildMarchReasonEndCommand, long beatenId = 0)
    {
        // Both must exist: the entity is needed to the end for the place where the armies part.
        var (entity, march) = (turn.Find<Entity>(rally.Id)!, turn.Find<March>(rally.Id)!);
        Errand.Of(entity.Errand)?.End(turn, march);
        Battles.Withdraw(turn, entity);
        // Ending the errand or withdrawing from battle may already have led to the rally being
        // parted. Going on would tell of it and drop it a second time.
        if (turn.Find<Rally>(rally.Id) == null)
            return;

        var removal = new MsgGS2CLRemoveGuildMarchNotice { GuildMarchEntityId = (ulong)rally.Id, Reason = reason };
        turn.PushToAlliance(rally.AllianceId, removal);
        turn.PushToAlliance(rally.DefenderId, removal);
        turn.Cancel(StartEvent, rally.Id);
        // Dropped before the guests are sent off, so that Rally.All no longer lists it while they
        // leave.
        turn.Drop(rally);
        foreach (var guest in Hosts.Guests(turn, entity))
        {
            // Armies inside start home from where the rally stands now. Those still on their way
            // to it keep their own place.
            if (guest.IsInside)
                guest.Entity(turn).Place = entity.PlaceAt(turn);

            // Cleared before Finish, so that the army no longer belongs to a host when it turns
            // home.
            guest.HostId = 0;
            Marches.Finish(turn, guest, beatenId);
        }

        // Only now, as the loop above still asks the entity for its place.
        turn.Remove(entity);
        turn.Drop(march);
    }

    /// <summary>Where the rallies are that have set out.</summary>
    public static void TellPlaces(Turn turn, Player player)
    {
        // The position is worked out anew for each message, so calling this again shows how far a
        // rally has come. Rallies that gather or wait are left out because they stand still.
        foreach (var rally in ConcerningAllianceOf(turn, player).Where(rally => rally.BaseData.Status == KGuildMarchStatusMoving))
            turn.Push(player, new MsgGS2CLUpdateGuildMarchNotice { Data = rally });
    }

    /// <summary>Its target has gone, or can no longer be attacked. All who take part are told why they come home.</summary>
    public static void GiveUp(Turn turn, Rally rally)
    {
        // Read from the copy kept in the rally, since the target's entity may no longer exist.
        var target = EntityBaseData.Parser.ParseFrom(rally.Target);
        // For a castle, Id holds its owner's player id, as BaseDataOf fills it in, and not the
        // entity's. A shield on that player is taken as the reason; otherwise the general mail is
        // sent.
        var shielded = target.Type == EntityType.KEntityTypeCastle && turn.PlayerOf((long)target.Id) is var lord
            && Statuses.HasShield(turn, lord) ? lord : null;
        // The guests are told before Part, which takes them out of the rally.
        foreach (var guest in Hosts.Guests(turn, turn.Find<Entity>(rally.Id)!).Select(guest => turn.PlayerOf(guest.PlayerId)))
        {
            if (shielded != null)
                Statuses.TellOfShield(turn, guest, shielded);
            else
                Post.Send(turn, guest, MailType.KMailGuildCancelMarch, new GuildCancelMarchContent { Target = target });
        }

        Part(turn, rally, KDisbandGuildMarchReasonCheckTargetFailed);
    }

    /// <summary>Those who still gather against it go home at once, and not when the wait is over.</summary>
    public static void OnTargetGone(Turn turn, Entity target) => Rally.All(turn)
        .FindAll(rally => rally.TargetId == target.Id && !rally.HasSetOut).ForEach(rally => turn.Schedule(StartEvent, rally.Id, turn.Now));

    /// <summary>Those who gather against a city that has moved see where it stands now.</summary>
    public static void OnTargetMoved(Turn turn, Entity target)
    {
        // Rallies that have set out are included. ToInfo shows the target from the stored copy,
        // which would go on giving the old position if it were not replaced here.
        foreach (var rally in Rally.All(turn).Where(rally => rally.TargetId == target.Id))
        {
            rally.Target = BaseDataOf(turn, target).ToByteArray();
            turn.Save(rally);
            Tell(turn, rally);
        }
    }

    /// <summary>
    /// FindAll makes a list of its own, so Part can drop rallies while it is gone through.
    /// </summary>
    public static void CallOffAllOf(Turn turn, Player player) =>
        Rally.All(turn).FindAll(rally => rally.LeaderId == player.Id)
            .ForEach(rally => Part(turn, rally, KDisbandGuildMarchReasonCreatorLeaveGuild));

    /// <summary>
    /// Called when the wait is over, and again after each further wait for latecomers, so every
    /// check is made afresh. The order counts: a lost target comes before too few guests, and both
    /// before waiting.
    /// </summary>
    [Due(StartEvent)]
    public static void SetOut(Turn turn, long rallyId)
    {
        var (rally, entity) = (turn.Find<Rally>(rallyId)!, turn.Find<Entity>(rallyId)!);
        var (guests, target) = (Hosts.Guests(turn, entity), turn.Find<Entity>(rally.TargetId));
        // Hindrance is asked and not Forbids, which would find this very rally under its leader
        // and refuse it as one too many.
        if (target == null || Hindrance(turn, turn.PlayerOf(rally.LeaderId), target) != null)
        {
            GiveUp(turn, rally);
        }
        else if (guests.Count < 2)
        {
            // The leader's army is one guest, so fewer than two means that nobody joined him.
            Part(turn, rally, KDisbandGuildMarchReasonBuildUpMemberEnough);
        }
        else if (guests.Where(guest => !guest.IsInside).Max(guest => (long?)guest.Entity(turn).ArrivalTime) is { } last)
        {
            // The Max over a nullable number is null when nobody is under way, which leads to
            // setting out below. With arrivals at 500 and 620 the rally waits until 620 and then
            // looks again.
            Enter(turn, rally, KGuildMarchStatusWaitArrival, last);
            turn.Schedule(StartEvent, rally.Id, last);
        }
        else
        {
            // The order comes first, since the end of the moving phase is the arrival time that
            // the entity has after it.
            Marches.Order(turn, turn.Find<March>(rallyId)!, KMarchCommandTargetBattle, target.Id);
            Enter(turn, rally, KGuildMarchStatusMoving, entity.ArrivalTime);
        }
    }

    /// <summary>
    /// Checks the wait and the target before it musters the army. The wishes are set last because
    /// they are stored in the rally that Open returns.
    /// </summary>
    [Handler]
    public static void Create(Turn turn, MsgCL2GSCreateGuildMarchRequest request, MsgGS2CLCreateGuildMarchReply reply)
    {
        var times = turn.Tables.All<RallyTimesDefine>()[0];
        int[] waits = [times.rallyTime1, times.rallyTime2, times.rallyTime3, times.rallyTime4];
        // With four waits, index 11 gives 0 and picks the first, 14 gives 3 and picks the last,
        // and 15 gives 4 and is refused.
        Refusal.Unless(request.WaitTimeIndex - FirstWait < waits.Length, ErrorCode.KEcguildGuildMarchStartTimeIndex);
        // A request without a command is treated as asking for the id 0.
        var target = turn.Find<Entity>((long)(request.Command?.TargetId ?? 0));
        Refusal.Unless(target != null && Fog.IsInSight(turn, turn.Player, target.PlaceAt(turn)), ErrorCode.KEcmapNotFoundEntity);
        var rally = Open(turn, MarchHandlers.Muster(turn, request.ArmyData, reply.TroopIdSet), target,
            waits[request.WaitTimeIndex - FirstWait]);
        Wish(turn, rally, request.ExpectationTypes);
        reply.GuildMarchEntityId = (ulong)rally.Id;
    }

    /// <summary>
    /// Contains the rallies against the player's alliance as well as its own.
    /// </summary>
    [Handler]
    public static void List(Turn turn, MsgCL2GSGetGuildMarchListRequest request, MsgGS2CLGetGuildMarchListReply reply) =>
        reply.Datas.Add(ConcerningAllianceOf(turn, turn.Player));

    /// <summary>
    /// Sent on entry even if there are no rallies, with an empty list; a player without an alliance
    /// gets no message.
    /// </summary>
    [Entry(EntryOrder.Alliance)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        player.AllianceId == 0 ? [] : [new MsgGS2CLGetGuildMarchListReply { Datas = { ConcerningAllianceOf(turn, player) } }];

    [Handler]
    public static void CallOff(Turn turn, MsgCL2GSDisbandGuildMarchRequest request, MsgGS2CLDisbandGuildMarchReply reply) =>
        Part(turn, Led(turn, request.GuildMarchEntityId), KDisbandGuildMarchReasonNormal);

    /// <summary>
    /// The new types replace the former ones altogether, so an empty list clears them.
    /// </summary>
    [Handler]
    public static void ChangeWishes(Turn turn, MsgCL2GSGuildMarchChangeExpectationTypesRequest request,
        MsgGS2CLGuildMarchChangeExpectationTypesReply reply) =>
        Wish(turn, Led(turn, request.GuildMarchEntityId), request.ExpectationTypes);

    /// <summary>
    /// The check for 0 is needed because DefenderId is 0 for a target without an alliance, and a
    /// player without one would otherwise see all such rallies. A rally that is not his alliance's
    /// own is shown from the defenders' side.
    /// </summary>
    private static IEnumerable<GuildMarchInfo> ConcerningAllianceOf(Turn turn, Player player) => Rally.All(turn)
        .Where(rally => player.AllianceId != 0 && (rally.AllianceId == player.AllianceId || rally.DefenderId == player.AllianceId))
        .Select(rally => rally.ToInfo(turn, rally.AllianceId != player.AllianceId));

    /// <summary>
    /// What forbids an attack is asked first, and a way from the leader's city to the target's
    /// present place is sought only if nothing does.
    /// </summary>
    private static ErrorCode? Hindrance(Turn turn, Player player, Entity target) =>
        Combatant.Hindrance(turn, target, player, isRally: true)
            ?? (Ways.Find(turn, player, Castles.Of(turn, player).Place, target.PlaceAt(turn)) == null
            ? ErrorCode.KEcmapStateNotConnected : null);

    /// <summary>
    /// A rally that does not exist and one led by somebody else are refused with the same code.
    /// </summary>
    private static Rally Led(Turn turn, ulong id) =>
        turn.Find<Rally>((long)id) is { } rally && rally.LeaderId == turn.Player.Id
            ? rally : throw new Refusal(ErrorCode.KEcguildNotFoundGuildMarch);

    /// <summary>
    /// Each type sets the bit of its own number: types 1 and 3 give 2 | 8 = 10. Numbers outside 1
    /// to SoldierRules.Types are dropped, and a repeated type changes nothing. Rally.ToInfo reads
    /// the bits back in the same way.
    /// </summary>
    private static void Wish(Turn turn, Rally rally, IEnumerable<EnumSoldierType> types)
    {
        rally.Wishes = types.Where(type => (int)type is >= 1 and <= SoldierRules.Types)
            .Aggregate(0, (bits, type) => bits | (1 << (int)type));
        turn.Save(rally);
        Tell(turn, rally);
    }

    /// <summary>
    /// Two messages, because each side sees different armies in the same rally.
    /// </summary>
    private static void Tell(Turn turn, Rally rally)
    {
        turn.PushToAlliance(rally.AllianceId, new MsgGS2CLUpdateGuildMarchNotice { Data = rally.ToInfo(turn, isDefence: false) });
        turn.PushToAlliance(rally.DefenderId, new MsgGS2CLUpdateGuildMarchNotice { Data = rally.ToInfo(turn, isDefence: true) });
    }

    /// <summary>
    /// A target with an owner is described by that player, any other by the alliance that holds it.
    /// The result is a snapshot, so it has to be made again when the target moves.
    /// </summary>
    private static EntityBaseData BaseDataOf(Turn turn, Entity target)
    {
        var owner = target.OwnerId != 0 ? Alliances.OwnerData(turn,
            turn.PlayerOf(target.OwnerId)) : Alliances.OwnerData(turn.Find<Alliance>(Hosts.AllianceOf(turn, target)));
        return new EntityBaseData
        {
            Type = target.Type,
            EntityId = (ulong)target.Id,
            ConfigId = (uint)target.ConfigId,
            Position = target.PlaceAt(turn).ToWire(),
            Id = owner.PlayerId,
            Name = owner.PlayerName,
            Head = owner.PlayerHead,
            GuildId = owner.GuildId,
            GuildName = owner.GuildName,
            GuildShortName = owner.GuildShortName,
        };
    }
}
