using Google.Protobuf;

namespace Server;

/// <summary><c>IEnumerable&lt;SyncData&gt; Name(Turn, Entity)</c>: components of a type of entity, beyond position, row and path.</summary>
internal sealed class ComponentsAttribute(EntityType type) : HookAttribute
{
    public EntityType Type => type;
}

/// <summary><c>void Name(Turn, Entity)</c>: an entity on this errand has reached the end of its path, and stands there.</summary>
internal sealed class ArrivalAttribute(MarchCommandTarget errand) : HookAttribute
{
    public MarchCommandTarget Errand => errand;
}

/// <summary>
/// Puts entities on the map, moves and removes them. Features never write notices about them: <see cref="MapViews"/> does.
/// </summary>
internal static class Entities
{
    private const string ArrivalEvent = "arrival";

    public static vector2d ToWire(this MapPoint point) => new() { X = point.X, Y = point.Y };

    public static SyncData As(this IMessage component, EntityPropertyType type) =>
        new() { Type = (uint)type, Content = component.ToByteString() };

    /// <summary>Adds or changes an entity. One without an id gets the next.</summary>
    public static Entity Store(this Turn turn, Entity entity)
    {
        if (entity.Id == 0)
            entity.Id = Kingdom.Change(turn.Db, kingdom => kingdom.NextEntityId++);

        var points = entity.Points;
        (entity.MinX, entity.MaxX) = (points.Min(point => point.X), points.Max(point => point.X));
        (entity.MinY, entity.MaxY) = (points.Min(point => point.Y), points.Max(point => point.Y));
        turn.Db.InsertOrReplace(entity);
        turn.Touch(entity.Id);
        return entity;
    }

    public static void Remove(this Turn turn, Entity entity)
    {
        turn.Db.Delete(entity);
        turn.Cancel(ArrivalEvent, entity.Id);
        turn.Touch(entity.Id);
    }

    /// <summary>Sends an entity from where it is now through the given points.</summary>
    public static void Send(this Turn turn, Entity entity, IEnumerable<MapPoint> through, long speed, MarchCommandTarget errand,
        long targetId = 0)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(speed);
        entity.Points = [entity.PlaceAt(turn.Now), .. through];
        (entity.StartTime, entity.Speed, entity.Errand, entity.TargetId) = (turn.Now, speed, errand, targetId);
        turn.PathChanged(turn.Store(entity).Id);
        turn.Schedule(ArrivalEvent, entity.Id, turn.Now + Paths.Seconds(entity.Points, speed));
    }

    [Due(ArrivalEvent)]
    public static void Arrive(Turn turn, long entityId)
    {
        var entity = turn.Db.Get<Entity>(entityId);
        entity.Points = [entity.Points[^1]];
        turn.Store(entity);
        Hook<ArrivalAttribute, Action<Turn, Entity>>.Find(mark => mark.Errand == entity.Errand)?.Invoke(turn, entity);
    }

    /// <summary>The entity with all its components, in ascending order.</summary>
    public static SyncEntityData Describe(Turn turn, Entity entity)
    {
        var components = Hook<ComponentsAttribute, Func<Turn, Entity, IEnumerable<SyncData>>>.All
            .Where(hook => hook.Mark.Type == entity.Type).SelectMany(hook => hook.Run(turn, entity))
            .Concat(CommonComponents(turn, entity)).OrderBy(component => component.Type);
        return new SyncEntityData { EntityType = entity.Type, EntityId = (ulong)entity.Id, Data = { components } };
    }

    /// <summary>Where it is now, and the points that it has still to pass.</summary>
    public static MapPoint[] RestOfPath(Turn turn, Entity entity) =>
        [.. Paths.Rest(entity.Points, entity.Speed * (double)(turn.Now - entity.StartTime))];

    private static IEnumerable<SyncData> CommonComponents(Turn turn, Entity entity)
    {
        var rest = RestOfPath(turn, entity);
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
