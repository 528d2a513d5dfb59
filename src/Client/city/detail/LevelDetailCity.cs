namespace Client;

/// <summary>Lets a city's buildings grow as the camera rises, up to a limit that grows with the city.</summary>
public class LevelDetailCity : LevelDetailBase
{
    /// <summary>Over the zoom.</summary>
    public Curve m_scale_curve = Curve.Constant(1);

    /// <summary>The limit of a city of the last age.</summary>
    public float m_max_scale = 7;

    private const float BorderShare = 0.2f, DefaultBorder = 600;

    private float m_limitShare = 1;

    public LevelDetailCity() => m_registerCameraMoveHandle = true;

    protected override float LevelDistance => ModelDistance;

    protected TerrainColliderManager? m_tile_collide => field ??= Get<TerrainColliderManager>();

    public static void ForceUpdateScaleS(LevelDetailCity? city) => city.OrNull()?.Refresh(isForced: true);

    public static void SetMaxScaleS(LevelDetailCity? city, float factor) => city.OrNull()?.SetMaxScale(factor);

    public static float GetCurrentCityScaleS(LevelDetailCity? city) => city.OrNull()?.GetCurrentCityScale() ?? 0;

    public void SetMaxScale(float factor) => m_limitShare = factor;

    /// <summary>Without the limit.</summary>
    public float GetCurrentCityScale() => m_scale_curve.Evaluate(LodDistance);

    public float GetCurBorder() => (m_lod_array is [_, var second, ..] ? BorderShare * second : DefaultBorder) / LodDistance;

    public void RefreshLod() => Refresh(isForced: false);

    public override void UpdateLod() => RefreshLod();

    public override void UpdateLodOnMove() => RefreshLod();

    private void Refresh(bool isForced) =>
        m_tile_collide?.SetScale(Math.Min(GetCurrentCityScale(), m_max_scale * m_limitShare), GetCurrentLodLevel(), isForced);
}
