/*
 * Limits the world's camera to a rectangle around the stage and puts back its former limits and
 * view at the end. Save must run before LookAtStage, which sets the stage's limits. HoldForDrag
 * and Release then bracket each drag, the first drawing the limits in and the second widening them
 * again.
 */
namespace Client;

/// <summary>Binds the world's camera to the field of a stage, and gives it back as it was.</summary>
internal sealed class FieldCamera
{
    private const float FarthestDxf = 2700, RangeUnits = 100, AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE;

    /// <summary>
    /// Null while nothing is saved, which makes a second Restore harmless.
    /// </summary>
    private WorldCameraParam? m_world;

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    public void Save() => m_world = new(
        Camera.worldMinX, Camera.worldMaxX, Camera.worldMinY, Camera.worldMaxY, Camera.customMinDxf, Camera.customMaxDxf,
        Camera.getCurrentCameraDxf(), Camera.GetViewCenter());

    /// <summary>Also while a finger still holds a troop.</summary>
    public void Restore()
    {
        if (m_world == null)
            return;

        // Release must come first, because it may set the stage's limits once more and would
        // overwrite the world's if it ran after Apply.
        Release();
        Apply(m_world);
        m_world = null;
    }

    public void LookAtStage()
    {
        // The limits are set before the view moves to the centre of the stage.
        Narrow(0);
        (Camera.customMinDxf, Camera.customMaxDxf) = (Camera.getCameraDxf("showbuild") + 1, FarthestDxf);
        var centre = CentreOf(Expedition.ExpeditionBattleCfg!);
        Camera.SetCameraDxf(Camera.getCameraDxf("init"), AtOnce);
        Camera.ViewTerrainPos(centre.X, centre.Y, AtOnce);
    }

    /// <summary>While a troop is dragged the view stays farther from the field's edge, and moves with the drag alone.</summary>
    public void HoldForDrag()
    {
        // A rangeDistance of 500 draws each edge in by 5 units.
        Narrow(Expedition.ExpeditionBattleCfg!.rangeDistance / RangeUnits);
        Camera.Hold(this, CameraGesture.Drag);
        Camera.enableReboundXY = false;
    }

    public void Release()
    {
        Narrow(0);
        Camera.Release(this);
        Camera.enableReboundXY = true;
    }

    private static Vector2 CentreOf(ExpeditionBattleDefine battle) =>
        Expedition.ExpeditionPosToWorldPos(battle.initialCamera[0], battle.initialCamera[1]);

    private static void Narrow(float inset)
    {
        // Without a battle there is no rectangle to compute, and the current limits stay. Release
        // relies on this once the stage's data is gone.
        if (Expedition.ExpeditionBattleCfg is not { } battle)
            return;

        // The deviations are half-widths: centre 100, deviation 50 and inset 5 give limits of 55
        // and 145.
        var (centre, x, y) = (CentreOf(battle), battle.deviationX - inset, battle.deviationY - inset);
        (Camera.worldMinX, Camera.worldMaxX, Camera.worldMinY, Camera.worldMaxY) = (centre.X - x, centre.X + x, centre.Y - y, centre.Y + y);
    }

    /// <summary>
    /// The limits go back before the zoom and the view, so that the old view is set under the
    /// world's bounds and not the stage's.
    /// </summary>
    private static void Apply(WorldCameraParam view)
    {
        (Camera.worldMinX, Camera.worldMaxX, Camera.worldMinY, Camera.worldMaxY) =
            (view.WorldMinX, view.WorldMaxX, view.WorldMinY, view.WorldMaxY);
        (Camera.customMinDxf, Camera.customMaxDxf) = (view.MinDxf, view.MaxDxf);
        Camera.SetCameraDxf(view.CurDxf, AtOnce);
        Camera.ViewTerrainPos(view.ViewCenter.X, view.ViewCenter.Y, AtOnce);
    }

    private sealed record WorldCameraParam(
        double WorldMinX, double WorldMaxX, double WorldMinY, double WorldMaxY, float MinDxf, float MaxDxf, float CurDxf, Vector2 ViewCenter);
}
