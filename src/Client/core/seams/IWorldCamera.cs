namespace Client;

/// <summary>
/// The component that steers the world's camera; it sits on the main camera or above it. Places are in client units and times in
/// milliseconds. "Dxf" is the zoom measure that the levels of detail go by: larger is farther out.
/// </summary>
public interface IWorldCamera
{
    static IWorldCamera? Current => Camera.Main?.Object.GetInParents<IWorldCamera>();

    Camera GetCamera();

    /// <summary>The zoom of a named preset; 0 if there is none.</summary>
    float getCameraDxf(string id);

    float getCurrentCameraDxf();

    float getCurrentCameraDist();

    void SetCameraDxf(float dxf, float time, Action? callback = null);

    void ViewTerrainPos(float x, float z, float time, Action? callback = null);

    /// <summary>Forgets everyone who listens to changes of the view.</summary>
    void ClearViewChange();

    /// <summary>Draws the world once into a new texture, which the caller destroys.</summary>
    Texture GetPreviousRT();

    void ReleasePreviousRT();
}
