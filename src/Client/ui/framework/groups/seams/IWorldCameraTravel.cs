namespace Client;

/// <summary>How links move the world camera, in client units. The component that has it sits on the main camera or above it.</summary>
public interface IWorldCameraTravel
{
    static IWorldCameraTravel? Current => Camera.Main?.Object.GetInParents<IWorldCameraTravel>();

    void ZoomToPreset(string preset, float milliseconds);

    void ViewTerrainPos(float x, float y, float milliseconds);

    /// <summary>Goes to a marked place, at a zoom from which it can be seen.</summary>
    void CoordinateJumpMarkerPos(float x, float y);
}
