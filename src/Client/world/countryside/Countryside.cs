using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// What people have made of the land: fields around each city, and worn tracks to its neighbours. It is laid out bit by bit, and only
/// around what has come or gone.
/// </summary>
internal sealed class Countryside
{
    /// <summary>Within what distance a city has its fields.</summary>
    private const float Surroundings = 10;

    private const float GrowthSeconds = 0.12f;

    /// <summary>What laying out may take of a frame. A view that moves on has hundreds of buildings come and go at once.</summary>
    private static readonly TimeSpan s_share = TimeSpan.FromMilliseconds(0.1);

    private readonly TerrainManager m_terrain;
    private readonly BlockedGround m_ground = new(Assets.Require<TextAsset>(MapFile.BlockedGround).Bytes);
    private readonly TrackFinder m_finder;
    private readonly Sower m_sower;
    private readonly Parcels m_parcels;

    private readonly Landmarks m_landmarks = new();

    /// <summary>What has come or gone, until the land around it is looked at.</summary>
    private readonly Queue<Landmark> m_news = [];
    private readonly List<Landmark> m_waiting = [];
    private readonly Queue<(Landmark From, Landmark To)> m_unjoined = [];
    private readonly Dictionary<(Vector2 From, Vector2 To), Track> m_tracks = [];
    private readonly Dictionary<Vector2, CityFields> m_fields = [];
    private readonly List<Patch> m_patches = [];

    /// <summary>How many patches each square of ground belongs to, and those that have just come under one.</summary>
    private readonly Dictionary<(int X, int Z), int> m_worked = [];
    private readonly HashSet<(int X, int Z)> m_broken = [];
    private bool m_isStale, m_hasLostWays;
    private double m_lastGrowth;

    public Countryside(TerrainManager terrain)
    {
        var art = new FarmlandArt(terrain.Countries);
        (m_terrain, m_finder, m_sower) = (terrain, new TrackFinder(art, m_ground), new Sower(art));
        var root = new SceneObject("Countryside");
        root.SetParent(terrain.Object);
        m_parcels = new Parcels(root, art);
    }

    public void Add(string id, Vector2 place, bool isCity)
    {
        if (m_landmarks.Find(id)?.Place == place)
            return;

        Remove(id);
        if (m_landmarks.Add(id, place, isCity) is { IsSeen: true } landmark)
            m_news.Enqueue(landmark);
    }

    /// <summary>Its fields and tracks grow over.</summary>
    public void Remove(string id)
    {
        if (m_landmarks.Find(id) is { IsSeen: true } landmark)
            m_news.Enqueue(landmark);
        m_landmarks.Remove(id);
    }

    public void Clear()
    {
        m_landmarks.Clear();
        m_news.Clear();
        m_waiting.Clear();
        m_unjoined.Clear();
        m_tracks.Clear();
        m_fields.Clear();
        m_isStale = true;
    }

    /// <summary>Whether people work or walk there, so that no undergrowth grows.</summary>
    public bool Covers(Vector2 point) => m_worked.ContainsKey(Patch.SquareOf(point));

    /// <summary>A few times a second everything grows a little. The frames between lay out what has changed.</summary>
    public void Update()
    {
        var seconds = (float)(Time.Now - m_lastGrowth);
        if (seconds is < 0 or >= GrowthSeconds)
        {
            m_lastGrowth = Time.Now;
            Grow(seconds);
        }
        else
        {
            m_parcels.ShowNext();
            FollowFog();
            var start = Stopwatch.GetTimestamp();
            while (LayOutNext() && Stopwatch.GetElapsedTime(start) < s_share)
                continue;
        }

        m_parcels.FollowZoom();
    }

    private static (Vector2 From, Vector2 To) KeyOf(Vector2 one, Vector2 other) =>
        (one.X, one.Y).CompareTo((other.X, other.Y)) < 0 ? (one, other) : (other, one);

    private void TakeIn(Landmark landmark)
    {
        if (landmark.IsSeen)
        {
            Appear(landmark);
            return;
        }

        foreach (var patch in PatchesOf(landmark.Place))
            patch.IsLeft = true;
        LookAround(landmark.Place);
    }

    private void FollowFog()
    {
        if (m_landmarks.NextChanged() is not { } changed)
            return;

        changed.IsSeen = !changed.IsSeen;
        if (changed.IsSeen)
            Appear(changed);
        else
            Hide(changed);
    }

    /// <returns>False if there is nothing left to do.</returns>
    private bool LayOutNext()
    {
        if (m_news.TryDequeue(out var landmark))
        {
            TakeIn(landmark);
        }
        else if (m_unjoined.TryDequeue(out var ends))
        {
            Join(ends.From, ends.To);
        }
        else if (m_waiting.Count > 0)
        {
            var city = TakeNearest();
            city.IsWaiting = false;
            if (city.IsSeen)
                LayOut(city);
        }
        else
        {
            return false;
        }

        return true;
    }

    /// <summary>Whoever knows the whole kingdom sees his own fields first.</summary>
    private Landmark TakeNearest()
    {
        var (centre, nearest) = (WorldMainCamera.Instance?.viewCenter ?? Vector2.Zero, 0);
        for (var i = 1; i < m_waiting.Count; i++)
        {
            if (Vector2.DistanceSquared(m_waiting[i].Place, centre) < Vector2.DistanceSquared(m_waiting[nearest].Place, centre))
                nearest = i;
        }

        var city = m_waiting[nearest];
        m_waiting.RemoveAt(nearest);
        return city;
    }

