using Engine.UI;

namespace Client;

/// <summary>Scales and centres a skeleton, whose origin is its lower left corner, so that it covers the screen.</summary>
public class UISpineResAdapta : UIResAdaptaBase
{
    public SkeletonGraphic? m_skeleton;

    public override void UpdateSize()
    {
        if (m_skeleton?.Data is not { Size: { X: > 0, Y: > 0 } size })
            return;

        var scale = MathF.Max(m_cacheCanvasSize.X / size.X, m_cacheCanvasSize.Y / size.Y);
        Object.LocalScale = new Vector3(scale);
        Object.Rect()?.AnchoredPosition = -size * scale / 2;
    }

    protected override void OnStart()
    {
        m_skeleton ??= Get<SkeletonGraphic>();
        base.OnStart();
    }
}
