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
        m_eye = camera.Object.Position;
        m_toClip = camera.ViewMatrix with { Translation = Vector3.Zero } * camera.ProjectionMatrix;
        m_halfCanvas = CoreUtils.uiManager.GetCanvas().RectTransform.Rect.Size / 2;
    }

    public float Zoom { get; }

    public void Anchor(HUDUI hud)
    {
        if (!hud.autoAnchorPos || !hud.IsActive || !hud.IsAllowUpdatePos)
            return;

        var point = hud.FollowedPoint;
        hud.yAxis = point.Z;
        var clip = Vector4.Transform(point - m_eye, m_toClip);
        var offset = hud.autoAnchorScale && Zoom > 0 ? hud.posOffset * (hud.InitCameraDxf / Zoom) : hud.posOffset;

        // What lies behind the camera would be mirrored into the picture.
        hud.rectTran!.AnchoredPosition = clip.W > 0 ? (new Vector2(clip.X, clip.Y) / clip.W * m_halfCanvas) + offset : m_halfCanvas * -4;
    }
}
