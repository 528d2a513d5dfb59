/*
 * Carries resources from one player to an ally as a cart on the map, whose row shares the id of
 * its map entity. Command either loads a new cart through Load or turns one back through GoHome,
 * and Arrive runs at the end of each leg. At the ally's city Arrive decides whether the goods are
 * handed over, then sends the cart home; at home it calls Unload, which removes the cart and pays
 * back what was not delivered. IsHomeward and HasDelivered carry the state from one leg to the
 * next, so they must be set before SetOut saves and announces the cart.
 */
using Google.Protobuf;
using SQLite;
using static Protomsg.EntityPropertyType;
using static Protomsg.TransportCommandType;

namespace Server;

/// <summary>A cart with resources for an ally, under its entity's id. It comes home empty, or with its load if it is turned back.</summary>
[Table("caravans")]
internal sealed class Caravan : KeyedRow
{
    /// <summary>
    /// Slots run from 1 to this one, so a request for slot 0 or 20 is refused like one for a slot
    /// in use.
    /// </summary>
    private const uint HighestSlot = 19;

    [Indexed]
    public long PlayerId { get; set; }

    /// <summary>
    /// The client picks it. Command refuses a new cart while the player has another with the same
    /// number, so player and slot together find one cart.
    /// </summary>
    public int Slot { get; set; }
    public bool IsHomeward { get; set; }
    /// <summary>
    /// Set only on arrival at the ally. A cart turned back on its way keeps it false, which is what
    /// makes Unload give the goods back.
    /// </summary>
    public bool HasDelivered { get; set; }

    /// <summary>A <see cref="TransportPackage"/>.</summary>
    public byte[] Package { get; set; } = [];

    [Handler]
    public static void Command(Turn turn, MsgCL2GSTransportRequest request, MsgGS2CLTransportReply reply)
    {
        reply.TransportIndex = request.TransportIndex;
        var caravan = turn.Db.FindWithQuery<Caravan>("select * from caravans where PlayerId = ? and Slot = ?", turn.Player.Id,
            request.TransportIndex);
        switch (request.Command?.CommandType)
        {
            case KTransportCommandTypeGuild:
                // For a new cart, finding none is the good case: the slot must be free as well as
                // in range.
                Refusal.Unless(caravan == null && request.TransportIndex is >= 1 and <= HighestSlot, ErrorCode.KEctransportRepeatIndex);
                // A request without a package becomes an empty list here, and Load refuses that.
                Load(turn, turn.Player, (int)request.TransportIndex, turn.PlayerOf((long)request.Command.TargetId),
                    request.Command.CommandPackage?.GuildPackage?.ResourceSet ?? []);
                break;
            case KTransportCommandTypeMoveBack:
                // The pattern also fails on null, so an empty slot gets the same refusal as a cart
                // that is already going home.
                Refusal.Unless(caravan is { IsHomeward: false }, ErrorCode.KEctransportCommandBusy);
                caravan.GoHome(turn);
                break;
            default:
                throw new Refusal(ErrorCode.KEctransportCommandUnknowType);
        }
    }

    [Arrival(EntityType.KEntityTypeTransport)]
    public static void Arrive(Turn turn, Entity entity)
    {
        var caravan = turn.Find<Caravan>(entity.Id)!;
        if (caravan.IsHomeward)
        {
            caravan.Unload(turn, entity);
            return;
        }

        var (package, sender) = (caravan.Read().GuildPackage, turn.PlayerOf(caravan.PlayerId));
        var receiver = turn.PlayerOf((long)package.ToPlayerId);
        // Checked anew, as either player may have changed alliance and the city may have moved
        // since the cart was loaded. Two players without an alliance both have 0, hence the first
        // test.
        caravan.HasDelivered = receiver.AllianceId != 0 && receiver.AllianceId == sender.AllianceId
            && Castles.Of(turn, receiver).Place.ToWire().Equals(package.ToCastlePos);
        if (caravan.HasDelivered)
        {
            // The receiver gets the goods without the tax: of a value of 900 with a tax of 100,
            // the sender has paid 1000 and 900 are granted. The sender's score and deed count what
            // Grant returns.
            var total = turn.Grant(receiver, GoodsOf(package, withTax: false)).Entries.Sum(good => good.Count);
            Post.Send(turn, receiver, MailType.KTransportSuccessEmail, new TransportMailContent { TransportPackage = caravan.Read() });
            MemberBoards.Score(turn, sender, member => member.Supplied += total);
            turn.Raise(sender, new Deed(DeedKind.Supplied, total));
            turn.Push(sender, new MsgGS2CLTransportArriveNotice());
        }

        // It goes home whether or not it delivered. HasDelivered must be settled by now, since the
        // row saved and the command announced on the way depend on it.
        caravan.GoHome(turn);
    }

