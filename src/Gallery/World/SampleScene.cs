/*
 * Builds the island step by step, with each step working round what earlier ones put down. Terrain
 * comes first, then towns, then wilderness until the object count is reached, then formations, and
 * at last camera and marker. Two things tie the steps together: one seeded random source, so that
 * adding, dropping or moving a draw changes all that follows, and the set of taken plots, which
 * keeps things apart. Candidates are drawn at random and rejected until they fit the land and the
 * free plots.
 */
namespace Gallery;

/// <summary>An island with as much on it as a busy world map has: it shows, and measures, what the engine draws.</summary>
public sealed class SampleScene
{
    public const int MapObjects = 2000;
    public const int Formations = 500;
    public const int SoldiersPerFormation = 20;

    private const int Towns = 45;
    private const int Files = 5;
    private const float SoldierSpacing = 0.5f;
    private const float PlotSize = 1.5f;

    private static readonly Color[] s_liveries = Array.ConvertAll(["#d9453a", "#3d7be0", "#f2b430", "#9a5ad0", "#f4f1e6"], Color.Parse);

    /// <summary>
    /// The fixed seed makes the scene the same each time.
    /// </summary>
    private readonly Random _random = new(7);
    /// <summary>
    /// Plots are squares of PlotSize, named by their whole-number column and row.
    /// </summary>
    private readonly HashSet<(int, int)> _takenPlots = [];
    private readonly SceneObject _root = new("SampleScene");
    private readonly SceneObject _objects;
    private readonly SampleArt _art;

    private SampleScene(string contentFolder)
    {
        _art = new SampleArt(contentFolder);
        _objects = new SceneObject("MapObjects", _root);
    }

    /// <summary>Builds the scene, the same each time, and gives its camera.</summary>
    public static MapCamera Create(string contentFolder)
    {
        var scene = new SampleScene(contentFolder);
        scene.AddTerrain();
        for (var i = 0; i < Towns; i++)
            scene.AddTown(s_liveries[i % s_liveries.Length]);
        // Counts children instead of calls, because a call that finds no fitting place adds
        // nothing. Town objects count towards the total.
        while (scene._objects.ChildCount < MapObjects)
            scene.AddWilderness();

        var formations = Enumerable.Range(0, Formations).Select(scene.AddFormation).ToList();
        var camera = scene.AddCamera();
        // The formations still stand at their starting points here, and the one nearest to the
        // middle of the picture begins as chosen.
        scene.AddMarker(camera).Chosen = formations.MinBy(formation => Vector3.Distance(formation.Object.Position, camera.Center));
        return camera;
    }

    private static Vector3 OnGround(Vector2 point) => new(point.X, 0, point.Y);

    /// <summary>
    /// Floors instead of truncating, so that -0.2 and 0.2 fall into different plots, -1 and 0.
    /// </summary>
    private static (int, int) PlotOf(Vector2 point) => (Mathf.FloorToInt(point.X / PlotSize), Mathf.FloorToInt(point.Y / PlotSize));

    /// <summary>
    /// Gives one point in the plot of middle and in each of its eight neighbours: i = 0 is a step
    /// of (-1, -1), i = 4 is middle itself, i = 8 is (1, 1).
    /// </summary>
    private static IEnumerable<Vector2> NinePlots(Vector2 middle) =>
        Enumerable.Range(0, 9).Select(i => middle + new Vector2(i % 3 - 1, i / 3 - 1) * PlotSize);

    private float Between(float least, float most) => float.Lerp(least, most, _random.NextSingle());

    /// <summary>
    /// The result lies exactly distance away; only the direction is random.
    /// </summary>
    private Vector2 Around(Vector2 point, float distance) =>
        point + Vector2.Transform(new Vector2(distance, 0), Matrix3x2.CreateRotation(Between(0, MathF.Tau)));

