namespace Client.Tests;

/// <summary>The start scene's camera, as the tests want it.</summary>
public static class WorldCamera
{
    public const float AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE;

    /// <summary>With the game's presets, at rest over a place.</summary>
    public static WorldMainCamera At(float x, float z, float dxf)
    {
        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.ViewTerrainPos(x, z, AtOnce);
        camera.SetCameraDxf(dxf, AtOnce);
        return camera;
    }
}
