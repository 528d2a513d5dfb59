using Google.Protobuf;

namespace Server;

/// <summary>
/// <c>IEnumerable&lt;SyncData&gt; Name(Turn, Entity)</c>: components of a type of entity, beyond position, row and path. Without a type
/// it is asked for every entity. Of two components of one kind, that of the higher order holds.
/// </summary>
internal sealed class ComponentsAttribute(EntityType type = EntityType.KEntityTypeNone, int order = 0) : HookAttribute(order)
{
    public bool Covers(Entity entity) => type == entity.Type || type == EntityType.KEntityTypeNone;
}

/// <summary><c>void Name(Turn, Entity)</c>: an entity of this type has reached the end of its path, and stands there.</summary>
internal sealed class ArrivalAttribute(EntityType type) : HookAttribute
{
    public EntityType Type => type;
}

/// <summary>
/// Puts entities on the map, moves and removes them. Features never write notices about them: <see cref="MapViews"/> does.
/// </summary>
internal static class Entities
{
    public const string ArrivalEvent = "arrival";

    public static vector2d ToWire(this MapPoint point) => new() { X = point.X, Y = point.Y };

    public static SyncData As(this IMessage component, EntityPropertyType type) =>
        new() { Type = (uint)type, Content = component.ToByteString() };

    /// <summary>What an entity needs to be saved: an id, the ground that its way covers, and viewers who are told.</summary>
    public static void Complete(Turn turn, Entity entity)
    {
        if (entity.Id == 0)
            entity.Id = Kingdom.Change(turn, kingdom => kingdom.NextEntityId++);

        var points = entity.Points;
        (entity.MinX, entity.MaxX) = (points.Min(point => point.X), points.Max(point => point.X));
        (entity.MinY, entity.MaxY) = (points.Min(point => point.Y), points.Max(point => point.Y));
        turn.Touch(entity.Id);
    }

    public static void Remove(this Turn turn, Entity entity)
    {
        Approaches.End(turn, entity);
        Approaches.Withdraw(turn, entity);
        Rallies.OnTargetGone(turn, entity);
        turn.Drop(entity);
        turn.Cancel(ArrivalEvent, entity.Id);
        turn.Touch(entity.Id);
    }

    /// <summary>Sends an entity from where it is now through the given points.</summary>
    public static void Send(this Turn turn, Entity entity, IEnumerable<MapPoint> through, long speed,
        MarchCommandTarget errand = MarchCommandTarget.KMarchCommandTargetNone, long targetId = 0, PathReason reason = PathReason.None)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speed);
        if (entity.TargetId != targetId)
            Approaches.End(turn, entity);

        entity.Points = [entity.PlaceAt(turn), .. through];
        (entity.SetOutAt, entity.Speed, entity.Errand, entity.TargetId) = (turn.NowMilliseconds, speed, errand, targetId);
        turn.News.PathChanged(turn.Save(entity).Id, reason);
        turn.Schedule(ArrivalEvent, entity.Id, entity.ArrivalTime);
        Approaches.Begin(turn, entity);
    }

    /// <summary>Stops an entity where it is now, or puts it in another place. It keeps its errand.</summary>
    public static void Halt(this Turn turn, Entity entity, MapPoint? place = null)
    {
        Approaches.End(turn, entity);
        if (entity.Path != null)
            turn.News.PathChanged(entity.Id);

        entity.Points = [place ?? entity.PlaceAt(turn)];
        turn.Cancel(ArrivalEvent, turn.Save(entity).Id);
    }

    [Due(ArrivalEvent)]
    public static void Arrive(Turn turn, long entityId)
    {
        var entity = turn.Find<Entity>(entityId)!;
        turn.Halt(entity, entity.Points[^1]);
        Hook<ArrivalAttribute, Action<Turn, Entity>>.Find(mark => mark.Type == entity.Type)?.Invoke(turn, entity);
    }

    /// <summary>The entity with all its components, in ascending order.</summary>
    public static SyncEntityData Describe(this Turn turn, Entity entity)
    {
        var components = Hook<ComponentsAttribute, Func<Turn, Entity, IEnumerable<SyncData>>>.All
            .Where(hook => hook.Mark.Covers(entity)).SelectMany(hook => hook.Run(turn, entity))
            .Reverse().Concat(CommonComponents(turn, entity)).DistinctBy(component => component.Type).OrderBy(component => component.Type);
        return new SyncEntityData { EntityType = entity.Type, EntityId = (ulong)entity.Id, Data = { components } };
    }

    private static IEnumerable<SyncData> CommonComponents(Turn turn, Entity entity)
    {
        var rest = entity.RestOfPath(turn);
        yield return new MapData { Position = rest[0].ToWire() }.As(EntityPropertyType.KEntityPropertyTypeMap);
        yield return new EntityTypeData { ConfigId = (uint)entity.ConfigId, Level = (uint)entity.Level }
            .As(EntityPropertyType.KEntityPropertyTypeEntityType);
        if (entity.Path == null)
            yield break;

        var path = new PathData { CurKingdomPath = { rest.Select(ToWire) } };
        yield return new MoveData { MoveStatus = 1, Position = rest[0].ToWire(),
            PathFind = path }.As(EntityPropertyType.KEntityPropertyTypeMove);
        yield return new MoveSpeedData { MoveSpeed = entity.Speed }.As(EntityPropertyType.KEntityPropertyTypeMoveSpeed);
    }
}
