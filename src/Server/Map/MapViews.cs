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

    /// <summary>After a commit: tells each viewer which of these entities have come, changed or gone.</summary>
    public static void Tell(World world, IReadOnlyCollection<long> touched)
    {
        var viewers = world.Playing.Where(link => link.View != null).ToList();
        if (viewers.Count == 0)
            return;

        var turn = new Turn(world);
        var existing = touched.Select(id => world.Db.Find<Entity>(id)).OfType<Entity>().ToList();
        foreach (var link in viewers)
        {
            var shown = existing.FindAll(link.View!.Shows);
            var gone = touched.Except(shown.Select(entity => entity.Id)).Where(link.View.Known.Contains).ToList();
            Differences(turn, link.View, shown, gone).ForEach(link.Send);
        }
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
