/*
 * Keeps the holders of temples and passes and works out what follows from holding them. A place
 * without a row has not been taken and opens by the clock; one with a row counts as open. Take and
 * GiveUp change the holder, and both go through Change, which saves the row and refreshes the
 * alliance concerned. Of finds an alliance's places for entry data, bonuses, gates and provinces,
 * while Describe, TempleOf and PassOf turn a place's state into messages. The id of a place's
 * entity also serves as its key in the tables.
 */
using Google.Protobuf;
using SQLite;
using static Protomsg.EntityPropertyType;
using static Protomsg.EntityType;

namespace Server;

/// <summary>A temple or a pass that has been taken or opened early, under its entity's id.</summary>
[Table("holy_places")]
internal sealed class HolyPlace : KeyedRow
{
    /// <summary>0 while its own guards hold it.</summary>
    [Indexed]
    public long AllianceId { get; set; }

    /// <summary>
    /// Filled in by GiveUp with the alliance that has just lost the place, and shown to players by
    /// Describe.
    /// </summary>
    public long LastAllianceId { get; set; }
    /// <summary>
    /// GiveUp leaves it set, so a place that goes back to its guards does not pay the first
    /// capture's reward again.
    /// </summary>
    public bool WasTaken { get; set; }
    /// <summary>
    /// In seconds, on the same clock as turn.Now; GiveUp sets it back to 0.
    /// </summary>
    public long ProtectedUntil { get; set; }
}

/// <summary>
/// Temples and passes open as the world ages. Whoever beats their guards holds them: a temple blesses, a pass lets through.
/// </summary>
internal static class HolyPlaces
{
    /// <summary>
    /// Scheduled by Take for the moment when protection runs out, so that Tell shows the new status
    /// then.
    /// </summary>
    private const string ProtectionEvent = "protection";

    /// <summary>The temple whose holder's leader is called king.</summary>
    private const int ThroneLevel = 4;

    /// <summary>
    /// Without the check for 0, a player with no alliance would be given the rows of places that
    /// are held by their guards.
    /// </summary>
    public static List<HolyPlace> Of(Turn turn, long allianceId) =>
        allianceId == 0 ? [] : turn.FindAll<HolyPlace>(nameof(HolyPlace.AllianceId), allianceId);

    /// <summary>The square that belongs to each.</summary>
    public static IEnumerable<(long Id, Plot Plot)> Grounds(Turn turn) =>
        turn.Tables.All<TempleDefine>().Select(row => (row.id, Land: ((int)KEntityTypeTemple * 100) + row.level))
            .Concat(turn.Tables.All<PassDefine>().Select(row => (row.id, Land: (int)KEntityTypePass * 100)))
            .Select(each => ((long)each.id,
            Plot.Around(Landmarks.PlaceOf(turn, each.id), turn.Tables.Get<LandInfoDefine>(each.Land).territory_area)));

    /// <summary>
    /// Throws if the tables no longer list the place, unlike RulesOf, which then returns zeros.
    /// </summary>
    public static Plot GroundOf(Turn turn, Entity place) => Grounds(turn).First(ground => ground.Id == place.Id).Plot;

    /// <summary>What the two tables have in common; nothing for a place that they have dropped, which is about to leave the map.</summary>
    public static (int Guards, int Capacity, int Reward, int OpensAfter, int Protection) RulesOf(Turn turn, Entity place) =>
        place.Type == KEntityTypeTemple && turn.Tables.Find<TempleDefine>(place.ConfigId) is { } temple
            ? (temple.monster_id, temple.army_capacity, temple.capture_reward, temple.initProtectTime, temple.protectTime)
            : turn.Tables.Find<PassDefine>(place.ConfigId) is { } pass
            ? (pass.monster_id, pass.army_capacity, pass.capture_reward, pass.initProtectTime, pass.protectTime) : default;

    /// <summary>
    /// A row is enough, whatever the time, which is how a place can be opened early.
    /// </summary>
    public static bool IsOpen(Turn turn, Entity place) => turn.Find<HolyPlace>(place.Id) != null || turn.Now >= OpeningTime(turn, place);

    /// <summary>
    /// Without a row the comparison is with null and yields false. Protection has ended once
    /// turn.Now equals ProtectedUntil.
    /// </summary>
    public static bool IsProtected(Turn turn, Entity place) => turn.Find<HolyPlace>(place.Id)?.ProtectedUntil > turn.Now;

