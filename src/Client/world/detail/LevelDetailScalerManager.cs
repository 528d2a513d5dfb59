/*
 * Turns the present zoom into sizes by evaluating one curve for each. Tree scale and fog shade go
 * straight to global shader values, while the two unit scales are kept as properties for other
 * code to read. The count of formations and its threshold are independent of the zoom: callers
 * push both in. OnCreate publishes the component through the static instance.
 */
namespace Client;

/// <summary>
/// The sizes of trees and figures at the present zoom, and whether so many formations are in view that effects are spared.
/// </summary>
public sealed class LevelDetailScalerManager : LevelDetailBase
{
    public Curve m_tree_scale_curve = Curve.Constant(1), m_fog_shade_curve = Curve.Constant(1);
    public Curve m_unit_scale_curve = Curve.Constant(1), m_unitModel_scale_curve = Curve.Constant(1);

    private static LevelDetailScalerManager? s_instance;

    private int m_formations, m_manyFormations = 20;

    public static LevelDetailScalerManager? instance => s_instance.OrNull();

    public float unitScale { get; private set; } = 1;

    public float unitModelScale { get; private set; } = 1;

    /// <summary>
    /// The threshold itself does not count as many: with 20, it takes 21 formations.
    /// </summary>
    public bool isGreatManySqureInScreen() => m_formations > m_manyFormations;

    public void SynSquresNumInScreen(int count) => m_formations = count;

    public void SynSquresNumThresholdInScreen(int threshold) => m_manyFormations = threshold;

    public int GetSquresNumThresholdInScreen() => m_manyFormations;

    public override void UpdateLod()
    {
        ShaderGlobals.Values.SetFloat("_TreeScale", m_tree_scale_curve.Evaluate(LodDistance));
        ShaderGlobals.Values.SetFloat("_FogShade", m_fog_shade_curve.Evaluate(LodDistance));
        (unitScale, unitModelScale) = (m_unit_scale_curve.Evaluate(LodDistance), m_unitModel_scale_curve.Evaluate(LodDistance));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        s_instance = this;
    }
}
