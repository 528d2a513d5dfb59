/*
 * Keeps the patches for tracks and fields in step with the landmarks that are known. News changes
 * the landmarks and marks the cities around them; laying out then joins the marked cities by
 * tracks and sows the fields that this affects. Forgetting removes patches that are gone and may
 * mark cities again, so laying out has to follow it as well as news. The two sets of marked cities
 * carry the work from one step to the next.
 */
namespace Client;

/// <summary>Lays out the fields of the cities and the tracks to their neighbours, and only around what there is news of.</summary>
internal sealed class Surveyor(FarmlandArt art, BlockedGround ground, Pools pools, Woods woods)
{
    /// <summary>Within what distance a city has its fields.</summary>
    private const float Surroundings = 10;

    private readonly TrackFinder m_finder = new(art, ground, pools);
    private readonly Sower m_sower = new(art);
    private readonly Landmarks m_landmarks = new();
    private readonly Dictionary<(Landmark From, Landmark To), Track> m_tracks = [];
    private readonly Dictionary<Landmark, CityFields> m_fields = [];

    /// <summary>The ground where something has stood. Tracks lead round it until it has grown over, or the view shows it again.</summary>
    private readonly Dictionary<Landmark, Patch> m_ruins = [];

    /// <summary>The cities whose tracks may have changed, and those whose fields may.</summary>
    private readonly HashSet<Landmark> m_unjoined = [], m_unsown = [];

    public bool IsDone => m_unjoined.Count + m_unsown.Count == 0;

    public IEnumerable<Patch> Patches =>
        m_tracks.Values.Select(track => track.Patch).Concat(m_fields.Values.SelectMany(fields => fields.Patches)).Concat(m_ruins.Values);

    public void Take(News news)
    {
        var landmark = news.Landmark;
        switch (news.What)
        {
            case News.Kind.Appears:
                m_landmarks.Add(landmark);
                m_ruins.Remove(landmark);
                // A track that ends here may come close; others that now run too near are dropped
                // and sought again.
                GiveUp((ends, track) => !Joins(ends, landmark) && track.IsNear(landmark.Place, landmark.Reach + TrackFinder.Shoulder));
                break;
            case News.Kind.Leaves:
                m_landmarks.Remove(landmark);
                // What belonged to it is only marked as left and stays in the dictionaries, still
                // keeping new fields off its tracks, until it is gone.
                foreach (var patch in PatchesOf(landmark))
                    patch.IsLeft = true;
                m_ruins[landmark] = Patch.Ruin(landmark.Place);
                break;
            default:
                m_landmarks.Remove(landmark);
                m_fields.Remove(landmark);
                // Here nothing is left to fade: its own tracks go at once, and so do those that
                // had to avoid it.
                GiveUp((ends, track) => Joins(ends, landmark) || track.Avoids(landmark));
                break;
        }

        m_unjoined.UnionWith(
            m_landmarks.CitiesNear(landmark.Place, landmark.IsCity ? Landmarks.FarthestCity : Landmarks.FarthestOther));
    }

    public void LayOut()
    {
        // A marked city may have left since, so it is checked again. Joining adds to the unsown
        // set, which is why that set is worked through second; it must not add to the set being
        // walked here.
        foreach (var city in m_unjoined.Where(m_landmarks.HasCity))
            Join(city);
        m_unjoined.Clear();

        // Fields come after the tracks.
        foreach (var city in m_unsown.Where(m_landmarks.HasCity))
            Sow(city);
        m_unsown.Clear();
    }

    /// <summary>
    /// Drops what has grown over. Where a track was, there may be fields again, and what has led round something may run straight.
    /// </summary>
    public void Forget()
    {
        foreach (var (landmark, ruin) in m_ruins)
        {
            // Removing entries during the walk is allowed for a dictionary, adding is not. Giving
            // up tracks touches other collections only.
            if (ruin.IsGone && m_ruins.Remove(landmark))
                GiveUp((_, track) => track.Avoids(landmark));
        }

        foreach (var (ends, track) in m_tracks)
        {
            if (!track.Patch.IsGone)
                continue;

            m_tracks.Remove(ends);
            SowAlong(track);
        }

        foreach (var (city, fields) in m_fields)
        {
            // This also holds for a city without a single patch; its entry is made anew when it is
            // next sown.
            if (fields.Patches.All(patch => patch.IsGone))
                m_fields.Remove(city);
        }
    }

