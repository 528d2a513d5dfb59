namespace Client;

/// <summary>A second camera that sees what another sees, to draw other layers.</summary>
public sealed class FollowCamera : Component
{
    public Camera? cam;

    protected override void OnLateUpdate()
    {
        if (cam.IsMissing() || Get<Camera>() is not { } own)
            return;

        (own.FieldOfView, own.LeastAspect) = (cam.FieldOfView, cam.LeastAspect);
        (own.NearClip, own.FarClip, own.Background) = (cam.NearClip, cam.FarClip, cam.Background);
        (Object.Position, Object.Rotation) = (cam.Object.Position, cam.Object.Rotation);
        own.DepthTexture = cam.DepthTexture && GraphicManager.QualitySetData.OpenMountainFog;
    }
}
