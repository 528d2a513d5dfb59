namespace Client;

/// <summary>From the scene to the canvas, as the camera stands in this frame.</summary>
internal readonly struct HudProjection
{
    private readonly Matrix4x4 m_toClip;
    private readonly Vector3 m_eye;
    private readonly Vector2 m_halfCanvas;

    public HudProjection(float zoom)
    {
        Zoom = zoom;
        if (WorldMainCamera.Instance?.GetCamera() is not { } camera)
            return;

        // Measured from the camera, so that the map's large coordinates do not make the elements tremble.
        (m_eye, FieldOfView) = (camera.Object.Position, camera.FieldOfView);
        m_toClip = camera.ViewMatrix with { Translation = Vector3.Zero } * camera.ProjectionMatrix;
        m_halfCanvas = CoreUtils.uiManager.GetCanvas().RectTransform.Rect.Size / 2;
    }

    public float Zoom { get; }

    public float FieldOfView { get; }

    /// <summary>From the canvas's middle. What lies behind the camera would be mirrored into the picture, and is put far outside.</summary>
    public Vector2 ToCanvas(Vector3 point)
    {
        var clip = Vector4.Transform(point - m_eye, m_toClip);
        return clip.W > 0 ? new Vector2(clip.X, clip.Y) / clip.W * m_halfCanvas : m_halfCanvas * -4;
    }

    /// <summary>From -1 at the bottom of the screen to 1 at its top.</summary>
    public float HeightOf(Vector2 place) => m_halfCanvas.Y > 0 ? Math.Clamp(place.Y / m_halfCanvas.Y, -1, 1) : 0;

    public void Anchor(HUDUI hud)
    {
        if (!hud.autoAnchorPos || !hud.IsActive || !hud.IsAllowUpdatePos)
            return;

        var point = hud.FollowedPoint;
        hud.yAxis = point.Z;
        var offset = hud.autoAnchorScale && Zoom > 0 ? hud.posOffset * (hud.InitCameraDxf / Zoom) : hud.posOffset;
        hud.rectTran!.AnchoredPosition = ToCanvas(point) + offset;
    }
}
