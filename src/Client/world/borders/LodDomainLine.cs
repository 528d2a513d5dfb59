namespace Client;

/// <summary>A border as a strip on the ground, whose width and dashes follow the zoom in whole steps.</summary>
public sealed class LodDomainLine : LevelDetailBase
{
    /// <summary>From the zoom to the width, of which the whole part counts.</summary>
    public Curve m_scale_curve = Curve.Constant(1);

    public float m_tile_factor = 1;
    public Material m_activeMaterial = Material.Default, m_inActiveMaterial = Material.Default, m_disbleMaterial = Material.Default;

    /// <summary>Corners are rounded from this far on, then twice more.</summary>
    private const float m_smoothDistance = 2;

    private const int SmoothPasses = 2;

    /// <summary>Longer dashes than this could not be told from a solid line.</summary>
    private const float LongestDash = 2;

    private const string NearLayer = "BeforeCity", FarLayer = "CityBuildSprite";
    private const int NearOrder = 12, FarOrder = 100;
    private const float SmoothBelowWidth = 2, InactiveHiddenBeyond = 3000;

    [NotCopied]
    private readonly Mesh m_mesh = new();

    private Vector2[]? m_posArray, m_smoothPosArray;
    private LineStyle m_style;
    private (float Scale, bool IsHidden) m_drawn = (-1, false);
    private bool m_canUpdate = true;

    /// <summary>Once.</summary>
    public void Init(Vector2[] points, LineStyle style)
    {
        (m_posArray, m_style) = (points, style);
        Get<MeshRenderer>()!.Mesh = m_mesh;
        UpdateWidth();
    }

    public void SetCanUpdate(bool canUpdate) => m_canUpdate = canUpdate;

    public override void UpdateLod() => UpdateWidth();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        m_mesh.Destroy();
    }

    private void UpdateWidth()
    {
        var scale = MathF.Floor(m_scale_curve.Evaluate(LodDistance));
        var isHidden = m_style.type == TerritoryType.Inactive && LodDistance > InactiveHiddenBeyond;
        if (m_posArray == null || !m_canUpdate || (scale, isHidden) == m_drawn)
            return;

        m_drawn = (scale, isHidden);
        var (width, dash) = (m_style.width * scale, scale * m_style.uvStep * m_tile_factor);
        if (dash > LongestDash)
            dash = 0;

        var isSmooth = m_style.uvStep > 0 ? dash > 0 : width < SmoothBelowWidth;
        var points = isSmooth ? m_smoothPosArray ??= Common.SmoothLine(m_posArray, m_smoothDistance, SmoothPasses) : m_posArray;
        SetTerritoryLineLevel(scale > 1);
        Get<MeshRenderer>()!.SharedMaterial =
            dash <= 0 ? m_activeMaterial : m_style.color == Color.White ? m_disbleMaterial : m_inActiveMaterial;
        if (isHidden)
            (width, dash) = (0, 0);
        LinePolygon.CreateMesh(m_mesh, points, width, m_style.color, dash);
    }

    /// <summary>From afar, where woods are all that is left of the models, a border runs over them.</summary>
    private void SetTerritoryLineLevel(bool isFar)
    {
        var renderer = Get<MeshRenderer>()!;
        (renderer.SortingLayer, renderer.SortingOrder) = isFar ? (FarLayer, FarOrder) : (NearLayer, NearOrder);
    }
}