    [Components(EntityType.KEntityTypeTransport)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity entity)
    {
        // Load makes the entity and the row together and Unload drops both, so the row is taken to
        // exist.
        var caravan = turn.Find<Caravan>(entity.Id)!;
        return
        [
            Alliances.OwnerData(turn, turn.PlayerOf(caravan.PlayerId)).As(KEntityPropertyTypeOwner),
            new MoveSpeedData { MoveSpeed = entity.Speed }.As(KEntityPropertyTypeMoveSpeed),
            new TransportData { TransportIndex = (uint)caravan.Slot }.As(KEntityPropertyTypeTransport),
            caravan.ToCommand().As(KEntityPropertyTypeTransportCommand),
        ];
    }

    [Alarm(EntityType.KEntityTypeTransport)]
    public static MapAlarmData? Alarm(Turn turn, Entity entity)
    {
        var caravan = turn.Find<Caravan>(entity.Id)!;
        var content = new TransportAlarmData
        {
            EntityId = (ulong)entity.Id,
            TransportIndex = (uint)caravan.Slot,
            Pos = entity.PlaceAt(turn).ToWire(),
            Speed = Approaches.StraightSpeed(turn, entity),
            CommandPackage = caravan.Read(),
        };
        return new MapAlarmData { AlarmType = MapAlarmType.KMapAlarmTransport, AlarmContent = content.ToByteString() };
    }

    /// <summary>
    /// Null when the table has no row for the player's level of the building, which Load treats as
    /// having no post.
    /// </summary>
    private static BuildingFreightDefine? PostOf(Turn turn, Player player) =>
        turn.Tables.Find<BuildingFreightDefine>(Building.LevelOf(turn, player, EnumCityBuildingType.TradingPost));

    /// <summary>
    /// Paying and giving back both include the tax, so a failed trip returns the sum that was
    /// taken. Only the grant to the receiver leaves it out.
    /// </summary>
    private static Goods GoodsOf(GuildTransportPackage package, bool withTax) =>
        new(package.ResourceSet.Select(load =>
            new Good(GoodKind.Currency, (int)load.SubType, (long)(load.Value + (withTax ? load.Tax : 0)))));

    /// <summary>The request says what is to arrive and what the sender gives for that; the tax may be rounded either way.</summary>
    private static void Load(Turn turn, Player sender, int slot, Player receiver, IList<TransportResource> loads)
    {
        var (alliance, post) = (Alliances.Require(turn, sender), PostOf(turn, sender));
        Refusal.Unless(receiver.AllianceId == alliance.Id && receiver.Id != sender.Id, ErrorCode.KEcguildMemberNoExist);
        Refusal.Unless(post != null && PostOf(turn, receiver) != null, ErrorCode.KEctransportTargetNoBuild);
        Refusal.Unless(Marches.HasFreeSlot(turn, sender), ErrorCode.KEcmapMarchCountLimit);
        // Each currency may be listed once. IsSound also bounds the values, so it must pass before
        // they are cast and summed below, and it reads the post, so it must come after the null
        // check above.
        Refusal.Unless(loads.Count > 0 && loads.DistinctBy(load => load.SubType).Count() == loads.Count
            && loads.All(IsSound), ErrorCode.KEcgeneralInvalidParameter);
        // Only what is to arrive counts towards the capacity, not the tax.
        Refusal.Unless(loads.Sum(load => (long)load.Value) <= post.capacity, ErrorCode.KEctransportCapacityLimit);

        var (home, city) = (Castles.Of(turn, sender), Castles.Of(turn, receiver));
        var package = new GuildTransportPackage
        {
            ResourceSet = { loads },
            FromPlayerId = (ulong)sender.Id,
            FromPlayerName = sender.Name,
            ToPlayerId = (ulong)receiver.Id,
            ToPlayerName = receiver.Name,
            ToCastlePos = city.Place.ToWire(),
            GuildId = (ulong)alliance.Id,
            GuildName = alliance.Name,
            GuildShortName = alliance.Tag,
        };
        turn.Pay(sender, GoodsOf(package, withTax: true));
        var way = Ways.Find(turn, sender, home.Place, city.Place) ?? throw new Refusal(ErrorCode.KEcmapStateNotConnected);
        // The way is cut at the rims of both cities, so the cart starts at the edge of the
        // sender's and not at its middle.
        way = Ways.Between(way, Footprints.RimOf(turn, home), Footprints.RimOf(turn, city));
        // Saved before the row is made, because the row takes over its id and SetOut finds the
        // entity by it.
        var entity = turn.Save(new Entity { Type = EntityType.KEntityTypeTransport, OwnerId = sender.Id, Place = way[0] });
        var wrapped = new TransportPackage { PackageType = TransportPackageType.KTransportPackageTypeGuild, GuildPackage = package };
        new Caravan { Id = entity.Id, PlayerId = sender.Id, Slot = slot, Package = wrapped.ToByteArray() }.SetOut(turn, way, city);

        // The post's tax is in thousandths of value and tax together, and one unit too little is
        // let through. With 100 and a value of 900, a tax of 99 passes, as 100 * 1000 >= 999 *
        // 100, but 98 does not, as 99 * 1000 < 998 * 100. More than is due is accepted.
        bool IsSound(TransportResource load) => load is { Value: > 0 and <= int.MaxValue, Tax: <= int.MaxValue }
            && Depot.CounterpartOf((CurrencyType)load.SubType) != default
            && (load.Tax + 1) * 1000 >= (load.Value + load.Tax) * (ulong)post.tax;
    }

