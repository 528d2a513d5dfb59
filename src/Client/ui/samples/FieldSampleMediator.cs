/*
 * Ties a field to the life of the mediator: it is instantiated at construction and destroyed in
 * OnRemove, while derived samples aim the camera at it through LookAtField.
 */
namespace Client;

/// <summary>A sample that stands on a meadow of its own and leads back to the hub.</summary>
public abstract class FieldSampleMediator<TView>(SceneObject go) : WindowMediator<TView>(go) where TView : GameView
{
    protected SceneObject Field { get; } = Assets.Instantiate("SampleField");

    public override void OnRemove()
    {
        base.OnRemove();
        Field.Destroy();
    }

    public override bool onMenuBackCallback()
    {
        Close();
        SampleWindows.Hub.Show();
        return true;
    }

    protected void LookAtField(float zoom)
    {
        // The reset comes first, or it would undo the position and the zoom set after it.
        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.ViewTerrainPos(Field.Position.X, Field.Position.Z, WorldMainCamera.INVALID_FLOAT_VALUE);
        camera.SetCameraDxf(zoom, WorldMainCamera.INVALID_FLOAT_VALUE);
    }
}
