/*
 * Runs alliance buildings as a state machine with one timer for each building. Enter is the way
 * into every phase: it stores a value, its rate of change and the start, and schedules the event
 * that EndPhase answers by choosing the next phase. A site is founded without a rate, gets one
 * from the armies inside through OnGuestsChanged, and becomes normal through Finish. Ignite and
 * Mend lead through burning and repair, and Remove is the common end. Builders are paid
 * separately, by the time since their ArrivedAt.
 */
using static Protomsg.EntityType;
using static Protomsg.MapBuildingStatus;

namespace Server;

/// <summary>
/// An alliance's buildings from their founding to their end: the armies inside raise them, fire eats them, and they mend.
/// </summary>
internal static class Construction
{
    /// <summary>
    /// One event name serves for phase ends and for the lifetime of a gathering building; EndPhase
    /// tells them apart by the status at that moment.
    /// </summary>
    private const string PhaseEvent = "stronghold";

    /// <summary>
    /// The entity is saved first because the building takes over its id. The rate of 0 means that
    /// nobody builds yet, so the site has timeDefault to attract an army before EndPhase gives it
    /// up.
    /// </summary>
    public static Stronghold Found(Turn turn, long allianceId, AllianceBuildingTypeDefine row, MapPoint place)
    {
        var entity = turn.Save(new Entity { Type = (EntityType)row.kentity_type, ConfigId = row.id, Level = 1, Place = place });
        var cell = Plot.Around(place);
        var building = new Stronghold { Id = entity.Id, AllianceId = allianceId, Type = row.id, Kind = entity.Type, Column = cell.Column,
            Line = cell.Row, FoundedAt = turn.Now };
        Enter(turn, building, KMapBuildingStatusBuild, 0, 0, 0);
        Territory.Claim(turn, building);
        return building;
    }

    /// <summary>
    /// Entering the normal status cancels the timer, so a gathering building's lifetime must be
    /// scheduled after that. It counts from the founding: founded at 1000 with a stillTime of
    /// 10000, it ends at 11000, however long the building took.
    /// </summary>
    public static void Finish(Turn turn, Stronghold building)
    {
        var row = building.Row(turn);
        building.Amount = row.resAmount;
        Enter(turn, building, KMapBuildingStatusNormal, 0, 0, 0);
        Territory.Connect(turn, building.AllianceId);
        AllianceLooks.TellAll(turn, turn.Find<Alliance>(building.AllianceId)!);
        if (building.IsOpenToGatherers)
            turn.Schedule(PhaseEvent, building.Id, building.FoundedAt + row.stillTime);
    }

    /// <summary>Every army adds a point a second, and more by the root of its size.</summary>
    public static void OnGuestsChanged(Turn turn, Entity host)
    {
        if (turn.Find<Stronghold>(host.Id) is not { IsFinished: false } building)
            return;

        // The bonus is in thousandths, so 250 multiplies the summed pace by 1.25.
        var alliance = turn.Find<Alliance>(building.AllianceId)!;
        var bonus = Studies.Bonus(turn, alliance, building.Kind == KEntityTypeGuildFlag
            ? PlayerExtendAttribute.KExtendGuildAttrIncRateBuildFlagSpeed : PlayerExtendAttribute.KExtendGuildAttrIncRateBuildSpeed);
        var rate = Hosts.Inside(turn, host).Sum(march => AllianceRules.BuildingPace(march.Strength)) * (1 + (bonus / 1000d));
        // The progress made so far is carried over as the new starting value, because the old rate
        // no longer holds. With nobody inside, the rate is 0 and the progress stays while the
        // timeDefault runs.
        Enter(turn, building, KMapBuildingStatusBuild, building.ValueAt(turn.Now), rate, building.Row(turn).construction_value);
    }

    /// <summary>An army that leaves a site before it is finished, or has fought there, is paid for what it has built until then.</summary>
    public static void PayOff(Turn turn, Entity host, March march)
    {
        if (!march.IsInside || turn.Find<Stronghold>(host.Id) is not { IsFinished: false } building)
            return;

        Pay(turn, building, march);
        // Starts a new period of pay, so that the same seconds are not paid again.
        march.ArrivedAt = turn.Now;
    }

    /// <summary>The sites under work go on at the pace of the alliance's new knowledge.</summary>
    public static void OnStudied(Turn turn, Alliance alliance) =>
        Stronghold.Of(turn, alliance.Id).FindAll(building => building is { IsFinished: false, Rate: > 0 })
            .ForEach(building => OnGuestsChanged(turn, building.Entity(turn)));