    /// <summary>The former holder's armies go home. The first alliance to take it is rewarded, member by member.</summary>
    public static void Take(Turn turn, Entity entity, Alliance alliance)
    {
        // A place that was never taken has no row yet; the new one is stored only when Change
        // saves it.
        var (place, rules) = (turn.Find<HolyPlace>(entity.Id) ?? new HolyPlace { Id = entity.Id }, RulesOf(turn, entity));
        // Whether this is the first capture must be read here, before WasTaken is set below.
        var (id, at, isTemple, isFirst) =
            ((ulong)entity.ConfigId, entity.Place.ToWire(), entity.Type == KEntityTypeTemple, !place.WasTaken);
        // The loser is looked up before GiveUp, which sets place.AllianceId to 0. GiveUp also
        // refreshes the loser's territory and attributes, and the later call of Change does the
        // same for the new holder.
        if (turn.Find<Alliance>(place.AllianceId) is { } loser)
        {
            GiveUp(turn, place);
            if (isTemple)
                Mail(loser, MailType.KMailTempleLostNotice,
                    new TempleLostNoticeContent { TempleId = id, Position = at, GuildName = alliance.Name });
            else
                Mail(loser, MailType.KMailPassLostNotice,
                    new PassLostNoticeContent { PassId = id, Position = at, GuildName = alliance.Name });
        }

        (place.AllianceId, place.WasTaken, place.ProtectedUntil) = (alliance.Id, true, turn.Now + rules.Protection);
        // Has to come before Tell, which finds the row by its id and would fail on a first capture
        // if it were not saved yet.
        Change(turn, place, alliance.Id);
        turn.Schedule(ProtectionEvent, place.Id, place.ProtectedUntil);
        Tell(turn, place.Id);
        // Drawn once for the whole alliance, so the same goods go out with each member's mail.
        // Later captures send the mail without goods.
        var reward = isFirst ? turn.Draw(rules.Reward).Merged() : null;
        var (type, news) = (isTemple, isFirst) switch
        {
            (true, true) => (MailType.KMailTempleFirstCaptureReward,
                (IMessage)new TempleFirstCaptureRewardContent { TempleId = id, Position = at, GuildName = alliance.Name }),
            (true, false) => (MailType.KMailTempleCaptureNotice, new TempleCaptureNoticeContent { TempleId = id, Position = at }),
            (false, true) => (MailType.KMailPassFirstCaptureReward,
                new PassFirstCaptureRewardContent { PassId = id, Position = at, GuildName = alliance.Name }),
            (false, false) => (MailType.KMailPassCaptureNotice, new PassCaptureNoticeContent { PassId = id, Position = at }),
        };
        Mail(alliance, type, news, reward);

        // Only a temple's first capture is announced; a pass's first capture brings the mail and
        // its reward alone.
        if (isFirst && isTemple)
            Marquee.Announce(turn, MagicLampType.KMagicLampTypeTempleFirstWin,
                new MagicLampTempleFirstWinContent { TempleId = (uint)id, GuildName = alliance.Name, Pos = at });

        void Mail(Alliance to, MailType type, IMessage body, Goods? goods = null) =>
            Alliances.MembersOf(turn, to).ForEach(member => Post.Send(turn, member, type, body, goods));
    }

    /// <summary>
    /// Runs at once when something changes and again when protection ends. Both the entity and its
    /// row must exist, so a caller has to know that the place has been taken or opened.
    /// </summary>
    [Due(ProtectionEvent)]
    public static void Tell(Turn turn, long id)
    {
        var entity = turn.Find<Entity>(id)!;
        turn.Touch(id);
        turn.PushToAlliance(turn.Find<HolyPlace>(id)!.AllianceId,
            entity.Type == KEntityTypeTemple ? new MsgG2CLUpdateTempleNotice { Data = TempleOf(turn, entity) }
                : new MsgG2CLUpdatePassNotice { Data = PassOf(turn, entity) });
    }

    /// <summary>They open at midnight.</summary>
    [Due("holy places", Period = TimeSpan.SecondsPerDay)]
    public static void ShowOpened(Turn turn, long subject) => turn.News.Touched.UnionWith(Grounds(turn).Select(ground => ground.Id));

    /// <summary>
    /// The pass comes as a point and not as an id, so a held place matches if it lies nearer to it
    /// than Gate.HalfWidth * 1000. A player without an alliance holds nothing and is not let
    /// through.
    /// </summary>
    [OpensPass]
    public static bool LetsThrough(Turn turn, Player player, MapPoint pass) =>
        Of(turn, player.AllianceId).Exists(place => Landmarks.PlaceOf(turn, (int)place.Id).DistanceTo(pass) < Gate.HalfWidth * 1000);

