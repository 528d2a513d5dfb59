namespace Client;

/// <summary>Asks for a number of draws, far outside the view.</summary>
public sealed class GPUTestCase(Mesh mesh, Material? material) : PerformanceTestCase
{
    private const int LENGTH = 20;

    private static readonly Matrix4x4 s_pos = Matrix4x4.CreateTranslation(0, 0, -100_000);

    public override void Run()
    {
        if (material == null)
            return;

        for (var i = 0; i < LENGTH; i++)
            DirectDraw.Mesh(mesh, s_pos, material);
    }

    public override double GetThroughput(float timeInMillis) => LENGTH;
}
