/*
 * Keeps one sprite field for the farmland and one mesh for the tracks, and rebuilds both together
 * whenever the map has changed. Change only marks the layout stale; Update, once the zoom gives
 * some opacity, calls LayOut. That picks neighbours for each city, turns the tracks into a mesh
 * and only then sows, because fields must keep off the tracks. Randomness comes from positions
 * alone, so a rebuild with the same buildings in sight gives the same picture.
 */
namespace Client;

/// <summary>
/// What people have made of the land: fields around each city, and worn tracks from it to its nearest neighbours. It follows from what stands
/// on the map, and lies below all of that.
/// </summary>
internal sealed class Countryside
{
    private const float CityReach = 2.3f, OtherReach = 1.5f, TrackWidth = 0.74f, Step = 0.7f, BroadestTurn = 0.5f;
    private const float FarthestCity = 64, FarthestOther = 20, Plot = 1.1f;
    private const int TracksOfCity = 4, Looks = 4;

    /// <summary>The zooms between which it is seen: nearer there are the town's own outskirts, and farther the land is painted freely.</summary>
    private static readonly Curve s_opacity = Curve.Parse("330: 0, 520: 1, 6500: 1, 8000: 0");

    /// <summary>In the turn of a city's grid, from its middle. Not every city has the outer ones.</summary>
    private static readonly Vector2[] s_plots =
    [
        new(4.3f, 0), new(-4.3f, 0), new(0, 3.9f), new(0, -3.9f), new(4.3f, 3.2f), new(-4.3f, 3.2f), new(4.3f, -3.2f), new(-4.3f, -3.2f),
        new(0.6f, 6.8f), new(-0.8f, -6.8f), new(8, 0.6f), new(-8, -0.9f),
    ];

    private readonly TerrainManager m_terrain;
    private readonly Clearings m_clearings;
    private readonly SpriteField m_fields;
    private readonly MeshRenderer m_tracks;
    private readonly BlockedGround m_ground = new(Assets.Require<TextAsset>(MapFile.BlockedGround).Bytes);
    private bool m_isStale = true;
    /// <summary>
    /// Below any opacity the curve gives, so the first Update always applies its value.
    /// </summary>
    private float m_opacity = -1;

    public Countryside(TerrainManager terrain, Clearings clearings)
    {
        (m_terrain, m_clearings) = (terrain, clearings);
        var made = Assets.Instantiate("TerrainCountryside");
        made.SetParent(terrain.Object);
        (m_fields, m_tracks) = (made.Get<SpriteField>()!, made.Find("tracks")!.Get<MeshRenderer>()!);
        // A mesh of its own, which SetTracks empties and refills on each layout.
        m_tracks.Mesh = new Mesh();
    }

    /// <summary>Something has come, moved or gone.</summary>
    public void Change() => m_isStale = true;

    public void Update()
    {
        var opacity = s_opacity.Evaluate(LevelDetailManager.Instance?.GetLodDistance() ?? 0);
        // While invisible the layout stays stale, so many changes cost one rebuild when it comes
        // into view.
        if (m_isStale && opacity > 0)
            LayOut();
        if (opacity == m_opacity)
            return;

        m_opacity = opacity;
        // The tracks hang below the same object, so this hides them too.
        m_fields.Object.SetActive(opacity > 0);
        foreach (var renderer in (ReadOnlySpan<Renderer>)[m_fields, m_tracks])
            renderer.Properties.SetColor("_Color", new Color(1, 1, 1, opacity));
    }

    /// <summary>A number that a place always has.</summary>
    private static float LuckOf(Vector2 place, int draw) =>
        MathF.Abs(MathF.Sin((place.X * 12.9898f) + (place.Y * 78.233f) + (draw * 37.719f)) * 43758.547f) % 1;

    private static (int X, int Y) PlotAt(Vector2 place) => ((int)(place.X / Plot), (int)(place.Y / Plot));

    private static float ReachOf(TerrainBuildingItem building) => building.IsCity ? CityReach : OtherReach;

    /// <summary>No track may tell of what the fog hides.</summary>
    private static bool IsSeen(TerrainBuildingItem building) =>
        FindMediator<FogSystemMediator>()?.HasFogAtWorldPos(building.m_pos.X, building.m_pos.Y) != true;

    /// <summary>
    /// The lower bound also rules out the city itself, at distance 0. Two cities must be more than
    /// 2.3 + 2.3 + 1 = 5.6 apart, a city and another building more than 4.8.
    /// </summary>
    private static bool IsNeighbour(TerrainBuildingItem city, TerrainBuildingItem other) => Vector2.Distance(city.m_pos, other.m_pos) is var distance
        && distance > CityReach + ReachOf(other) + 1 && distance < (other.IsCity ? FarthestCity : FarthestOther);