    /// <summary>
    /// Covers the whole square of the map, water included, so callers have to test the point.
    /// </summary>
    private Vector2 Anywhere() => new Vector2(Between(-1, 1), Between(-1, 1)) * Landscape.Reach;

    private bool IsFree(Vector2 point) => Landscape.IsLowland(point) && !_takenPlots.Contains(PlotOf(point));

    /// <summary>
    /// The first test only saves work, as the nine plots include the point's own.
    /// </summary>
    private bool IsClearing(Vector2 point) => IsFree(point) && NinePlots(point).All(IsFree);

    private MapCamera AddCamera()
    {
        var node = new SceneObject("Camera", _root) { Tag = Camera.MainTag };
        // Added before MapCamera, whose GetOrAdd then finds this camera with its settings.
        node.Add(new Camera { FieldOfView = 28, NearClip = 5, FarClip = 1200, Background = _art.Terrain.GetColor("_Depths") });
        var camera = node.Add<MapCamera>();
        camera.Show(new Vector3(-88, 0, 22), 60);
        return camera;
    }

    private FormationMarker AddMarker(MapCamera camera)
    {
        // Turned by 90 degrees to lie flat on the ground.
        var node = new SceneObject("Marker", _root) { Angles = new Vector3(90, 0, 0), LocalScale = new Vector3(3.8f) };
        node.Add(new SpriteRenderer { Sprite = _art.Ring, SharedMaterial = _art.Livery, SortingOrder = -1 });
        // Sorted one below the ring, so that the ring covers the start of the line.
        var route = node.Add(new LineRenderer { SharedMaterial = _art.Route, Width = 0.3f, Flat = true, SortingOrder = -2 });
        return node.Add(new FormationMarker(camera.Get<Camera>()!, route));
    }

    private void AddTerrain()
    {
        var terrain = new SceneObject("Terrain", _root);
        foreach (var chunk in Landscape.BuildGround())
            new SceneObject("Ground", terrain).Add(new MeshRenderer { Mesh = chunk, SharedMaterial = _art.Terrain });

        // Tries 11,000 points and keeps those above about 0.465. A rise of 0.1 gives a scale
        // between 2 and 2.7, so higher ground has bigger peaks. The query runs when it is spread
        // into the array below; running it twice would draw other peaks.
        var peaks =
            from point in Enumerable.Range(0, 11_000).Select(_ => Anywhere())
            let rise = Landscape.HeightAt(point) - Landscape.TreeLine
            where rise > 0.045f
            select Matrix4x4.CreateScale(1 + rise * Between(10, 17))
                * Matrix4x4.CreateRotationY(Between(0, MathF.Tau))
                * Matrix4x4.CreateTranslation(OnGround(point));
        // A single component holds all placements, so mountains are neither map objects nor in the
        // taken plots.
        terrain.Add(new MountainRange(Landscape.BuildMountain(), [.. peaks]));
        new SceneObject("Sun", _root) { Angles = new Vector3(42, 62, 0) }
            .Add(new DirectionalLight { Color = Color.Parse("#fff0d0"), Intensity = 0.62f });
    }

    private void AddTown(Color livery)
    {
        var center = Anywhere();
        // Demands nine free plots and no woods at all at the centre.
        while (!IsClearing(center) || Landscape.WoodsAt(center) > 0)
            center = Anywhere();

        AddMapObject(_art.Castle, center, 3.8f, livery);
        // Takes the plots round the castle as well, before any house looks for a place.
        _takenPlots.UnionWith(NinePlots(center).Select(PlotOf));
        for (var i = 0; i < 9; i++)
        {
            // At least 3.6 away, which is clear of the castle's own plots. A place that is not
            // free is skipped, so a town may have fewer than nine buildings.
            var place = Around(center, Between(3.6f, 5.5f));
            if (IsFree(place))
                AddMapObject(i % 3 == 0 ? _art.Field : _art.House, place, 1.8f, livery);
        }
    }

