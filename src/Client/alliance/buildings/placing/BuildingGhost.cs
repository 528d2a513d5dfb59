namespace Client;

/// <summary>The building that is being placed, on a disc as wide as itself and, if it will hold land, in a square as wide as that.</summary>
internal sealed class BuildingGhost
{
    private const string Disc = "teleportcity_bg", Square = "alliancebuildarea_bg";

    /// <summary>Above its disc, which is above woods and fog.</summary>
    private const int ModelOrder = 4011;

    private readonly LoadedObjects<string> m_parts = new();
    private readonly string m_model;
    private bool m_isAllowed;

    /// <param name="type">Which building.</param>
    /// <param name="position">Where it stands first.</param>
    /// <param name="radius">Of its footprint.</param>
    /// <param name="side">Of its land, in cells.</param>
    /// <param name="ready">The model has arrived.</param>
    public BuildingGhost(AllianceBuildingTypeDefine type, Vector3 position, float radius, int side, Action ready)
    {
        (m_model, Position) = (type.modelId, position);
        m_parts.Load(Disc, Disc, disc => SetUp(disc, new Vector3(radius)));
        if (side > 0)
            m_parts.Load(Square, Square, square => SetUp(square, TerritoryArea.ScaleOf(side)));
        m_parts.Load(m_model, m_model, model =>
        {
            if (model.IsMissingAsset)
                return;

            // Drawn above the marches, it must not come back from the pool as a building of the map.
            model.Get<ObjectPoolItem>()?.poolName = null;
            SetUp(model, Vector3.One);
            AllianceSigns.setFlag(model, Proxy<AllianceProxy>().GuildFlagSigns);
            model.GetOrAdd<SortingGroup>().SortingOrder = ModelOrder;
            model.Get<LevelDetailDeposit>()?.UpdateLod();
            ready();
        });
    }

    public Vector3 Position { get; private set; }

    public void MoveTo(Vector3 position)
    {
        Position = position;
        m_parts[m_model]?.Position = position;
        m_parts[Disc]?.Position = position;
        m_parts[Square]?.Position = PosHelper.UnitV2ToClientUnitV3(TerritoryProxy.CellCentre(position.XZ()));
    }

    public void SetAllowed(bool isAllowed)
    {
        m_isAllowed = isAllowed;
        foreach (var part in (ReadOnlySpan<string>)[Disc, Square])
            m_parts[part]?.Get<ChangeColorHelper>()!.SetColor(isAllowed ? RS.green : RS.red);
    }

    /// <summary>Leaves the model on the map, to the caller.</summary>
    public SceneObject? TakeModel() => m_parts.Take(m_model);

    public void Destroy() => m_parts.Clear();

    private void SetUp(SceneObject part, Vector3 scale)
    {
        part.SetParent(Global<WorldMgrMediator>().GetRoot());
        part.LocalScale = scale;
        MoveTo(Position);
        SetAllowed(m_isAllowed);
    }
}