    /// <summary>
    /// Parsed afresh on each call, so ToCommand can change the result for the client without
    /// touching the stored load that Unload relies on.
    /// </summary>
    private TransportPackage Read() => TransportPackage.Parser.ParseFrom(Package);

    /// <summary>On its way home it is for its sender. An empty cart still lists its goods: a client ignores a package without any.</summary>
    private TransportCommand ToCommand()
    {
        var load = Read();
        var package = load.GuildPackage;
        if (IsHomeward)
            (package.ToPlayerId, package.ToPlayerName) = (package.FromPlayerId, package.FromPlayerName);
        // The filter does not look at the good: after a delivery each value becomes 0, before it
        // none does.
        foreach (var good in package.ResourceSet.Where(_ => HasDelivered))
            good.Value = 0;
        return new TransportCommand
        {
            CommandType = IsHomeward ? KTransportCommandTypeMoveBack : KTransportCommandTypeGuild,
            CommandStatus = TransportCommandStatus.KTransportCommandStatusMoving,
            TargetId = package.ToPlayerId,
            CommandPackage = load,
        };
    }

    private void GoHome(Turn turn)
    {
        var player = turn.PlayerOf(PlayerId);
        var home = Castles.Of(turn, player);
        IsHomeward = true;
        // The way starts where the cart is now, which may be halfway, so nothing is cut off at
        // that end. The castle is looked up now, so a sender who has moved gets the cart at the
        // new place.
        SetOut(turn, Ways.Between(Ways.Home(turn, player, turn.Find<Entity>(Id)!.PlaceAt(turn)), 0, Footprints.RimOf(turn, home)), home);
    }

    private void SetOut(Turn turn, MapPoint[] way, Entity city)
    {
        // Worked out for each leg, so a change in the sender's attributes takes effect on the way
        // home.
        var speed = AllianceRules.Raise(turn.Tables.Config.transportSpeed,
            Attributes.Sum(turn, turn.PlayerOf(PlayerId), AttributeRules.TransportSpeed));
        turn.Save(this);
        // The first point is where the cart already stands, so only the rest is travelled.
        turn.Send(turn.Find<Entity>(Id)!, way[1..], speed, targetId: city.Id);
        turn.News.Announce(
            new MsgGS2CLTransportCommandUpdateNotice { EntityId = (ulong)Id, Speed = (uint)speed, Command = ToCommand() }, Id);
    }

    private void Unload(Turn turn, Entity entity)
    {
        var player = turn.PlayerOf(PlayerId);
        turn.Drop(this);
        turn.Remove(entity);
        turn.Push(player, new MsgGS2CLTransportMoveBackNotice());
        if (HasDelivered)
            return;

        // The row is dropped by now, but this object still holds the package.
        turn.Grant(player, GoodsOf(Read().GuildPackage, withTax: true));
        Post.Send(turn, player, MailType.KTransportFailEmail, new TransportMailContent { TransportPackage = Read() });
    }
}
