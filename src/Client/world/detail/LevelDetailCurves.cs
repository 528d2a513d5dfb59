namespace Client;

/// <summary>Sets the depth of the fog's shader by the zoom.</summary>
public sealed class LevelDetailFog : LevelDetailBase
{
    public Curve m_curve = Curve.Constant(0);

    public override void UpdateLod() => ShaderGlobals.Values.SetFloat("_DepthTweak", m_curve.Evaluate(LodDistance));
}

/// <summary>Scales the elements of one HUD layer by the zoom, except at its level 1.</summary>
public sealed class LevelDetailHUDScale : LevelDetailBase
{
    public Curve m_scaleCurve = Curve.Constant(1);
    public HUDLayer m_layer;

    public override void UpdateLod()
    {
        if (GetCurrentLodLevel() != 1)
            HUDManager.Instance?.SetHudScale(m_layer, new Vector3(new Vector2(m_scaleCurve.Evaluate(LodDistance)), 1));
    }
}

/// <summary>Lets a village grow with the zoom, up to a limit.</summary>
public sealed class LevelDetailVilliage : LevelDetailBase
{
    public Curve m_scale_curve = Curve.Constant(1);
    public float m_max_scale = 7;

    public override void UpdateLod() => Object.LocalScale = new Vector3(Math.Min(m_scale_curve.Evaluate(LodDistance), m_max_scale));
}

/// <summary>Swaps a mine's near model for its far one.</summary>
public sealed class Rss : LevelDetailBase
{
    private SceneObject? m_farModel;

    public Rss() => m_lod_array = [200, 250, 2000];

    public void SetLodGo(SceneObject farModel) => (m_farModel = farModel).SetActive(false);

    public override void UpdateLod()
    {
        if (m_farModel.IsMissing() || GetCurrentLodLevel() is not (< 2 and var level))
            return;

        m_farModel.SetActive(level == 1);
        Object.SetActive(level == 0);
    }
}
