namespace Client;

/// <summary>A place in a monster's template, on an anchor, and the figure that belongs there.</summary>
public sealed class UnitDummyConfig : Component
{
    private const int Arms = 4;

    public string unitPrefab = "";

    /// <summary>1 to 4 for the arms, and so on in fours; 0 is not counted. In the heroes' row, the hero.</summary>
    public int unitType;

    /// <summary>The further figures that stand for it from near by.</summary>
    private readonly List<TroopNodeDummy> m_doubles = [];

    public TroopNodeDummy unitDummy => Get<TroopNodeDummy>()!;

    public int Category => ((unitType - 1) % Arms) + 1;

    /// <summary>Its soldiers have fallen, or never were. No change of zoom brings them back.</summary>
    [NotCopied]
    public bool IsLost { get; set; }

    public IEnumerable<TroopNodeDummy> Anchors => m_doubles.Prepend(unitDummy);

    /// <summary>Its figure and its doubles fall. Their anchors stay until the row is built anew.</summary>
    public void Die()
    {
        IsLost = true;
        foreach (var anchor in Anchors)
        {
            anchor.UnitNode?.PlayDeadParticle();
            anchor.DestroyUnit();
        }
    }

    public void DestroyDoubles()
    {
        m_doubles.ForEach(static anchor => anchor.DestroyWithUnit());
        m_doubles.Clear();
    }

    /// <summary>A figure that is there already stays.</summary>
    internal void Load(IAssetInstance load, Action loaded)
    {
        if (unitDummy.UnitNode != null)
        {
            loaded();
            return;
        }

        FigureLoader.Unit(IsLost ? "" : unitPrefab, load, node =>
        {
            if (IsLost)
            {
                CoreUtils.assetService.Destroy(node.Object);
                return;
            }

            unitDummy.Bind(node);
            loaded();
        });
    }

    /// <inheritdoc cref="Load"/>
    internal void LoadDouble(int which, IAssetInstance load, Vector3 place, Action<TroopNodeDummy> loaded)
    {
        if (m_doubles.ElementAtOrDefault(which) is { UnitNode: not null } known)
        {
            loaded(known);
            return;
        }

        var template = unitDummy.UnitNode?.cloneToPrefab is { Length: > 0 } other ? other : unitPrefab;
        FigureLoader.OnAnchor(IsLost ? "" : template, load, Object.Parent!, place, anchor =>
        {
            anchor.Object.Name = $"{Object.Name}_dynamic";
            m_doubles.Add(anchor);
            if (IsLost)
                anchor.DestroyUnit();
            else
                loaded(anchor);
        });
    }

    protected override void OnCreate() => unitDummy.UpdateInitPos();
}
