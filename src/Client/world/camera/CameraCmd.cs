namespace Client;

/// <summary>Moves the world camera and then zooms it, for a sender that holds no camera.</summary>
public sealed class CameraCmd : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (notification.Body is not Param order || WorldMainCamera.Instance is not { } camera)
            return;

        if (order.autoLock)
            camera.Hold(order);
        if (order.terrainPos == Vector2.Zero)
            Zoom();
        else
            camera.ViewTerrainPos(order.terrainPos.X, order.terrainPos.Y, order.moveTime, order.moveCallback + Zoom);

        void Zoom()
        {
            if (order.cameraId.Length > 0)
                order.dfx = camera.getCameraDxf(order.cameraId);
            camera.SetCameraDxf(order.dfx, order.zoomTime, (Action)(() => camera.Release(order)) + order.zoomCallback);
        }
    }

    /// <summary>Times are in milliseconds.</summary>
    public sealed class Param
    {
        public float moveTime;

        /// <summary>(0, 0) only zooms.</summary>
        public Vector2 terrainPos;

        public Action? moveCallback;
        public float zoomTime;
        public float dfx;
        public Action? zoomCallback;

        /// <summary>A preset that stands for <see cref="dfx"/>.</summary>
        public string cameraId = "";

        /// <summary>Whether the player's hand is kept off until the zoom has ended.</summary>
        public bool autoLock = true;
    }
}

/// <summary>A range of zooms and the distances that go with its ends.</summary>
public readonly record struct CameraParam(float min_dxf, float max_dxf, float max_distance, float min_distance);
