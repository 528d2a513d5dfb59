/*
 * Tests a circle against the objects of the world and keeps a coloured block for the obstacles
 * near it. Check makes one full pass: it drops the blocks out of range, works out each obstacle's
 * place and reach, and moves, recolours or loads its block. Centre and Radius must be set before
 * Check, which has to be repeated while objects move. An object no longer listed is not visited,
 * so its block goes only through Remove or Clear.
 */
namespace Client;

/// <summary>Marks the ground that each object around a circle takes, in red where the two overlap.</summary>
internal sealed class PlacementBlocks
{
    private const string Round = "teleportobscale_bg", Square = "alliancebuildarea_bg";

    /// <summary>In cells of the grid.</summary>
    private const int Range = 2, HolyRange = 4;

    private const float UsualHalfSide = 45;

    private readonly LoadedObjects<long> m_blocks = new((template, made) => CoreUtils.assetService.InstantiateOnePerFrame(template, made));

    public Vector2 Centre { get; set; }

    public float Radius { get; set; }

    /// <summary>The player's city is what is being placed.</summary>
    public bool IgnoresOwnCity { get; set; }

    /// <summary>
    /// Compares the distance to the nearest point of the box, zero inside it, with the radius. For
    /// half size (3, 3) around (0, 0), the point (6, 7) lies (3, 4) outside, hence 5 away, and a
    /// radius of 5 still counts.
    /// </summary>
    public static bool BoxCircleIntersect(Vector2 boxCentre, Vector2 halfSize, Vector2 point, float radius) =>
        Vector2.Max(Vector2.Abs(point - boxCentre) - halfSize, Vector2.Zero).Length() <= radius;

    /// <returns>Whether anything overlaps. What lies under the fog counts, but gets no block.</returns>
    public bool Check()
    {
        var (cell, collides) = (PosHelper.ClientUnitToClientGrid(Centre), false);
        foreach (var (id, node) in Proxy<LandObjNodeProxy>().GetAllLandObjNode())
        {
            if (TroopHelp.GetLandObjData(id) is not { } data)
                continue;

            var place = BlockPos(data);
            var (x, y) = PosHelper.ClientUnitToClientGrid(place);
            // The larger of the two cell distances counts, so the range is a square: from cell
            // (10, 10) an object in (12, 9) is near enough, and one in (13, 10) only if it is a
            // holy place.
            if (Math.Max(Math.Abs(x - cell.x), Math.Abs(y - cell.y)) > (data is HolyLandObjData ? HolyRange : Range) || !IsObstacle(data))
            {
                m_blocks.Remove(id);
                continue;
            }

            var reach = BlockRadius(data);
            var overlaps = CheckBlockObjOverlap(data, place, reach);
            collides |= overlaps;
            // A block still loading is contained but has no object yet, so both are asked, or it
            // would be loaded again on the next pass.
            if (m_blocks[id] is { } block)
                Show(block, place, overlaps);
            else if (!m_blocks.Contains(id) && !Global<FogSystemMediator>().HasFogAtWorldPos(place.X, place.Y))
                Load(data, place, reach, overlaps);
        }

        return collides;
    }

    public void Remove(long objectId) => m_blocks.Remove(objectId);

    public void Clear() => m_blocks.Clear();

    /// <summary>A holy place takes whole cells of territory.</summary>
    private static Vector2 BlockPos(LandObjDataBase data) => data switch
    {
        HolyLandObjData => TerritoryProxy.CellCentre(data.objectPos),
        MovingLandObjData { gameobject: var model } when model.Exists() => model.Position.XZ(),
        _ => data.objectPos,
    };

    /// <summary>The radius, or half the side of a holy place's square.</summary>
    private static float BlockRadius(LandObjDataBase data)
    {
        // The row may be missing: a holy place then reaches 45 to each side and other objects 1.
        // An army brings its own radius and needs no row.
        var row = TroopHelp.GroundOf(data.objectType, data.Level.Value);
        return data switch
        {
            ArmyLandObjData army => army.armyRadius,
            HolyLandObjData => row == null ? UsualHalfSide : TerritoryProxy.TerritoryPerUnit.X * row.territory_area / 2,
            _ => row == null ? 1 : row.land / PosHelper.Const1000,
        };
    }

    private static void Show(SceneObject block, Vector2 place, bool overlaps)
    {
        // Only place and colour are renewed here; the size is set once, in Load.
        block.Position = PosHelper.UnitV2ToClientUnitV3(place);
        block.Get<ChangeColorHelper>()!.SetColor(overlaps ? RS.red : Color.White);
    }

    /// <summary>
    /// Touching counts: with Radius 5 and reach 3, circles whose centres are 8 apart overlap.
    /// </summary>
    private bool CheckBlockObjOverlap(LandObjDataBase data, Vector2 place, float reach) => data is HolyLandObjData
        ? BoxCircleIntersect(place, new Vector2(reach), Centre, Radius)
        : Vector2.Distance(place, Centre) <= Radius + reach;

    /// <summary>Whatever walks counts while it is outside.</summary>
    private bool IsObstacle(LandObjDataBase data) => data is CastleLandObjData { isPlayerHave: true }
        ? !IgnoresOwnCity
        : !TroopHelp.IsTroopType(data.objectType) || data.gameobject.Exists();

    /// <summary>
    /// The callback uses the place and colour from the time of the request; the next Check brings
    /// them up to date if the object has moved meanwhile.
    /// </summary>
    private void Load(LandObjDataBase data, Vector2 place, float reach, bool overlaps) =>
        m_blocks.Load(data.objectId, data is HolyLandObjData ? Square : Round, block =>
        {
            block.SetParent(Global<WorldMgrMediator>().GetRoot());
            (block.Name, block.LocalScale) =
                (data is ArmyLandObjData ? $"blockArmy_{data.objectId}" : $"block_{data.objectId}", new Vector3(reach));
            Show(block, place, overlaps);
        });
}
