using Google.Protobuf;

namespace Server;

/// <summary>Keeps every connection's picture of the map true: the one place that makes the notices about entities.</summary>
internal static class MapViews
{
    [Handler]
    public static void View(Turn turn, MsgCL2GSViewMapRequest request, MsgGS2CLViewMapReply reply)
    {
        (reply.KingdomId, reply.Position, reply.ViewLod) = (request.KingdomId, request.Position ?? new(), request.ViewLod);
        var side = turn.Tables.Config.kingdomMapWidth * 1000L;
        var view = turn.Link.View ??= new MapView();
        view.Centre = new MapPoint(Math.Clamp(reply.Position.X, 0, side), Math.Clamp(reply.Position.Y, 0, side));
        view.Level = request.ViewLod;

        var shown = view.Query(turn);
        var gone = view.Known.Except(shown.Select(entity => entity.Id)).ToList();
        foreach (var notice in Differences(turn, view, shown.FindAll(entity => !view.Known.Contains(entity.Id)), gone))
            turn.Then(notice);
    }

    [Entry(EntryOrder.OwnEntities)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        var own = turn.Db.Query<Entity>("select * from entities where OwnerId = ? order by Id", player.Id);
        return [new MsgGS2CLAddPlayerEntityNotice { SyncData = { own.Select(entity => Entities.Describe(turn, entity)) } }];
    }

    /// <summary>After a commit: tells each viewer which touched entities have come, changed or gone, and where the sent go.</summary>
    public static void Tell(World world, IReadOnlyCollection<long> touched, IReadOnlySet<long> sent)
    {
        var links = world.Playing.ToList();
        if (links.Count == 0)
            return;

        var turn = new Turn(world);
        var existing = touched.Select(id => world.Db.Find<Entity>(id)).OfType<Entity>().ToList();
        var underWay = existing.FindAll(entity => entity.Path != null && sent.Contains(entity.Id));
        foreach (var link in links)
        {
            // A client reads the path among an entity's components only until it has drawn the entity.
            var drawn = underWay.FindAll(entity => entity.OwnerId == link.PlayerId || link.View?.Known.Contains(entity.Id) == true);
            if (link.View is { } view)
            {
                var shown = existing.FindAll(view.Shows);
                var gone = touched.Except(shown.Select(entity => entity.Id)).Where(view.Known.Contains).ToList();
                Differences(turn, view, shown, gone).ForEach(link.Send);
            }

            drawn.ForEach(entity => link.Send(PathNotice(turn, entity)));
        }
    }

    /// <summary>The client takes the army's radius from this notice too, so it is repeated.</summary>
    private static MsgGS2CLEntityMovePathNotice PathNotice(Turn turn, Entity entity)
    {
        var army = Entities.Describe(turn, entity).Data
            .FirstOrDefault(part => part.Type == (uint)EntityPropertyType.KEntityPropertyTypeArmy);
        return new MsgGS2CLEntityMovePathNotice
        {
            EntityId = (ulong)entity.Id,
            Paths = { Entities.RestOfPath(turn, entity).Select(Entities.ToWire) },
            Speed = (ulong)entity.Speed,
            Radius = army == null ? 0 : (ulong)ArmyData.Parser.ParseFrom(army.Content).Radius,
        };
    }

    private static List<IMessage> Differences(Turn turn, MapView view, List<Entity> shown, List<long> gone)
    {
        var described = shown.ToLookup(entity => view.Known.Contains(entity.Id), entity => Entities.Describe(turn, entity));
        view.Known.UnionWith(shown.Select(entity => entity.Id));
        view.Known.ExceptWith(gone);

        List<IMessage> notices = [];
        if (described[false].Any())
            notices.Add(new MsgGS2CLAddSyncEntitieNotice { ViewLod = view.Level, SyncData = { described[false] } });
        if (described[true].Any())
            notices.Add(new MsgGS2CLUpdateSyncEntitieNotice { ViewLod = view.Level, SyncData = { described[true] } });
        if (gone.Count > 0)
            notices.Add(new MsgGS2CLRemoveSyncEntitieNotice { ViewLod = view.Level, EntityIds = { gone.Select(id => (ulong)id) } });
        return notices;
    }
}
