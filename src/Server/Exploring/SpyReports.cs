/*
 * Decides whether a target may be spied on and which mails come of it. Brief runs when the scout
 * sets out and records both sides and the target's position. Send runs when the spying is over,
 * checks friendship and shield again because they may have changed on the way, and picks a mail
 * for the spy and perhaps a warning for the other side. Only a success builds a full Report, whose
 * detail depends on the level of the spy's camp.
 */
using Google.Protobuf.WellKnownTypes;
using static Protomsg.EntityType;
using static Protomsg.MailType;

namespace Server;

/// <summary>What a scout finds out about a city, a march or a stronghold, and what its owner hears of that.</summary>
internal static class SpyReports
{
    private const int FullestDetail = 5, ExactDetail = 4, CampLevelsForADetail = 6;

    /// <summary>Who spies on what. Refuses what cannot be spied on.</summary>
    public static ScoutCommonContent Brief(Turn turn, Player spy, Entity target)
    {
        // Resources pass by their type alone. Anything else needs a Combatant that is not a
        // MonsterCombatant, so monsters and whatever cannot fight are refused.
        Refusal.Unless(target.Type == KEntityTypeCollect
            || Combatant.Of(target.Type) is not (null or MonsterCombatant), ErrorCode.KEcscoutNotAllowed);
        var owner = OwnerOf(turn, target);
        Refusal.Unless(!IsFriend(spy, owner), ErrorCode.KEcmapBattleToFriend);
        Refusal.Unless(!IsShielded(turn, target), ErrorCode.KEcmapCastleInPeaceShield);
        return new ScoutCommonContent
        {
            Owner = Alliances.OwnerData(turn, spy),
            Target = owner,
            TargetPos = target.PlaceAt(turn).ToWire(),
            ConfigId = (uint)target.ConfigId,
            EntityType = target.Type,
        };
    }

    /// <param name="turn">The scout has arrived.</param>
    /// <param name="spy">Who has sent it.</param>
    /// <param name="brief">The target as it was then.</param>
    /// <param name="target">Null if it has gone.</param>
    public static void Send(Turn turn, Player spy, ScoutCommonContent brief, Entity? target)
    {
        // At a resource the army gathering there is what gets spied on, so held is null both when
        // the resource has gone and when nobody gathers in it.
        var held = target?.Type == KEntityTypeCollect ? Gathering.GathererIn(turn, target) : target;
        var victim = held is { OwnerId: not 0 } ? turn.PlayerOf(held.OwnerId) : null;
        (MailType ToSpy, MailType? ToVictim) outcome = brief.EntityType switch
        {
            KEntityTypeCastle when !target!.Place.ToWire().Equals(brief.TargetPos) => (KMailScoutFailedCastleMove, null),
            KEntityTypeCollect when held == null => (KMailScoutResourceNoArmy, null),
            KEntityTypeMarch or KEntityTypeGuildMarch when held == null => (KMailScoutArmyFail, null),
            _ when held == null => (KMailScoutGuildFailedDisappear, null),
            _ when IsFriend(spy, OwnerOf(turn, held)) => (victim == null ? KMailScoutFailedGuildBuildFriend : KMailScoutFailFriend, null),
            _ when IsShielded(turn, held) => (KMailScoutFailedCastleInPeaceShield, KMailScoutedFailedCastleInPeaceShield),
            _ when victim != null && Attributes.Sum(turn, victim, (int)PlayerExtendAttribute.KExtendAttrAntiInvestigation) > 0 =>
                (KMailScoutAntiInvestigation, KMailScoutedAntiInvestigation),
            KEntityTypeCastle => (KMailScoutCastle, KMailBeScoutedCastle),
            KEntityTypeCollect => (KMailScoutResource, KMailBeScoutedArmy),
            KEntityTypeMarch => (KMailScoutArmy, KMailBeScoutedArmy),
            KEntityTypeGuildMarch => (KMailScoutGuildMarch, KMailBeScoutedArmy),
            KEntityTypeTemple or KEntityTypePass => (KMailScoutWorldBuild, KMailBeScoutedWorldBuild),
            _ => (KMailScoutGuild, KMailBeScoutedGuild),
        };
        // These six outcomes come only from arms below the null checks of held, so target and held
        // exist when Report is called. A failed attempt sends the brief instead.
        var hasSeen = outcome.ToSpy is KMailScoutCastle or KMailScoutResource or KMailScoutArmy
            or KMailScoutGuildMarch or KMailScoutWorldBuild or KMailScoutGuild;
        Post.Send(turn, spy, outcome.ToSpy, hasSeen ? Report(turn, spy, target!, held!) : brief);
        if (outcome.ToVictim is { } warning)
        {
            // What belongs to no player has its warning sent to the whole alliance that holds it,
            // if there is one.
            if (victim != null)
                Post.Send(turn, victim, warning, brief);
            else if (turn.Find<Alliance>(Hosts.AllianceOf(turn, held!)) is { } alliance)
                Alliances.MailAll(turn, alliance, warning, brief);
        }

        // Raised whatever the outcome, so a failed attempt counts as well.
        turn.Raise(spy, new Deed(DeedKind.Scouted, Subject: (long)brief.EntityType));
    }