    private static bool Joins((Landmark From, Landmark To) ends, Landmark landmark) => ends.From == landmark || ends.To == landmark;

    /// <summary>
    /// Orders by X, then by Y, so both cities arrive at the same key and share one track. Places
    /// (3, 5) and (3, 2) give (3, 2) first from either side.
    /// </summary>
    private static (Landmark From, Landmark To) EndsOf(Landmark one, Landmark other) =>
        (one.Place.X, one.Place.Y).CompareTo((other.Place.X, other.Place.Y)) < 0 ? (one, other) : (other, one);

    private IEnumerable<Patch> PatchesOf(Landmark landmark) =>
        m_tracks.Where(track => Joins(track.Key, landmark)).Select(track => track.Value.Patch)
            .Concat(m_fields.GetValueOrDefault(landmark)?.Patches ?? []);

    /// <summary>Their ends are joined anew, if they still should be.</summary>
    private void GiveUp(Func<(Landmark From, Landmark To), Track, bool> which)
    {
        foreach (var (ends, track) in m_tracks)
        {
            if (!which(ends, track))
                continue;

            m_tracks.Remove(ends);
            m_unjoined.Add(ends.From);
            m_unjoined.Add(ends.To);
            SowAlong(track);
        }
    }

    private void Join(Landmark city)
    {
        m_unsown.Add(city);
        var joined = m_landmarks.JoinedTo(city).Select(other => EndsOf(city, other)).ToHashSet();
        foreach (var (ends, track) in m_tracks)
        {
            // Works both ways: a track marked as left is taken back into use if its ends are to be
            // joined again.
            if (Joins(ends, city))
                track.Patch.IsLeft = !joined.Contains(ends);
        }

        // A search that finds no way is stored too, as a track without points, so it isn't
        // repeated until that track is given up.
        foreach (var ends in joined.Where(ends => !m_tracks.ContainsKey(ends)))
            SowAlong(m_tracks[ends] = m_finder.Find(ends.From, ends.To, m_landmarks));
    }

    /// <summary>Whoever has fields where the track runs looks after them.</summary>
    private void SowAlong(Track track) =>
        m_unsown.UnionWith(m_landmarks.CitiesNear(track.Patch.Place, Landmarks.FarthestCity)
            .Where(city => track.IsNear(city.Place, Surroundings)));

    private void Sow(Landmark city)
    {
        if (!m_fields.TryGetValue(city, out var fields))
            m_fields[city] = fields = new CityFields(city.Place);
        // Twice the distance is enough: a corner 9 from this city is at least 12 from a city 21
        // away, and so nearer to this one.
        var others = m_landmarks.Near(city.Place, 2 * Surroundings).Where(each => each != city).ToArray();
        var tracks = m_tracks.Values.Where(track => track.IsNear(city.Place, Surroundings)).ToArray();
        fields.Sow(m_sower, plot => IsFree(plot, city, others, tracks));
    }

    /// <summary>
    /// Every corner must be strictly nearer to this city than to any other, so neighbours can't
    /// claim the same ground; a corner 6 from both is refused to both. Landmarks that aren't cities
    /// only keep their own reach free.
    /// </summary>
    private bool IsFree(Plot plot, Landmark city, Landmark[] others, Track[] tracks) =>
        !ground.Touches(plot.Middle, plot.Radius)
        && !Array.Exists(others, other => plot.Contains(other.Place, other.Reach))
        && !Array.Exists(tracks, track => track.Crosses(plot))
        && !pools.Touch(plot)
        && !woods.Hide(plot, city.Place)
        && plot.Corners.All(corner => Array.TrueForAll(others, other =>
            !other.IsCity || Vector2.Distance(corner, other.Place) > Vector2.Distance(corner, city.Place)));
}