    private void AddWilderness()
    {
        var place = Anywhere();
        var woods = Landscape.WoodsAt(place);
        // The chance grows with the square of the woods: 1.2% in the open, about 26% at 0.5,
        // certain at 1.
        if (!IsFree(place) || _random.NextSingle() > woods * woods + 0.012f)
            return;

        // In the open, half of the objects are rocks. For trees the limit between oak and pine is
        // drawn anew each time, so below 0.1 there are only oaks, above 0.32 only pines, and a
        // mixture between.
        if (woods == 0 && _random.Next(2) == 0)
            AddMapObject(_art.Rock, place, Between(1, 1.6f), Color.White);
        else
            AddMapObject(Landscape.HeightAt(place) > Between(0.1f, 0.32f) ? _art.Pine : _art.Oak, place, Between(1.7f, 2.5f), Color.White);
    }

    private void AddMapObject(Sprite sprite, Vector2 place, float scale, Color livery)
    {
        // Takes only the object's own plot, so trees can stand in neighbouring ones.
        _takenPlots.Add(PlotOf(place));
        AddUpright("MapObject", _objects, sprite, OnGround(place), scale, livery);
    }

    private MarchingFormation AddFormation(int number)
    {
        var (from, to) = FindRoute();
        var headStart = Between(0, 60);
        var node = new SceneObject($"Formation_{number}", _root) { Position = OnGround(from) };
        var soldiers = new SpriteRenderer[SoldiersPerFormation];
        for (var i = 0; i < soldiers.Length; i++)
        {
            // Five files and four ranks, centred on the formation: i = 7 has file 0 and rank 1 -
            // 1.5 = -0.5. The integer division is intended, as it numbers the ranks.
            var (file, rank) = (i % Files - 2, i / Files - 1.5f);
            // Each rank is shifted sideways by 0.3 of a file, so soldiers do not hide exactly
            // behind one another.
            var place = new Vector2(file + rank * 0.3f, rank * 1.25f) * SoldierSpacing;
            soldiers[i] = AddUpright("Soldier", node, _art.Walk[0], OnGround(place), 1.4f, s_liveries[number % s_liveries.Length]);
        }

        // The target for taps. Soldiers stand within about 1.2 by 0.95 of the middle, so the box
        // leaves a small margin.
        node.Add(new BoxCollider { Center = new Vector3(0, 0.4f, 0), Size = new Vector3(3, 0.8f, 2.4f) });
        return node.Add(new MarchingFormation(OnGround(from), OnGround(to), headStart, soldiers, _art.Walk));
    }

    /// <summary>A way that crosses no other, or, where room has run out, one that at least stays on dry land.</summary>
    private (Vector2 From, Vector2 To) FindRoute()
    {
        // Has no limit of its own and ends only with a route. After 300 failures it stops asking
        // for free plots and may cross other routes, but still keeps to the lowland.
        for (var attempt = 0; ; attempt++)
        {
            var from = Anywhere();
            var to = Around(from, Between(4, 10));
            // Eleven points at most 1 apart, less than the width of a plot. The query runs again
            // when plots are taken below, and gives the same points because from and to no longer
            // change.
            var steps = Enumerable.Range(0, 11).Select(step => Vector2.Lerp(from, to, step / 10f));
            if (!steps.All(attempt < 300 ? IsClearing : Landscape.IsLowland))
                continue;

            _takenPlots.UnionWith(steps.Select(PlotOf));
            return (from, to);
        }
    }

    /// <summary>A sprite that leans back as far as the camera is tilted, and so faces it.</summary>
    private SpriteRenderer AddUpright(string name, SceneObject parent, Sprite sprite, Vector3 place, float scale, Color livery) =>
        new SceneObject(name, parent) { LocalPosition = place, LocalAngles = Vector3.UnitX * MapCamera.Tilt,
            LocalScale = new Vector3(scale) }
            .Add(new SpriteRenderer { Sprite = sprite, SharedMaterial = _art.Livery, Color = livery });
}
