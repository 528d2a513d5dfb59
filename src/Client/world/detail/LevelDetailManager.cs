namespace Client;

/// <summary>Holds the camera's zoom for everything that changes with it, and calls the handlers of zooms and moves.</summary>
public sealed class LevelDetailManager : MonoSingleton<LevelDetailManager>
{
    /// <summary>Client units around the view in which an object still counts as seen.</summary>
    private const float ViewMargin = 5;

    /// <summary>Beyond it icons stand for models. They need a moment to fade in.</summary>
    private const float LastModelDistance = 3000, IconSeconds = 0.25f;

    private readonly LodHandlers m_lodChangeHandlers = new(), m_cameraMoveHandlers = new();
    private float m_lodDistance, m_previousLodDistance;
    private Timer? m_iconsFadeIn;

    public float GetLodDistance() => m_lodDistance;

    /// <summary>The zoom for models, which stay until their icons are there.</summary>
    public float GetModelDistance() => m_iconsFadeIn is { IsDone: false } ? LastModelDistance : m_lodDistance;

    /// <summary>The zoom at the end of the last frame.</summary>
    public float GetPreviousLodDistance() => m_previousLodDistance;

    /// <summary>A handler that is tied to an object is passed over while that is out of view, and runs once when it returns.</summary>
    public void AddLodChangeHandler(Action handler, SceneObject? tiedTo = null) => m_lodChangeHandlers.Add(handler, tiedTo);

    public void RemoveLodChangeHandler(Action handler) => m_lodChangeHandlers.Remove(handler);

    public void AddCameraMoveHandlers(Action handler, SceneObject? tiedTo = null) => m_cameraMoveHandlers.Add(handler, tiedTo);

    public void RemoveCameraMoveHandles(Action handler) => m_cameraMoveHandlers.Remove(handler);

    public void UpdateLodDistance(Camera camera, float distance)
    {
        var hadModels = m_lodDistance is > 0 and <= LastModelDistance;
        m_lodDistance = camera.FieldOfView * distance;
        if (m_lodDistance <= LastModelDistance)
            m_iconsFadeIn?.Cancel();
        else if (hadModels)
            m_iconsFadeIn = Timer.Start(IconSeconds, () => m_lodChangeHandlers.Run(GroundInView(), onlyReturned: false), owner: this);

        var view = GroundInView();
        m_lodChangeHandlers.Run(view, onlyReturned: false);
        m_cameraMoveHandlers.Run(view, onlyReturned: true);
    }

    public void CameraMove()
    {
        var view = GroundInView();
        m_lodChangeHandlers.Run(view, onlyReturned: true);
        m_cameraMoveHandlers.Run(view, onlyReturned: false);
    }

    protected override void OnLateUpdate() => Common.m_previous_lod_Distance = m_previousLodDistance = m_lodDistance;

    /// <summary>The box around the ground in view, which is widest at the top of the screen.</summary>
    private static Rect GroundInView()
    {
        if (WorldMainCamera.Instance is not { } camera)
            return default;

        var size = camera.m_Camera.PixelSize;
        var (near, farLeft, farRight) = (Ground(Vector2.Zero), Ground(size with { X = 0 }), Ground(size));
        return new Rect(farLeft.X - ViewMargin, near.Y - ViewMargin, farRight.X - farLeft.X + (2 * ViewMargin),
            farLeft.Y - near.Y + (2 * ViewMargin));

        Vector2 Ground(Vector2 corner) => camera.GroundAt(corner) ?? Vector2.Zero;
    }
}