    /// <summary>It burns for the full time from now.</summary>
    public static void Ignite(Turn turn, Stronghold building)
    {
        // A normal building is stored with value 0, so it starts from its full durability. One
        // that is already damaged goes on from what it has left.
        var (row, left) = (building.Row(turn), building.Status == KMapBuildingStatusNormal
            ? building.Durability(turn) : building.ValueAt(turn.Now));
        // The rate is negative, with destroy_hp in hundredths a second. For example, 200 gives -2:
        // from 1000 with a burning_time of 300 the goal is 400 and the building will mend; with
        // 600 the goal is cut off at 0, which is reached after 500 seconds and destroys it.
        var rate = -row.destroy_hp / 100d;
        Enter(turn, building, KMapBuildingStatusBurn, left, rate, Math.Max(0, left + (rate * row.burning_time)));
    }

    /// <summary>
    /// Here return_hp is in thousandths a second, unlike destroy_hp. From 400 to a durability of
    /// 1000, a return_hp of 2000 takes 300 seconds.
    /// </summary>
    public static void Mend(Turn turn, Stronghold building) =>
        Enter(turn, building, KMapBuildingStatusRepair, building.ValueAt(turn.Now), building.Row(turn).return_hp / 1000d,
            building.Durability(turn));

    /// <param name="turn">Its armies go home, and its land is given up.</param>
    /// <param name="building">Still on the map.</param>
    /// <param name="mail">What the members are told; nothing if it is null.</param>
    /// <param name="by">Who has pulled it down, if somebody has.</param>
    public static void Remove(Turn turn, Stronghold building, MailType? mail, Player? by = null)
    {
        var (entity, alliance) = (building.Entity(turn), turn.Find<Alliance>(building.AllianceId)!);
        // The battle ends before the armies are sent off, while the building and its entity still
        // exist for the code that handles their leaving.
        Battles.Withdraw(turn, entity);
        Hosts.Empty(turn, entity);
        Gathering.SendAllHome(turn, entity);
        // Stops if the steps above have already led to the building's removal, so that it is not
        // mailed, announced and released twice.
        if (turn.Find<Stronghold>(building.Id) == null)
            return;

        // Mail and Announce read the place from the entity, so both must come before it is
        // removed.
        if (mail != null)
            Mail(turn, building, mail.Value, by);
        if (mail is MailType.KMailGuildBuildingDestroyedOnFinish or MailType.KMailGuildBuildingDestroyedOnBuild)
            Announce(turn, building, alliance);

        // EndPhase expects to find its building, so no timer may outlive the row.
        turn.Cancel(PhaseEvent, building.Id);
        turn.Drop(building);
        turn.Remove(entity);
        Territory.Release(turn, building);
        AllianceLooks.TellAll(turn, alliance);
    }

    /// <summary>All bodies of these mails begin alike, but have the place under different numbers.</summary>
    /// <param name="turn">Its time becomes the mails'.</param>
    /// <param name="building">Still on the map.</param>
    /// <param name="type">Of the mails.</param>
    /// <param name="by">Whom they name; the founder if it is null.</param>
    public static void Mail(Turn turn, Stronghold building, MailType type, Player? by = null)
    {
        var (id, row, place) = ((ulong)building.Id, (uint)building.Type, building.Entity(turn).Place.ToWire());
        // Without a name given and without a founder the id is 0, and CardOf then leaves the
        // player out. A missing price counts as no goods.
        var (who, cost) = (CardOf(turn, by?.Id ?? building.FounderId), Goods.FromBytes(building.Price ?? []).ToSet());
        // Types not listed share the last body, among them the mail for a site given up after its
        // time.
        Alliances.MailAll(turn, turn.Find<Alliance>(building.AllianceId)!, type, type switch
        {
            MailType.KMailGuildBuildingFinish =>
                new GuildBuildingFinishContent { EntityId = id, ConfigId = row, Position = place, Player = who, Ress = cost },
            MailType.KMailGuildBuildingBeAttacked =>
                new GuildBuildingBeAttackedContent { EntityId = id, ConfigId = row, Position = place, Player = who },
            MailType.KMailGuildBuildingRemove =>
                new GuildBuildingRemoveContent { EntityId = id, ConfigId = row, Position = place, Player = who },
            MailType.KMailGuildBuildingDestroyedOnFinish =>
                new GuildBuildingDestroyedOnFinishContent { EntityId = id, ConfigId = row, Position = place },
            _ => new GuildBuildingDestroyedOnBuildContent { EntityId = id, ConfigId = row, Position = place, Player = who, Ress = cost },
        });
    }

