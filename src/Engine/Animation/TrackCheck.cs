namespace Engine;

/// <summary>
/// Joins the tracks of clips to the templates that play them. In play a track without a target is passed over, because templates share
/// clips; one that has a target on none of them is badly written. So is an event whose method none of them has.
/// </summary>
internal sealed class TrackCheck
{
    private readonly Dictionary<Track, bool> _isBound = [];
    private readonly Dictionary<ClipEvent, bool> _isHeard = [];
    private readonly HashSet<string> _faults = [];

    public IEnumerable<string> Faults =>
    [
        .. _faults,
        .. from track in _isBound
           where !track.Value
           select $"{track.Key.Place}: no template that plays this clip has \"{track.Key}\".",
        .. from sent in _isHeard
           where !sent.Value
           select $"{sent.Key.Place}: no object that plays this clip has the method \"{sent.Key.Method}\".",
    ];

    public void Add(SceneObject root)
    {
        foreach (var player in root.GetAllInChildren<Animator>(includeInactive: true))
            Bind(player.Object, player.Clips);
        foreach (var player in root.GetAllInChildren<Animation>(includeInactive: true))
            Bind(player.Object, player.Clips);
    }

    private void Bind(SceneObject player, ClipSet? clips)
    {
        foreach (var sent in clips?.Clips.SelectMany(clip => clip.Events) ?? [])
            _isHeard[sent] = _isHeard.GetValueOrDefault(sent) || sent.IsHeardBy(player);

        foreach (var track in clips?.Clips.SelectMany(clip => clip.Tracks) ?? [])
        {
            try
            {
                _isBound[track] = TrackBinding.Find(player, track).Target != null || _isBound.GetValueOrDefault(track);
            }
            catch (FormatException fault)
            {
                _faults.Add($"{track.Place}: {fault.Message}");
                _isBound[track] = true;
            }
        }
    }
}
