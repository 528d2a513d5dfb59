namespace Client;

/// <summary>The wind high above the map, and the music of a pass or a holy land that comes into view in peace.</summary>
internal sealed class MapMusic
{
    private const float PauseSeconds = 180;

    private readonly HashSet<LandObjDataBase> m_places = [];

    /// <summary>When each place's music last began, in real time.</summary>
    private readonly Dictionary<long, double> m_objectTimeRecord = [];
    private bool m_isSkyHigh;

    /// <summary>The place whose music is playing, until other music takes over.</summary>
    private LandObjDataBase? m_heard;

    /// <summary>A place has appeared since the last look, perhaps where the camera rests.</summary>
    public bool HasNewPlace { get; private set; }

    public void Add(LandObjDataBase place) => HasNewPlace |= m_places.Add(place);

    public void Remove(LandObjDataBase place)
    {
        m_places.Remove(place);
        if (m_heard == place)
            GoOnAsBefore();
    }

    public void Clear()
    {
        m_places.Clear();
        if (m_heard != null)
            GoOnAsBefore();
    }

    public void Follow(MapViewLevel level)
    {
        if (level >= MapViewLevel.Strategic && !m_isSkyHigh)
            AudioManager.Instance.PlaySound(AudioEvent.AmbSkyhigh);
        else if (level < MapViewLevel.Strategic && m_isSkyHigh)
            AudioManager.Instance.PlayEnvironmentBgm();
        m_isSkyHigh = level >= MapViewLevel.Strategic;
        HasNewPlace = false;

        foreach (var place in m_places)
        {
            var wasSeen = place.PlayBgm;
            place.PlayBgm = level <= MapViewLevel.Tactical && place.gameobject.Exists()
                && Common.IsInViewPort2DS(null, place.objectPos.X, place.objectPos.Y);
            if (place is not { PlayBgm: true, objectType: RssType.CheckPoint or RssType.HolyLand } || wasSeen
                || WorldMapLogicMgr.Instance.TroopMgr?.CheckHaveTroopAtkMe() == true || !TakeTurn(place.objectId))
                continue;

            var music = place.objectType == RssType.CheckPoint ? AudioEvent.World_music_stage : AudioEvent.World_music_bigbuilding;
            m_heard = place;
            var name = AudioManager.Instance.GetAudioEventName(music, isStart: true);
            AudioManager.Instance.PlayEvent(name, place.gameobject, () => OnEnded(place));
        }

        if (m_heard is { PlayBgm: false })
            GoOnAsBefore();
    }

    private void OnEnded(LandObjDataBase place)
    {
        if (m_heard != place)
            return;

        // If the place still stands, other music has taken over.
        if (place.gameobject.Exists())
            m_heard = null;
        else
            GoOnAsBefore();
    }

    private void GoOnAsBefore()
    {
        m_heard = null;
        AudioManager.Instance.PlaySound(AudioEvent.MusicCity);
    }

    private bool TakeTurn(long objectId)
    {
        if (m_objectTimeRecord.TryGetValue(objectId, out var last) && Time.RealNow - last < PauseSeconds)
            return false;

        m_objectTimeRecord[objectId] = Time.RealNow;
        return true;
    }
}