    private void LayOut()
    {
        m_isStale = false;
        m_fields.Clear();
        // Buildings in fog drop out here, so they neither get tracks or fields nor keep fields
        // away.
        var (all, tracks) = (m_clearings.All.Where(IsSeen).ToList(), new List<Vector2[]>());
        var joined = new HashSet<(Vector2, Vector2)>();
        foreach (var city in all.Where(building => building.IsCity))
        {
            var ways = new List<Vector2>();
            // Nearest first, so that a near neighbour takes a direction before a farther one.
            foreach (var other in all.Where(other => IsNeighbour(city, other)).OrderBy(other => Vector2.DistanceSquared(other.m_pos, city.m_pos)))
            {
                var (away, distance) = (other.m_pos - city.m_pos, Vector2.Distance(other.m_pos, city.m_pos));
                if (ways.Count == TracksOfCity)
                    break;
                // The dot product of two unit vectors is the cosine of their angle: above 0.5 they
                // lie less than 60° apart, and the farther neighbour is passed over.
                if (ways.Exists(way => Vector2.Dot(way, away / distance) > BroadestTurn))
                    continue;

                // Counted even if the track exists already or proves blocked. The limit holds for
                // a city's own choices; others may still lead tracks to it.
                ways.Add(away / distance);
                // The pair is noted before the ground is tested, so a blocked track is not tried
                // again from the other end.
                if (joined.Contains((other.m_pos, city.m_pos)) || !joined.Add((city.m_pos, other.m_pos)))
                    continue;
                if (TrackBetween(city, other) is var track && track.All(IsFree))
                    tracks.Add(track);

                // One blocked point discards the whole track. Near its two ends clearings do not
                // count, since the track begins and ends inside them.
                bool IsFree(Vector2 point) => !m_ground.Touches(point, 0.5f) && (!m_clearings.Contains(point, CityReach)
                    || Vector2.Distance(point, city.m_pos) <= CityReach || Vector2.Distance(point, other.m_pos) <= CityReach);
            }
        }

        SetTracks(tracks);
        // Every track point marks its own plot and the eight around it; beside 5, for instance, is
        // the offset (1, 0).
        var trodden = tracks.SelectMany(track => track).SelectMany(point => Enumerable.Range(0, 9)
            .Select(beside => PlotAt(point + (new Vector2((beside % 3) - 1, (beside / 3) - 1) * Plot)))).ToHashSet();
        foreach (var city in all.Where(building => building.IsCity))
            Sow(city.m_pos, all, trodden);
    }

    /// <summary>A gentle bend, the same from both ends.</summary>
    private static Vector2[] TrackBetween(TerrainBuildingItem from, TerrainBuildingItem to)
    {
        var (away, length) = (to.m_pos - from.m_pos, Vector2.Distance(from.m_pos, to.m_pos));
        // Sideways by at most 0.17 of the distance, to either side. The sum of both places gives
        // the same luck whichever comes first.
        var aside = new Vector2(-away.Y, away.X) * (0.34f * (LuckOf(from.m_pos + to.m_pos, 0) - 0.5f));
        // Fractions of the way, a little inside each reach. For cities 20 apart: 0.092 to 0.9195,
        // in 28 steps.
        var (first, last) = (ReachOf(from) * 0.8f / length, 1 - (ReachOf(to) * 0.7f / length));
        var steps = Math.Max(2, (int)(length / Step));
        return [.. Enumerable.Range(0, steps + 1).Select(step =>
        {
            var along = float.Lerp(first, last, (float)step / steps);
            // The parabola is 0 at both centres and 1 halfway; the sine adds a slight waver.
            return from.m_pos + (away * along) + (aside * (4 * along * (1 - along))) + (aside * (0.3f * MathF.Sin(along * 9)));
        })];
    }

    private void SetTracks(List<Vector2[]> tracks)
    {
        var (vertices, triangles) = (new List<Vertex>(), new List<int>());
        foreach (var track in tracks)
        {
            var length = 0f;
            for (var index = 0; index < track.Length; index++)
            {
                // At the ends the point stands in for its missing neighbour, which also makes the
                // first distance added to the length 0.
                var (before, after) = (track[Math.Max(0, index - 1)], track[Math.Min(track.Length - 1, index + 1)]);
                var along = Vector2.Normalize(after - before);
                var aside = new Vector2(-along.Y, along.X) * (TrackWidth / 2);
                length += Vector2.Distance(before, track[index]);
                // Fades both ends: opacity 0 at the outermost point, 0.5 at the next, then 1.
                var colour = new Color(1, 1, 1, Math.Min(1, Math.Min(index, track.Length - 1 - index) / 2f));
                foreach (var side in (ReadOnlySpan<int>)[1, -1])
                {
                    var at = track[index] + (aside * side);
                    vertices.Add(new Vertex(new Vector3(at.X, 0, at.Y), colour, new Vector2(length / (4 * TrackWidth), (side + 1) / 2f)));
                }

                // Joins the last two pairs of vertices into a quad, relying on two per point, side
                // 1 first. A track's first point has no pair before it, so tracks stay separate.
                if (index > 0)
                    triangles.AddRange(vertices.Count - 4, vertices.Count - 2, vertices.Count - 3, vertices.Count - 3, vertices.Count - 2, vertices.Count - 1);
            }
        }

        m_tracks.Mesh!.Clear();
        m_tracks.Mesh.SetVertices([.. vertices]);
        m_tracks.Mesh.SetTriangles([.. triangles]);
    }

    private void Sow(Vector2 city, List<TerrainBuildingItem> all, HashSet<(int X, int Y)> trodden)
    {
        for (var index = 0; index < s_plots.Length; index++)
        {
            // Turned by 45° and moved to 0.97 to 1.07 of its distance. The nearest plots, at 3.9,
            // thus stay beyond 3.78, just clear of the 3.7 that the city itself demands below.
            var place = city + (Vector2.Transform(s_plots[index], Matrix3x2.CreateRotation(MathF.PI / 4)) * (0.97f + (0.1f * LuckOf(city, index))));
            // The first eight plots are always tried, each outer one with a chance of 0.8.
            // Separate draws keep place, presence and look independent; a luck of 0.6 gives look 3
            // of 4.
            if ((index < 8 || LuckOf(city, index + 20) < 0.8f) && !m_ground.Touches(place, 2)
                && !trodden.Contains(PlotAt(place))
                && all.TrueForAll(building => Vector2.Distance(building.m_pos, place) > ReachOf(building) + 1.4f))
                m_terrain.Countries.Plant(m_fields, new Scenery(SceneryKind.Farmland, 1 + (int)(LuckOf(city, index + 40) * Looks)),
                    new Vector3(place.X, 0, place.Y), 1);
        }
    }
}
