namespace Client;

// The room that things take on the map: their rings, and the tests that a drag makes with them.
public static partial class TroopHelp
{
    private const int GroundRow = 300, SmallestCityRow = 10101, ResourceRow = 10300;

    /// <summary>Where it is drawn; without a scene object, where the server has it.</summary>
    public static Vector3 GetShownPos(LandObjDataBase data) =>
        data.gameobject.OrNull()?.Position ?? PosHelper.UnitV2ToClientUnitV3(data.objectPos);

    /// <summary>The radius of the ground that it blocks.</summary>
    public static float GetRssCollideRadius(long id) => GetLandObjData(id) switch
    {
        null => 0,
        MovingLandObjData troop when IsTroopType(troop.objectType) => troop.armyRadius,
        var data => PosHelper.ServerUnitToClientUnit((float)(GroundOf(data.objectType, data.Level.Value)?.land ?? 0)),
    };

    /// <summary>The radius of a formation of these soldiers.</summary>
    public static float GetArmyRadius(IReadOnlyDictionary<int, int> soldiers, bool isRally = false) =>
        MarchRules.Radius(Data, soldiers, isRally);

    /// <summary>The scale of a ring, which is also its radius in client units.</summary>
    public static Vector3 GetSelectEffectScale(SelectEffectObjectType type, float radius)
    {
        float? cover = type switch
        {
            SelectEffectObjectType.Terrian => Data.Find<LandInfoDefine>(GroundRow)?.cover,
            SelectEffectObjectType.City => Data.Find<LandInfoDefine>(SmallestCityRow)?.cover,
            SelectEffectObjectType.Resource => Data.Find<LandInfoDefine>(ResourceRow)?.cover,
            _ => radius * 1000,
        };
        return new Vector3(cover / Data.Config.mapTargetEffectScale ?? 1);
    }

    /// <summary>Whether the rings of two objects touch.</summary>
    public static bool CheckIsTangency(long id, long targetId) => ObjectOf(id) is { } one && ObjectOf(targetId) is { } other
        && Vector3.Distance(one.Position, other.Position) <= RingRadius(id) + RingRadius(targetId);

    /// <summary>Whether the ground under a point of the screen lies inside an object's ring.</summary>
    public static bool CheckInRadius(long id, Vector2 screenPoint) =>
        ObjectOf(id) is { } shown && Vector3.Distance(MapPicking.GroundAt(screenPoint), shown.Position) < RingRadius(id);

    /// <summary>Shortens a line of two points so that it runs from rim to rim.</summary>
    /// <param name="id">Where it starts; while a march is being chosen for a target, 0 is the player's city.</param>
    /// <param name="path">Is changed.</param>
    /// <param name="targetId">0 for open ground. While a march is being chosen, its target counts instead.</param>
    public static void ConvertMovePathToLinePath(long id, Vector2[] path, long targetId = 0)
    {
        var marches = Proxy<TroopProxy>();
        if (path.Length < 2 || (GetRssRadius(id) == 0 && !marches.IsArmyPopUITargetMarch))
            return;

        if (marches.IsArmyPopUITargetMarch)
            targetId = marches.PopUITargetMarchEntityId;

        var start = id == 0 ? GetSelectEffectScale(SelectEffectObjectType.City, 0).X : RingRadius(id);
        path[0] = Towards(path[0], path[1], start);
        path[1] = Towards(path[1], path[0], GetRssRadius(targetId));

        // Rings that overlap leave no line between them, not one that runs backwards.
        static Vector2 Towards(Vector2 from, Vector2 to, float step) =>
            Vector2.Distance(from, to) is var length && length > step ? Vector2.Lerp(from, to, step / length) : to;
    }

    /// <summary>Whether the formation of a march is in view.</summary>
    public static bool GetIsInScreen(long id) => GetArmyLandObjData(id) != null && GetTroopIsInScreen(id);

    /// <summary>The same for any formation.</summary>
    public static bool GetTroopIsInScreen(long id) => WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(id) is { } formation
        && Common.IsInViewPort(WorldMainCamera.Instance?.GetCamera(), formation.Object.Position with { Y = 0 });

    private static SceneObject? ObjectOf(long id) => GetLandObjData(id)?.gameobject.OrNull();

    private static float RingRadius(long id) => GetSelectEffectScale(SelectEffectObjectType.SelfTroop, GetRssRadius(id)).X;
}
