/*
 * Draws one swarm through scene objects and through HandWrittenSprites, and compares their times
 * and pictures. Both advances the swarm and draws the same state on either side, first the engine
 * and then by hand, so slow moments of the machine tend to touch both. BuildScene supplies the
 * action that moves the nodes, which FrameStage runs inside the timed part of its frame.
 */
namespace Benchmarks;

/// <summary>Many small moving sprites through scene objects, beside a hand-written loop. The two take turns, frame by frame.</summary>
internal sealed class SpriteBenchmark : IBenchmark
{
    public string Name => "sprites";

    public void Run(string[] options)
    {
        using var stage = new FrameStage();
        var swarm = new SpriteSwarm();
        var byHand = new HandWrittenSprites(stage.Window.Gl, swarm);
        var move = BuildScene(swarm);
        FrameStage.WarmUp(() => Both());
        // Kept as a list, since the medians below would otherwise draw the frames anew.
        var frames = Enumerable.Range(0, FrameStage.Frames).Select(_ => Both()).ToList();

        // The last drawing was by hand, so this reads its picture. The engine then draws once more
        // without advancing the swarm, and the two pictures show the same positions.
        var handPicture = stage.Device.ReadScreen();
        stage.Frame(move);
        var own = FrameStage.Median(frames.Select(frame => frame.Own));
        var total = FrameStage.Median(frames.Select(frame => frame.Total));
        var hand = FrameStage.Median(frames.Select(frame => frame.Hand));
        Console.WriteLine($"{SpriteSwarm.Count} sprites in {FrameRenderer.DrawCount} draw: {total:F2} ms, hand-written {hand:F2} ms");
        Console.WriteLine($"the two pictures differ in {ShareOfDifferences(handPicture, stage.Device.ReadScreen()):P3} of their bytes");
        Console.WriteLine($"own time of the quickest frame, which a busy machine disturbs least: {frames.Min(frame => frame.Own):F2} ms");
        Console.WriteLine($"ratio {total / hand:F2} own {own:F2} ms");

        (double Own, double Total, double Hand) Both()
        {
            swarm.Frame++;
            var ours = stage.Frame(move);
            return (ours.Own, ours.Total, byHand.Frame(stage.Device));
        }
    }

    /// <summary>Gives the action that moves all sprites to their places of the swarm's frame.</summary>
    private static Action BuildScene(SpriteSwarm swarm)
    {
        // The camera stands over the middle of the screen and sees half its height up and down,
        // which puts the world's origin at the bottom left, where the hand-written shader has it.
        new SceneObject("Camera") { Position = new Vector3(Screen.Size / 2 / Sprite.PixelsPerUnit, -10) }
            .Add(new Camera { Orthographic = true, OrthographicSize = Screen.Height / 2f / Sprite.PixelsPerUnit });
        var nodes = new SceneObject[SpriteSwarm.Count];
        for (var i = 0; i < nodes.Length; i++)
            nodes[i] = new SceneObject("Sprite").Add(new SpriteRenderer { Sprite = swarm.Sprites[i], Color = swarm.Tints[i] }).Object;

        return () =>
        {
            for (var i = 0; i < nodes.Length; i++)
                nodes[i].Position = new Vector3(swarm.PlaceOf(i) / Sprite.PixelsPerUnit, 0);
        };
    }

    /// <summary>
    /// Differences of up to 4 are let through as rounding: 100 against 104 counts as equal, 100
    /// against 105 as different.
    /// </summary>
    private static double ShareOfDifferences(Texture first, Texture second) =>
        Enumerable.Range(0, first.Pixels.Length).Average(i => Math.Abs(first.Pixels[i] - second.Pixels[i]) > 4 ? 1.0 : 0);
}