    private void Appear(Landmark landmark)
    {
        // Whatever leads past finds another way.
        foreach (var (ends, track) in m_tracks)
        {
            if (ends.From != landmark.Place && ends.To != landmark.Place && track.IsNear(landmark.Place, landmark.Reach))
                m_tracks.Remove(ends);
        }

        m_isStale = true;
        LookAround(landmark.Place);
    }

    /// <summary>Fog has closed over it, and nothing may tell of it.</summary>
    private void Hide(Landmark landmark)
    {
        m_fields.Remove(landmark.Place);
        foreach (var ends in m_tracks.Keys.Where(ends => ends.From == landmark.Place || ends.To == landmark.Place))
            m_tracks.Remove(ends);
        m_isStale = true;
        LookAround(landmark.Place);
    }

    private void LookAround(Vector2 place)
    {
        if (m_hasLostWays)
        {
            m_hasLostWays = false;
            foreach (var (ends, track) in m_tracks)
            {
                if (!track.IsFound)
                    m_tracks.Remove(ends);
            }
        }

        foreach (var city in m_landmarks.CitiesNear(place))
            Wait(city);
    }

    private void Wait(Landmark city)
    {
        if (city.IsWaiting)
            return;

        city.IsWaiting = true;
        m_waiting.Add(city);
    }

    private IEnumerable<Patch> PatchesOf(Vector2 place) =>
        m_tracks.Where(track => track.Key.From == place || track.Key.To == place).Select(track => track.Value.Patch)
            .Concat(m_fields.GetValueOrDefault(place)?.Patches ?? []);

    private void LayOut(Landmark city)
    {
        var joined = m_landmarks.JoinedTo(city).ToDictionary(other => KeyOf(city.Place, other.Place));
        foreach (var (ends, track) in m_tracks)
        {
            if (ends.From == city.Place || ends.To == city.Place)
                track.Patch.IsLeft = !joined.ContainsKey(ends);
        }

        m_isStale = true;
        foreach (var (ends, other) in joined)
        {
            if (!m_tracks.ContainsKey(ends))
                m_unjoined.Enqueue((city, other));
        }

        // Fields come after the tracks.
        if (m_unjoined.Count > 0)
        {
            Wait(city);
            return;
        }

        if (!m_fields.TryGetValue(city.Place, out var fields))
            m_fields[city.Place] = fields = new CityFields(city.Place);
        var others = m_landmarks.Near(city.Place, 2 * Surroundings).Where(each => each != city).ToArray();
        var tracks = m_tracks.Values.Where(track => track.IsNear(city.Place, Surroundings)).ToArray();
        if (!fields.Sow(m_sower, plot => IsFree(plot, city, others, tracks)))
            Wait(city);
    }

    /// <summary>Whoever has fields where the track runs looks after them.</summary>
    private void Join(Landmark from, Landmark to)
    {
        var ends = KeyOf(from.Place, to.Place);
        if (!from.IsSeen || !to.IsSeen || m_tracks.ContainsKey(ends))
            return;

        var track = m_tracks[ends] = m_finder.Find(from, to, m_landmarks);
        m_hasLostWays |= !track.IsFound;
        foreach (var city in m_landmarks.CitiesNear(from.Place).Where(each => track.IsNear(each.Place, Surroundings)))
            Wait(city);
        m_isStale = true;
    }

    private bool IsFree(Plot plot, Landmark city, Landmark[] others, Track[] tracks) =>
        !m_ground.Touches(plot.Middle, plot.Radius)
        && !Array.Exists(others, other => plot.Contains(other.Place, other.Reach))
        && !Array.Exists(tracks, track => track.Crosses(plot))
        && plot.Corners.All(corner => Array.TrueForAll(others, other =>
            !other.IsCity || Vector2.Distance(corner, other.Place) > Vector2.Distance(corner, city.Place)));

    private void Grow(float seconds)
    {
        if (m_isStale)
            Gather();

        var isGone = false;
        foreach (var patch in m_patches)
        {
            if (patch.Grow(seconds))
                m_parcels.Refresh(patch);
            isGone |= patch.IsGone;
        }

        if (isGone)
            Forget();
    }

    private void Gather()
    {
        m_isStale = false;
        foreach (var track in m_tracks.Values)
            Keep(track.Patch);
        foreach (var patch in m_fields.Values.SelectMany(fields => fields.Patches))
            Keep(patch);
        m_patches.RemoveAll(IsDropped);
        if (m_broken.Count > 0)
            m_terrain.ClearUndergrowth(place => m_broken.Contains(Patch.SquareOf(place.XZ())));
        m_broken.Clear();

        void Keep(Patch patch)
        {
            patch.IsKept = true;
            if (patch.IsShown)
                return;

            patch.IsShown = true;
            m_patches.Add(patch);
            m_parcels.Add(patch);
            foreach (var square in patch.Squares)
            {
                if (CollectionsMarshal.GetValueRefOrAddDefault(m_worked, square, out _)++ == 0)
                    m_broken.Add(square);
            }
        }

        bool IsDropped(Patch patch)
        {
            if (patch.IsKept)
                return patch.IsKept = false;

            m_parcels.Remove(patch);
            foreach (var square in patch.Squares)
            {
                if (--CollectionsMarshal.GetValueRefOrAddDefault(m_worked, square, out _) == 0)
                    m_worked.Remove(square);
            }

            return true;
        }
    }

    /// <summary>Where a track has grown over, there may be fields again.</summary>
    private void Forget()
    {
        foreach (var (ends, track) in m_tracks)
        {
            if (!track.Patch.IsGone)
                continue;

            m_tracks.Remove(ends);
            LookAround(ends.From);
        }

        foreach (var (city, fields) in m_fields)
        {
            if (fields.Patches.All(patch => patch.IsGone))
                m_fields.Remove(city);
        }

        m_isStale = true;
    }
}
