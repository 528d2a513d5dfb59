/*
 * Fills a map with standing sprites and marching formations and times the engine's frames from two
 * camera distances. Run creates the stage first, since that resets the game loop, and then the
 * objects and the camera. Measure moves the camera, warms up, and reduces a series of frames to
 * medians and the highest allocation. The closing line takes the worse view for each figure
 * separately, so its two numbers can come from different views.
 */
namespace Benchmarks;

/// <summary>What the engine alone needs for as much as a busy world map holds, with all formations marching, from near and from afar.</summary>
internal sealed class SceneBenchmark : IBenchmark
{
    private const int MapObjects = 2000;
    private const int Formations = 500;
    private const int SoldiersPerFormation = 20;
    private const int Files = 5;

    /// <summary>From the middle to the edge of the map.</summary>
    private const float Reach = 160;

    private const float Tilt = 45;

    /// <summary>
    /// The fixed seed lays out the same map in each run.
    /// </summary>
    private readonly Random _random = new(7);
    private readonly Sprite[] _pictures = Cut();

    public string Name => "scene";

    public void Run(string[] options)
    {
        using var stage = new FrameStage();
        for (var i = 0; i < MapObjects; i++)
            AddSprite("MapObject", parent: null, Anywhere(), scale: 2);
        for (var i = 0; i < Formations; i++)
            AddFormation();
        Console.WriteLine($"{MapObjects} objects, {Formations} formations of {SoldiersPerFormation}");

        var camera = new SceneObject("Camera") { Tag = Camera.MainTag, Angles = new Vector3(Tilt, 0, 0) };
        camera.Add(new Camera { FieldOfView = 28, NearClip = 5, FarClip = 1200 });
        var near = Measure(stage, "near", camera, distance: 60);
        var far = Measure(stage, "the whole map", camera, distance: 520);
        Console.WriteLine($"own {Math.Max(near.Own, far.Own):F2} ms idle {Math.Max(near.Bytes, far.Bytes)} bytes");
    }

    private static (double Own, double Bytes) Measure(FrameStage stage, string view, SceneObject camera, float distance)
    {
        // Moves the camera back from the origin along its line of sight, so the middle of the map
        // stays in the centre of the picture at either distance.
        camera.Position = -camera.Forward * distance;
        FrameStage.WarmUp(() => stage.Frame());
        // The list makes the frames run once, here. Left lazy, each of the statistics below would
        // run them all again.
        var frames = Enumerable.Range(0, FrameStage.Frames).Select(_ => stage.Frame()).ToList();
        var own = FrameStage.Median(frames.Select(frame => frame.Own));
        var total = FrameStage.Median(frames.Select(frame => frame.Total));
        // The highest and not the median, so that a single frame that allocates shows up.
        var bytes = frames.Max(frame => frame.Bytes);
        Console.WriteLine(
            $"{view}: {own:F2} ms before the first GL call, {total:F2} ms in all, {FrameRenderer.DrawCount} draws, {bytes} bytes at most");
        return (own, bytes);
    }

    /// <summary>Four plain pictures of one texture.</summary>
    private static Sprite[] Cut()
    {
        var sheet = new Texture(64, 16);
        // Integer division makes four strips 16 pixels wide, each darker than the last: column 40
        // is in strip 2 and lies 0.4 of the way to black.
        for (var i = 0; i < 64 * 16; i++)
            sheet.SetPixel(i % 64, i / 64, Color.Lerp(Color.White, Color.Black, i % 64 / 16 * 0.2f));
        return [.. Enumerable.Range(0, 4).Select(i => new Sprite(sheet, new Rect(i * 16, 0, 16, 16), new Vector2(0.5f, 0.13f)))];
    }

    /// <summary>
    /// Each random number from 0 to 1 is stretched to -1 to 1 and then to the map: 0.75 becomes 0.5
    /// and lands at 80.
    /// </summary>
    private Vector3 Anywhere() => new Vector3(_random.NextSingle() * 2 - 1, 0, _random.NextSingle() * 2 - 1) * Reach;

    private void AddFormation()
    {
        // The soldiers stand in ranks of five, half a unit apart: number 7 is at (1, 0, 0.5)
        // within its formation. The node gets no place here, because the marching sets it on
        // update. Normalising makes the march 8 units long, whatever point was drawn for its
        // direction.
        var from = Anywhere();
        var node = new SceneObject("Formation");
        var soldiers = new SpriteRenderer[SoldiersPerFormation];
        for (var i = 0; i < soldiers.Length; i++)
            soldiers[i] = AddSprite("Soldier", node, new Vector3(i % Files, 0, i / Files) * 0.5f, scale: 1);
        node.Add(new MarchingFormation(from, from + Vector3.Normalize(Anywhere()) * 8, soldiers, _pictures));
    }

    /// <summary>Leans back as far as the camera is tilted, and so faces it.</summary>
    private SpriteRenderer AddSprite(string name, SceneObject? parent, Vector3 place, float scale) =>
        new SceneObject(name, parent) { LocalPosition = place, LocalAngles = Vector3.UnitX * Tilt, LocalScale = new Vector3(scale * 6) }
            .Add(new SpriteRenderer { Sprite = _pictures[_random.Next(_pictures.Length)] });
}
