using Engine.UI;

namespace Client;

/// <summary>Tells its renderer's shared material the clipping rectangle above it, once, as "_ClipRect" in world units.</summary>
public class ThirdDUIClip : Component
{
    public Renderer? _renderer;

    private RectTransform? _rectMask2D;

    public void Clip()
    {
        _renderer ??= Get<Renderer>();
        _rectMask2D ??= Object.GetInParents<RectMask2D>()?.RectTransform;
        if (_renderer == null || _rectMask2D == null)
            return;

        Span<Vector3> corners = stackalloc Vector3[4];
        _rectMask2D.GetWorldCorners(corners);
        _renderer.SharedMaterial.SetVector("_ClipRect", new Vector4(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y));
    }

    protected override void OnStart() => Clip();
}
