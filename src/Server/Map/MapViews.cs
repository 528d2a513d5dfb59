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
        view.LandlordId = Territory.LandlordOf(turn, turn.Player)?.Id ?? 0;
        WildTiles.Fill(turn, view);

        var shown = view.Query(turn).FindAll(entity => !IsOwnMover(turn.Link, entity));
        var gone = view.Known.Except(shown.Select(entity => entity.Id)).ToList();
        var added = shown.FindAll(entity => !view.Known.Contains(entity.Id));
        view.Known.UnionWith(added.Select(entity => entity.Id));
        view.Known.ExceptWith(gone);
        if (added.Count > 0)
            turn.Then(new MsgGS2CLAddSyncEntitieNotice { ViewLod = view.Level, SyncData = { added.Select(turn.Describe) } });

        if (gone.Count > 0)
            turn.Then(new MsgGS2CLRemoveSyncEntitieNotice { ViewLod = view.Level, EntityIds = { gone.Select(id => (ulong)id) } });
    }

    [Entry(EntryOrder.OwnEntities)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        List<Entity> own = [.. OwnedBy(turn, player), .. Gathering.PlacesOf(turn, player), .. Rallies.JoinedBy(turn, player)];
        turn.Link.OwnEntities.UnionWith(own.Select(entity => entity.Id));

        var notice = new MsgGS2CLAddPlayerEntityNotice { SyncData = { own.Select(turn.Describe) } };

        // A client looks for a march's goal only as the march comes. So the goals are there then, and go again until the view shows them.
        var goals = own.Select(entity => entity.TargetId).Except(turn.Link.OwnEntities).Select(turn.Find<Entity>).OfType<Entity>().ToList();
        return goals.Count == 0 ? [notice] :
        [
            new MsgGS2CLAddSyncEntitieNotice { SyncData = { goals.Select(turn.Describe) } },
            notice,
            new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { goals.Select(goal => (ulong)goal.Id) } },
        ];
    }

    /// <summary>The city, and the marches, scouts and caravans: a player hears of these wherever they are.</summary>
    public static List<Entity> OwnedBy(Turn turn, Player player) =>
        turn.Query<Entity>("select * from entities where OwnerId = ? order by Id", player.Id).FindAll(IsPersonal);

    /// <summary>After a commit: tells each connection what has come, happened, gone and changed, in that order.</summary>
    public static void Tell(World world, MapNews news)
    {
        var links = world.Playing.ToList();
        if (links.Count == 0)
            return;

        var turn = new Turn(world);
        var described = new Dictionary<Entity, SyncEntityData>();
        var existing = news.Touched.Select(turn.Find<Entity>).OfType<Entity>().ToList();
        foreach (var link in links)
        {
            var view = link.View ?? new MapView();
            var own = new Difference(link.OwnEntities,
                existing.FindAll(entity => (entity.OwnerId == link.PlayerId && IsPersonal(entity))
                    || Gathering.Employs(turn, entity, link.PlayerId) || Rallies.Includes(turn, entity, link.PlayerId)), news);
            var seen = new Difference(view.Known,
                existing.FindAll(entity => link.View?.Shows(entity) == true && !IsOwnMover(link, entity)), news);

            // The builders of a new flag set out as it is placed, and a client looks for their goal only as they come.
            Send(seen.Added, data => new MsgGS2CLAddSyncEntitieNotice { ViewLod = view.Level, SyncData = { data } });
            Send(own.Added, data => new MsgGS2CLAddPlayerEntityNotice { SyncData = { data } });
            foreach (var (notice, _) in news.Notices.Where(each => each.About.Any(id => own.Knows(id) || seen.Knows(id))))
                link.Send(notice);

            // A client reads the path among an entity's components only until it has drawn the entity.
            foreach (var entity in own.Added.Union(own.Changed).Union(seen.Changed).Where(entity => news.Paths.ContainsKey(entity.Id)))
                link.Send(PathNotice(turn, entity, Describe(entity), news.Paths[entity.Id]));

            Send(own.Changed, data => new MsgGS2CLPlayerEntityUpdateNotice { SyncData = { data } });

            // A client gives a neighbour the land of a building that has gone only if that goes first.
            if (seen.Gone.Count > 0)
                link.Send(new MsgGS2CLRemoveSyncEntitieNotice { ViewLod = view.Level, EntityIds = { seen.Gone.Select(id => (ulong)id) } });

            Send(seen.Changed, data => new MsgGS2CLUpdateSyncEntitieNotice { ViewLod = view.Level, SyncData = { data } });
            // What the player only looks at from now on stays until the view leaves it.
            foreach (var gone in own.Gone.GroupBy(view.Known.Contains))
            {
                link.Send(new MsgGS2CLRemovePlayerEntityNotice
                    { EntityIds = { gone.Select(id => (ulong)id) }, IsOnlyUnmonitor = gone.Key });
            }

            void Send(List<Entity> entities, Func<IEnumerable<SyncEntityData>, IMessage> notice)
            {
                if (entities.Count > 0)
                    link.Send(notice(entities.Select(Describe)));
            }
        }

        SyncEntityData Describe(Entity entity) =>
            described.TryGetValue(entity, out var data) ? data : described[entity] = turn.Describe(entity);
    }

    private static bool IsPersonal(Entity entity) => entity.Type is EntityType.KEntityTypeCastle or EntityType.KEntityTypeMarch
        or EntityType.KEntityTypeScout or EntityType.KEntityTypeTransport;

    private static bool IsOwnMover(Link link, Entity entity) =>
        entity.OwnerId == link.PlayerId && IsPersonal(entity) && entity.Type != EntityType.KEntityTypeCastle;

    /// <summary>The client takes the army's radius from a path's notice too, so it is repeated.</summary>
    private static IMessage PathNotice(Turn turn, Entity entity, SyncEntityData data, PathReason reason)
    {
        if (entity.RestOfPath(turn) is not [_, _, ..] rest)
            return new MsgGS2CLEntityStopMoveNotice { EntityId = (ulong)entity.Id, Pos = entity.PlaceAt(turn).ToWire() };

        var army = data.Data.FirstOrDefault(part => part.Type == (uint)EntityPropertyType.KEntityPropertyTypeArmy);
        return new MsgGS2CLEntityMovePathNotice
        {
            EntityId = (ulong)entity.Id,
            Paths = { rest.Select(Entities.ToWire) },
            Speed = (ulong)entity.Speed,
            Radius = army == null ? 0 : (ulong)ArmyData.Parser.ParseFrom(army.Content).Radius,
            Reason = reason,
        };
    }

    /// <summary>Brings the ids that a connection knows up to date, and keeps what that has changed.</summary>
    private sealed class Difference
    {
        private readonly HashSet<long> _known;

        public Difference(HashSet<long> known, List<Entity> shown, MapNews news)
        {
            _known = known;
            Changed = shown.FindAll(entity => known.Contains(entity.Id));
            Added = shown.FindAll(entity => known.Add(entity.Id));
            Gone = [.. news.Touched.Except(shown.Select(entity => entity.Id)).Where(known.Remove)];
        }

        public List<Entity> Added { get; }
        public List<Entity> Changed { get; }
        public List<long> Gone { get; }

        public bool Knows(long id) => _known.Contains(id) || Gone.Contains(id);
    }
}