    /// <summary>The province of a place, and those that an alliance's passes lead to from there.</summary>
    public static List<int> ProvincesOpenTo(Turn turn, long allianceId, MapPoint home)
    {
        // Temples are held under ids too, but have no row in PassDefine: Find gives null for them
        // and OfType drops it.
        var passes = Of(turn, allianceId).Select(place => turn.Tables.Find<PassDefine>((int)place.Id)).OfType<PassDefine>().ToList();
        return [Land.Of(turn).ProvinceAt(home), .. AllianceRules.ProvincesReached(passes, Land.Of(turn).ProvinceAt(home))];
    }

    /// <summary>
    /// Worked out from the places held at the time of asking, which is why Change reports changed
    /// attributes for the members when a holder changes.
    /// </summary>
    [Bonuses]
    public static IEnumerable<Amount> Blessings(Turn turn, Player player) =>
        Of(turn, player.AllianceId).SelectMany(place => AttributeRules.OfHolyLand(turn.Tables, (int)place.Id));

    [Entry(EntryOrder.Alliance)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        // A lookup gives an empty sequence for a type that is not held, so an alliance with passes
        // alone still gets a valid, empty list of temples.
        var held = Of(turn, player.AllianceId).Select(place => turn.Find<Entity>(place.Id)!).ToLookup(entity => entity.Type);
        return player.AllianceId == 0 ? [] :
        [
            new MsgGS2CLGuildTempleAndPassReply
            {
                TempleDatas = { held[KEntityTypeTemple].Select(entity => TempleOf(turn, entity)) },
                PassDatas = { held[KEntityTypePass].Select(entity => PassOf(turn, entity)) },
            },
        ];
    }

    /// <summary>Nobody is left in it: it is about to leave the map.</summary>
    public static void Clear(Turn turn, Entity place)
    {
        // The battle is ended before the armies inside are sent off. The scheduled event must go
        // as well, since Tell would look for an entity that has left the map. The row stays, and
        // with it the record of captures.
        Battles.Withdraw(turn, place);
        Hosts.Empty(turn, place);
        turn.Cancel(ProtectionEvent, place.Id);
    }

    [AllianceEnds]
    public static void GiveUpAll(Turn turn, Alliance alliance)
    {
        // Of matches the plain id, and GiveUp needs the entity on the map. Rows that bear the id
        // negated, -7 for alliance 7, are not found this way and are cleared by the statement
        // below.
        Of(turn, alliance.Id).ForEach(place => GiveUp(turn, place));

        // Those that the tables lack at the moment would come back to an alliance that is no more.
        turn.Db.Execute("update holy_places set AllianceId = 0 where AllianceId = ?", -alliance.Id);
    }

    [Components(KEntityTypeTemple), Components(KEntityTypePass)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity entity)
    {
        // The blank row stands in for a place that was never taken and is not saved; saving it
        // would open the place.
        var place = turn.Find<HolyPlace>(entity.Id) ?? new HolyPlace();
        // The end time depends on the status: before opening it is the opening time, afterwards
        // the end of protection, which is 0 if there was none.
        var (isHeld, end) = (place.AllianceId != 0, IsOpen(turn, entity) ? place.ProtectedUntil : OpeningTime(turn, entity));
        var holder = turn.Find<Alliance>(place.AllianceId);
        var owner = Alliances.OwnerData(holder);
        // Only a held temple of the throne's level shows its holder's leader by name.
        if (holder != null && entity is { Type: KEntityTypeTemple, Level: ThroneLevel })
            owner.PlayerName = turn.PlayerOf(holder.LeaderId).Name;

        return
        [
            entity.Type == KEntityTypeTemple
                ? new TempleData { Status = TempleOf(turn, entity).Status, EndTime = end, IsActive = isHeld, IsCaptured = place.WasTaken,
                LastGuildId = (ulong)place.LastAllianceId }.As(KEntityPropertyTypeTemple)
                : new PassData { Status = PassOf(turn, entity).Status, EndTime = (ulong)end, IsActive = isHeld, IsCaptured = place.WasTaken,
                LastGuildId = (ulong)place.LastAllianceId }.As(KEntityPropertyTypePass),
            owner.As(KEntityPropertyTypeOwner),
            (isHeld ? Hosts.ArmyOf(turn, entity) : Barbarians.Garrison(turn, RulesOf(turn, entity).Guards,
                Footprints.RadiusOf(turn, entity))).As(KEntityPropertyTypeArmy),
            new AttackTargetData().As(KEntityPropertyTypeAttackTarget),
            new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
        ];
    }

