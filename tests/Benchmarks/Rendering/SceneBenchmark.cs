using Gallery;
using Tables;

namespace Benchmarks;

/// <summary>The sample scene with all formations marching, from near and with the whole island in view.</summary>
internal sealed class SceneBenchmark : IBenchmark
{
    public string Name => "scene";

    public void Run(string[] options)
    {
        using var stage = new FrameStage();
        var camera = SampleScene.Create(ContentFolder.Find());
        Console.WriteLine($"{SampleScene.MapObjects} objects, {SampleScene.Formations} formations of {SampleScene.SoldiersPerFormation}");

        var near = Measure(stage, "near");
        camera.Show(new Vector3(0, 0, -20), MapCamera.Farthest);
        var far = Measure(stage, "whole island");
        Console.WriteLine($"own {Math.Max(near.Own, far.Own):F2} ms idle {Math.Max(near.Bytes, far.Bytes)} bytes");
    }

    private static (double Own, double Bytes) Measure(FrameStage stage, string view)
    {
        FrameStage.WarmUp(() => stage.Frame());
        var frames = Enumerable.Range(0, FrameStage.Frames).Select(_ => stage.Frame()).ToList();
        var own = FrameStage.Median(frames.Select(frame => frame.Own));
        var total = FrameStage.Median(frames.Select(frame => frame.Total));
        var bytes = frames.Max(frame => frame.Bytes);
        Console.WriteLine(
            $"{view}: {own:F2} ms before the first GL call, {total:F2} ms in all, {FrameRenderer.DrawCount} draws, {bytes} bytes at most");
        return (own, bytes);
    }
}
