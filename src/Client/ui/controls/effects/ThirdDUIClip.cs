using Engine.UI;

namespace Client;

/// <summary>Tells its renderer's shared material the clipping rectangle above it, once, as "_ClipRect" in world units.</summary>
public class ThirdDUIClip : Component
{
    public Renderer? _renderer;

    private RectTransform? m_rectMask2D;

    public void Clip()
    {
        _renderer ??= Get<Renderer>();
        m_rectMask2D ??= Object.GetInParents<RectMask2D>()?.RectTransform;
        if (_renderer == null || m_rectMask2D == null)
            return;

        Span<Vector3> corners = stackalloc Vector3[4];
        m_rectMask2D.GetWorldCorners(corners);

        // The engine's own materials draw the whole game, which must not be clipped along.
        var isCommon = _renderer.SharedMaterial == Material.Default || _renderer.SharedMaterial == Material.Additive
            || _renderer.SharedMaterial == Material.Grey || _renderer.SharedMaterial == Material.Lit;
        var material = isCommon ? _renderer.Material : _renderer.SharedMaterial;
        material.SetKeyword("CLIP_RECT", true);
        material.SetVector("_ClipRect", new Vector4(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y));
    }

    protected override void OnStart() => Clip();
}
