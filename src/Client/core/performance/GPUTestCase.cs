using System.Diagnostics;

namespace Client;

/// <summary>Has the graphics device draw a number of copies that fill a picture of their own, which nobody sees.</summary>
/// <param name="mesh">What is copied.</param>
/// <param name="material">Without one, nothing is drawn.</param>
/// <param name="pixels">Of all copies together.</param>
public sealed class GPUTestCase(Mesh mesh, Material? material, float pixels) : PerformanceTestCase
{
    private const int LENGTH = 20;
    private const float Distance = 1.2f;

    private static readonly Vector3 s_pos = new(0, 0, -100_000);
    private static readonly int s_layer = Layers.Of("PerformanceTest");

    private Camera? m_camera;

    public override void Initialize()
    {
        m_camera = new SceneObject("GPUTestCase").Add<Camera>();
        m_camera.Enabled = false;
        m_camera.Object.Position = s_pos - new Vector3(0, 0, Distance);
        m_camera.LayerMask = 1 << s_layer;
        var side = (int)MathF.Sqrt(pixels / LENGTH);
        m_camera.TargetTexture = new RenderTexture(side, side);
    }

    public override void Run()
    {
        if (material == null)
            return;

        // All in one place, where none hides another: each is drawn in full.
        var placement = Matrix4x4.CreateTranslation(s_pos);
        for (var i = 0; i < LENGTH; i++)
            DirectDraw.Mesh(mesh, placement, material, null, s_layer, m_camera);
    }

    /// <summary>Draws what has been run in this frame, and waits for nothing else: no screen, and nobody's earlier drawing.</summary>
    /// <returns>How many milliseconds the device has taken.</returns>
    public double Draw()
    {
        // Otherwise the layout of the loading screen would be made in between, which is the processor's work.
        GameLoop.Rebuilder?.Rebuild();
        GraphicsDevice.Current?.Finish();
        var start = Stopwatch.GetTimestamp();
        m_camera?.Render();
        GraphicsDevice.Current?.Finish();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public override void Clear()
    {
        m_camera?.TargetTexture?.Destroy();
        m_camera?.Object.Destroy();
        m_camera = null;
    }

    public override double GetThroughput(float timeInMillis) => LENGTH;
}
