/*
 * Turns the zoom into the map's level and passes each change on. When a threshold is crossed it
 * refreshes the width of the map pieces, switches the blur plane and then calls the listeners, who
 * can therefore rely on both being up to date.
 */
namespace Client;

/// <summary>The camera's own level, from 0 in the city to 5 over the whole kingdom, by which the map chooses what to show.</summary>
public sealed class LevelDetailCamera : LevelDetailBase
{
    public Curve m_map_piece_width_curve = Curve.Constant(0), m_map_piece_plane_width_curve = Curve.Constant(0);
    public SceneObject? m_blur_plane;

    private static LevelDetailCamera? s_instance;

    private Action<int, int>? m_lodChange;

    public static LevelDetailCamera? instance => s_instance.OrNull();

    public int GetLodLevelByDxf(float dxf) => LevelOf(dxf);

    /// <summary>The listener gets the previous and the new level.</summary>
    public void AddLodChange(Action<int, int> listener) => m_lodChange += listener;

    public void RemoveLodChange(Action<int, int> listener) => m_lodChange -= listener;

    public float GetMapPieceWidth() => m_map_piece_width_curve.Evaluate(LodDistance);

    public void UpdateMapPieceWidth() =>
        TerrainManager.Instance?.UpdatePieceWidth(MathF.Round(GetMapPieceWidth()),
            MathF.Round(m_map_piece_plane_width_curve.Evaluate(LodDistance)));

    public override void UpdateLod()
    {
        // Also passes at the first call and beyond the last threshold, where listeners can get the
        // same level twice. The current level is cached, so OnUpdateLod has to clear it before
        // this runs.
        if (!IsLodChanged())
            return;

        UpdateMapPieceWidth();
        var (previous, level) = (GetPreviousLodLevel(), GetCurrentLodLevel());
        // Going from 1 or 3 to 2 leaves the plane as it is, 1 to 0 hides it, and any other pair
        // shows it.
        if ((previous, level) is not (1 or 3, 2))
            m_blur_plane.OrNull()?.SetActive((previous, level) != (1, 0));
        Log.Info($"LodChange:dfx:{LodDistance} cur_lod:{level}");
        m_lodChange?.Invoke(previous, level);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        s_instance = this;
    }
}