    /// <summary>
    /// An AllianceId of 0 means no alliance. Without that test, a spy without one would be the
    /// friend of every owner whose GuildId is 0.
    /// </summary>
    private static bool IsFriend(Player spy, EntityOwnerData owner) =>
        (long)owner.PlayerId == spy.Id || (spy.AllianceId != 0 && (long)owner.GuildId == spy.AllianceId);

    private static bool IsShielded(Turn turn, Entity target) =>
        target.Type == KEntityTypeCastle && Statuses.HasShield(turn, turn.PlayerOf(target.OwnerId));

    private static EntityOwnerData OwnerOf(Turn turn, Entity target) => EntityOwnerData.Parser.ParseFrom(
        turn.Describe(target).Data.Single(component => component.Type == (uint)EntityPropertyType.KEntityPropertyTypeOwner).Content);

    /// <summary>The higher the camp, the more the report's window shows of it.</summary>
    private static ScoutMailContent Report(Turn turn, Player spy, Entity target, Entity held)
    {
        // Somebody in a battle is shown as the fighter of that battle; otherwise the troops are
        // mustered just for the report.
        var fighter = Battles.Of(turn, held)?[held.Id] ?? Combatant.Of(held.Type)!.Muster(turn, held);
        // Camp levels below 6 give 2, level 6 gives 3, level 12 gives 4, and from 18 on it stays
        // at 5.
        var detail = (uint)Math.Min(FullestDetail, 2 + (Scouts.CampLevel(turn, spy) / CampLevelsForADetail));
        var isCity = held.Type == KEntityTypeCastle;
        // At a resource, the owner and army are the gatherer's, but level and position are the
        // resource's. For a city only army 0 goes into ArmyData; the armies above 0 follow in
        // CityOf as March.
        return new ScoutMailContent
        {
            Owner = OwnerOf(turn, held),
            ConfigId = (uint)target.ConfigId,
            Level = (uint)target.Level,
            EntityType = target.Type,
            Position = target.PlaceAt(turn).ToWire(),
            ArmyData = ArmyOf(turn, fighter, army => !isCity || army == 0, detail),
            Extra = isCity ? Any.Pack(CityOf(turn, turn.PlayerOf(held.OwnerId), fighter, detail)) : null,
            TraceLevel = detail,
            CamouflageLevel = detail,
        };
    }

    private static ScoutExtraCastle CityOf(Turn turn, Player owner, Fighter fighter, uint detail)
    {
        var durability = Walls.DurabilityLimit(turn, owner);
        // The wall's points are held at 0 before the cast, as ulong has no negative numbers: a
        // limit of 5000 with 6000 lost gives 0. A rally counts only until it sets out.
        return new ScoutExtraCastle
        {
            CityWallHp = new ScoutHp { TotalHp = (ulong)durability,
                CurrentHp = (ulong)Math.Max(0, durability - Walls.Of(turn, owner).Lost) },
            March = ArmyOf(turn, fighter, army => army > 0, detail),
            GuildMarch = Rally.All(turn).Find(rally => rally.LeaderId == owner.Id && !rally.HasSetOut) is { } gathering
                ? ArmyOf(turn, Hosts.Muster(turn, turn.Find<Entity>(gathering.Id)!), _ => true, detail)
                : new() { Hero1 = new(), Hero2 = new(), Leader = new() },
            Resource = CityCombatant.Plunder(turn, owner, long.MaxValue).ToSet(),
            WatchTowerLvl = (uint)(Building.LevelOf(turn, owner, EnumCityBuildingType.GuardTower)),
        };
    }

    /// <summary>Some of a fighter's armies as one, under the first of them.</summary>
    private static ScoutArmyData ArmyOf(Turn turn, Fighter fighter, Func<int, bool> isWanted, uint detail)
    {
        // Stacks of unwanted armies count as 0, and kinds left with nobody alive are dropped.
        var soldiers = fighter.Count(stack => isWanted(stack.Army) ? stack.Alive : 0).Where(kind => kind.Count > 0);
        // An army's number is its position in Armies. If none is wanted, an empty contingent
        // stands in, and its PlayerId of 0 leaves Leader blank below.
        var leader = fighter.Armies.Where((_, army) => isWanted(army)).FirstOrDefault() ?? new Contingent(0, 0, 0, 0);
        // Below a detail of 4, thus with a camp under level 12, the numbers of soldiers are only
        // estimates.
        return new ScoutArmyData
        {
            Hero1 = BattleReports.HeroOf(turn, leader, leader.Hero1, leader.Hero1Level),
            Hero2 = BattleReports.HeroOf(turn, leader, leader.Hero2, leader.Hero2Level),
            Leader = leader.PlayerId == 0 ? new() : Alliances.OwnerData(turn, turn.PlayerOf(leader.PlayerId)),
            Troops = { soldiers.Select(kind => detail < ExactDetail ? kind with { Count = ScoutRules.Estimate(kind.Count) } : kind).ToWire() },
        };
    }
}