    [Due(PhaseEvent)]
    public static void EndPhase(Turn turn, long id)
    {
        var building = turn.Find<Stronghold>(id)!;
        switch (building.Status)
        {
            // A rate above 0 means that the timer was set for the moment when the construction
            // value is reached.
            case KMapBuildingStatusBuild when building.Rate > 0:
                // Builders must be paid here: once the building is finished, PayOff skips it,
                // which also keeps them from being paid twice for this time when they leave.
                Hosts.Inside(turn, building.Entity(turn)).ForEach(march => Pay(turn, building, march));
                Finish(turn, building);
                Mail(turn, building, MailType.KMailGuildBuildingFinish);
                // A gathering building takes no reinforcements, so its builders go home.
                if (building.IsOpenToGatherers)
                    Hosts.Empty(turn, building.Entity(turn));

                break;
            // No army was at work when this timer was set, so it is the timeDefault that has run
            // out.
            case KMapBuildingStatusBuild:
                Remove(turn, building, MailType.KMailGuildBuildingOverTime);
                break;
            // The fire has eaten everything. If anything is left when the burning time is over,
            // the next case starts the repair.
            case KMapBuildingStatusBurn when building.ValueAt(turn.Now) <= 0:
                Remove(turn, building, MailType.KMailGuildBuildingDestroyedOnFinish);
                break;
            case KMapBuildingStatusBurn:
                Mend(turn, building);
                break;
            case KMapBuildingStatusRepair:
                Enter(turn, building, KMapBuildingStatusNormal, 0, 0, 0);
                break;
            // A normal building has a timer only for its lifetime as a gathering place, so it goes
            // without a mail.
            default:
                Remove(turn, building, null);
                break;
        }
    }

    [AllianceEnds]
    public static void RemoveAll(Turn turn, Alliance alliance) =>
        Stronghold.Of(turn, alliance.Id).ForEach(building => Remove(turn, building, null));

    /// <summary>
    /// Changes no row: it only marks the alliance's buildings, holy places and resource points as
    /// touched.
    /// </summary>
    [AllianceRenamed]
    public static void ShowAll(Turn turn, Alliance alliance) => turn.News.Touched.UnionWith(
        Stronghold.Of(turn, alliance.Id).Select(building => building.Id).Concat(HolyPlaces.Of(turn, alliance.Id).Select(place => place.Id))
            .Concat(ResourcePoints.Of(turn, alliance).Select(point => point.Id)));

    private static void Announce(Turn turn, Stronghold building, Alliance loser)
    {
        // Without a recorded victor there is no announcement, though the members have had their
        // mail.
        if (building.BeatenBy is not { } victor)
            return;

        Marquee.Announce(turn, MagicLampType.KMagicLampTypeGuildBuidingDestroyed, new MagicLampGuildBuildingOccupiedContent
        {
            GuildBuildingId = (uint)building.Type,
            GuildName = victor,
            BeAttackGuildName = loser.Name,
            Pos = building.Entity(turn).Place.ToWire(),
        });
    }

    private static ScoutPlayerBase? CardOf(Turn turn, long playerId)
    {
        if (playerId == 0)
            return null;

        var who = Alliances.OwnerData(turn, turn.PlayerOf(playerId));
        return new ScoutPlayerBase
        {
            PlayerId = who.PlayerId,
            PlayerName = who.PlayerName,
            Head = who.PlayerHead,
            Guild = new()
            {
                GuildId = who.GuildId, GuildName = who.GuildName, GuildShortName = who.GuildShortName, GuildIcon = who.GuildIcon,
            },
        };
    }

    /// <summary>For all the time that it has been inside, or since it was paid last.</summary>
    private static void Pay(Turn turn, Stronghold building, March march)
    {
        // Uses the present strength for the whole period, so it has to run before losses are
        // taken. The alliance's bonus speeds up the site but does not raise the pay.
        var (player, seconds) = (turn.PlayerOf(march.PlayerId), turn.Now - march.ArrivedAt);
        // Fractions are cut off: a pace of 1.5 over 101 seconds gives 151 points. Less than one
        // point earns nothing, neither merit nor deed.
        var points = (long)(AllianceRules.BuildingPace(march.Strength) * seconds);
        if (points <= 0)
            return;

        MemberBoards.Score(turn, player, member => member.Built += points);
        turn.Grant(player, Goods.Of(CurrencyType.KCurrencyTypePersonalPoint, AllianceRules.BuildersMerit(march.Strength, seconds)));
        turn.Raise(player, new Deed(DeedKind.BuiltForAlliance, points, building.Type));
    }

    /// <summary>A site on which nobody works is given up after a time.</summary>
    private static void Enter(Turn turn, Stronghold building, MapBuildingStatus status, double value, double rate, double goal)
    {
        (building.Status, building.Value, building.Rate, building.PhaseStart) = (status, value, rate, turn.Now);
        // Works for rising and falling values, as goal - value and rate then have the same sign.
        // Rounding up keeps the event from coming before the goal is reached: 10 points at a rate
        // of 3 take 4 seconds. A goal already passed ends the phase at once.
        building.PhaseEnd = rate == 0 ? 0 : turn.Now + (long)Math.Ceiling(Math.Max(0, (goal - value) / rate));
        turn.Save(building);
        turn.Touch(building.Id);
        // Only the normal status needs no timer. In the others a rate of 0 would never reach a
        // goal, so timeDefault limits the wait instead.
        if (status == KMapBuildingStatusNormal)
            turn.Cancel(PhaseEvent, building.Id);
        else
            turn.Schedule(PhaseEvent, building.Id, rate == 0 ? turn.Now + building.Row(turn).timeDefault : building.PhaseEnd);
    }
}
