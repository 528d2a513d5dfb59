namespace Client;

/// <summary>The town that the player drags over the map, on a disc as wide as the city.</summary>
internal sealed class CityGhost
{
    private const string Disc = "teleportcity_bg", Material = "map_building_ztestoff";

    /// <summary>A town reaches beyond the ground that it needs, and the outline runs around it.</summary>
    private const float OutlineScale = 1.45f;

    /// <summary>Above its disc, which is above woods and fog.</summary>
    private const int HallOrder = 4011;

    private readonly LoadedObjects<string> m_parts = new();
    private readonly string m_hall = Proxy<CityBuildingProxy>().GetModelIdByType(EnumCityBuildingType.TownCenter);
    private Color m_color = Color.White;

    public CityGhost(Vector3 position, float radius)
    {
        Position = position;
        m_parts.Load(Disc, Disc, disc => SetUp(disc, radius * OutlineScale));
        m_parts.Load(m_hall, m_hall, hall =>
        {
            SetUp(hall, 1);
            hall.LocalAngles = new Vector3(0, CityRoots.Turn, 0);
            hall.Get<CityMiniature>()?.StandAlone();
            hall.GetOrAdd<SortingGroup>().SortingOrder = HallOrder;
            var look = hall.Get<CityBuildingLogic>()!;
            look.SetColliderEnabled(false);
            look.ShowUpgradeIcon(false);
            look.SetCanChangeLight(false);
            look.UpdatedMaterial(Material);
            look.SetChildrenColor(ColorHelper.Instance!.GetColor(ColorEnumType.BuildingBlue));
        });
    }

    public Vector3 Position { get; private set; }

    public void MoveTo(Vector3 position)
    {
        Position = position;
        m_parts[m_hall]?.Position = position;
        m_parts[Disc]?.Position = position;
    }

    public void SetAllowed(bool isAllowed) => Paint(isAllowed ? RS.green : RS.red);

    public void Destroy() => m_parts.Clear();

    private void Paint(Color color)
    {
        m_color = color;
        m_parts[Disc]?.Get<ChangeColorHelper>()!.SetColor(color);
    }

    private void SetUp(SceneObject part, float scale)
    {
        part.SetParent(Global<WorldMgrMediator>().GetRoot());
        (part.Position, part.LocalScale) = (Position, new Vector3(scale));
        Paint(m_color);
    }
}
