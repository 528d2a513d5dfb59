namespace Client;

/// <summary>On the root of every city: where its soldiers drill, and the pace of a change of age.</summary>
public sealed class CastleContainer : Component
{
    /// <summary>The buildings that change in each wave.</summary>
    public Curve m_age_change_curve = Curve.Constant(0);

    /// <summary>The milliseconds between two waves.</summary>
    public int AgeChangeInterval = 500;

    /// <summary>A post is in cells from the building's cell; its direction leads from there to what the soldier faces.</summary>
    public List<Vector2> SoldierPosBarracks = [], SoldierDirBarracks = [];
    public List<Vector2> SoldierPosStable = [], SoldierDirStable = [];
    public List<Vector2> SoldierPosArcheryRange = [], SoldierDirArcheryRange = [];
    public List<Vector2> SoldierPosSiegeWorkshop = [], SoldierDirSiegeWorkshop = [];

    public static float GetChangeBuildingNumS(CastleContainer? container, float wave) =>
        container.OrNull()?.GetChangeBuildingNum(wave) ?? 0;

    public float GetChangeBuildingNum(float wave) => m_age_change_curve.Evaluate(wave);
}