    /// <summary>
    /// With the id alone the player's alliance takes the place, with the same mails and rewards as
    /// after a battle. With a second word the row is merely saved, which is what makes IsOpen true;
    /// a present holder keeps it.
    /// </summary>
    [Gm("capture ID [open]", "the player's alliance takes a temple or a pass; or that only opens")]
    public static void TakeByCommand(Turn turn, Player player, GmWords words)
    {
        var entity = turn.Find<Entity>(words.Number(0, 1, int.MaxValue));
        Refusal.Unless(entity?.Type is KEntityTypeTemple or KEntityTypePass, ErrorCode.KEcpmInvalidCommand);
        if (words.Count == 1)
            Take(turn, entity, Alliances.Require(turn, player));
        else
            Change(turn, turn.Find<HolyPlace>(entity.Id) ?? new HolyPlace { Id = entity.Id }, 0);
    }

    /// <summary>
    /// Whole-number division cuts the start back to midnight: a start at 200000 gives 2 * 86400 =
    /// 172800, and with an OpensAfter of 86400 the place opens at 259200.
    /// </summary>
    private static long OpeningTime(Turn turn, Entity place) =>
        (Kingdom.Of(turn).StartTime / TimeSpan.SecondsPerDay * TimeSpan.SecondsPerDay) + RulesOf(turn, place).OpensAfter;

    /// <summary>
    /// Armies are sent off and the notice goes out while AllianceId still names the loser. The
    /// assignment reads its right side first, so a holder 7 becomes LastAllianceId 7 and AllianceId
    /// 0.
    /// </summary>
    private static void GiveUp(Turn turn, HolyPlace place)
    {
        var (entity, id) = (turn.Find<Entity>(place.Id)!, (ulong)place.Id);
        Hosts.Empty(turn, entity);
        turn.PushToAlliance(place.AllianceId, entity.Type == KEntityTypeTemple
            ? new MsgG2CLRemoveTempleNotice { TempleId = id } : new MsgG2CLRemovePassNotice { PassId = id });
        (place.LastAllianceId, place.AllianceId, place.ProtectedUntil) = (place.AllianceId, 0, 0);
        // The loser's id is passed on from LastAllianceId, as AllianceId is 0 by now, so that its
        // members lose what the place gave them.
        Change(turn, place, place.LastAllianceId);
    }

    /// <summary>
    /// The row is saved first, so that territory and attributes are worked out from the new holder.
    /// The id is that of the alliance to refresh, which is not always the holder; if no such
    /// alliance is found, only the place is saved and marked as touched.
    /// </summary>
    private static void Change(Turn turn, HolyPlace place, long allianceId)
    {
        turn.Save(place);
        turn.Touch(place.Id);
        if (turn.Find<Alliance>(allianceId) is not { } alliance)
            return;

        Territory.Connect(turn, allianceId);
        Alliances.MembersOf(turn, alliance).ForEach(member => Attributes.Changed(turn, member));
    }

    /// <summary>
    /// Not open is tested before protected, so a closed temple never shows as protected.
    /// </summary>
    private static GuildTempleData TempleOf(Turn turn, Entity temple) => new()
    {
        ConfigId = (uint)temple.ConfigId,
        Pos = temple.Place.ToWire(),
        IsBattle = temple.BattleId != 0,
        Status = (uint)(!IsOpen(turn, temple) ? TempleStatusType.KTempleStatusTypeNotOpen
            : IsProtected(turn, temple) ? TempleStatusType.KTempleStatusTypeProtect : TempleStatusType.KTempleStatusTypeOpen),
    };

    /// <summary>
    /// There is no status for protection here: a protected pass shows as open, and only the end
    /// time in Describe tells of it.
    /// </summary>
    private static GuildPassData PassOf(Turn turn, Entity pass) => new()
    {
        ConfigId = (uint)pass.ConfigId,
        Pos = pass.Place.ToWire(),
        IsBattle = pass.BattleId != 0,
        Status = (uint)(IsOpen(turn, pass) ? PassStatusType.KPassStatusTypeOpen : PassStatusType.KPassStatusTypeNotOpen),
    };
}
