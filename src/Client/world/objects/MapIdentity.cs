namespace Client;

/// <summary>
/// Says whose model an object of the scene is, to whoever has hit one of its colliders. An entity marks its model by taking it.
/// </summary>
public sealed class MapIdentity : Component
{
    /// <summary>Null once the model has gone back to its pool.</summary>
    public LandObjDataBase? Entity { get; private set; }

    public static LandObjDataBase? Of(RayHit hit) => hit.Object.GetInParents<MapIdentity>()?.Entity;

    /// <summary>Of several objects under the finger, the one that the touch names.</summary>
    public static LandObjDataBase? Of(Touche3DData touch) => CoreUtils.inputManager.RayCashHit3D(touch.x, touch.y, out _)
        .Where(hit => hit.Parent?.Name == touch.parentName).Select(Of).FirstOrDefault();

    /// <summary>A model that is somebody else's by now stays his.</summary>
    public static void Move(LandObjDataBase entity, SceneObject? from, SceneObject? to)
    {
        // A model in its pool counts as missing, but keeps its components for the next user.
        if (from?.Get<MapIdentity>() is { } left && left.Entity == entity)
            left.Entity = null;
        if (to.OrNull() is { } model)
            (model.Get<MapIdentity>() ?? model.Add<MapIdentity>()).Entity = entity;
    }
}
