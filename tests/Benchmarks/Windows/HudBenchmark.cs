/*
 * Measures what it costs to keep many bubbles in place over their buildings as the camera moves,
 * zooms and rests. The camera is placed first, then the bubbles are registered, and frames run
 * until their assets are loaded. Each measured frame is split in two: the clock's step, which
 * includes the camera's change, and the renderer's preparation.
 */
using System.Diagnostics;
using Client;

namespace Benchmarks;

/// <summary>Three hundred bubbles over a town, under a camera that moves, zooms and rests.</summary>
internal sealed class HudBenchmark : IBenchmark
{
    private const int Elements = 300, Frames = 600;
    private const float Centre = 3000, Zoom = 224, AtOnce = WorldMainCamera.INVALID_FLOAT_VALUE;

    public string Name => "hud";

    public void Run(string[] options)
    {
        using var client = new StartedClient();
        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.ViewTerrainPos(Centre, Centre, AtOnce);
        camera.SetCameraDxf(Zoom, AtOnce);
        var elements = Enumerable.Range(0, Elements).Select(Bubble).ToList();
        // Frames have to run here, as the loading goes on while the client does.
        while (!elements.TrueForAll(hud => hud.assetLoadFinish))
            client.Frame();

        Measure(client, "moving", frame =>
            camera.ViewTerrainPos(Centre + MathF.Sin(frame / 30f), Centre + (MathF.Cos(frame / 30f) / 2), AtOnce));
        // Swings between 184 and 224, so the camera comes closer than the starting zoom but does
        // not go beyond it.
        Measure(client, "zooming", frame => camera.SetCameraDxf(Zoom - 20 + (20 * MathF.Sin(frame / 30f)), AtOnce));
        Measure(client, "still", _ => { });
    }

    private static HUDUI Bubble(int index)
    {
        // A grid of 20 columns and 15 rows, 0.2 apart, around the centre. Index 45 is column 5,
        // row 2, which puts it 1 below the centre on both axes.
        var building = new SceneObject(
            "Building") { Position = new Vector3(Centre + ((index % 20) - 10) * 0.2f, 0, Centre + ((index / 20) - 7) * 0.2f) };
        return HUDUI.Register(UI_Pop_IconOnNoticeBoardView.VIEW_NAME, typeof(UI_Pop_IconOnNoticeBoardView), HUDLayer.city_top, building)
            .SetPosOffset(new Vector2(0, 60)).SetScaleAutoAnchor(true).SetCameraLodDist(0, HUDUI.CityDxf).Show();
    }

    private static void Measure(StartedClient client, string what, Action<int> moveCamera)
    {
        var (following, meshing) = (new double[Frames], new double[Frames]);
        var bytes = 0L;
        // The 600 negative frames warm the code up. Their times all land in slot 0, which frame 0
        // then overwrites.
        for (var frame = -Frames; frame < Frames; frame++)
        {
            // Read after the warm-up, so that its allocations are left out of the average.
            if (frame == 0)
                bytes = GC.GetAllocatedBytesForCurrentThread();

            var start = Stopwatch.GetTimestamp();
            moveCamera(frame);
            client.Clock.Step();
            var stepped = Stopwatch.GetTimestamp();
            FrameRenderer.Prepare();
            following[Math.Max(0, frame)] = Stopwatch.GetElapsedTime(start, stepped).TotalMilliseconds;
            meshing[Math.Max(0, frame)] = Stopwatch.GetElapsedTime(stepped).TotalMilliseconds;
        }

        // Computed before the sorting and printing below, which allocate as well.
        bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Frames;
        Console.WriteLine($"{Elements} elements, camera {what}: following {following.Order().ElementAt(Frames / 2):F3} ms of 1, "
            + $"meshing {meshing.Order().ElementAt(Frames / 2):F3} ms for {FrameRenderer.DrawCount} draws, {bytes} bytes a frame");
    }
}
