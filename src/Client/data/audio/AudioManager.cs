namespace Client;

/// <summary>The game's one entry to sound. It posts events and sets states; which music they bring is written in the bank.</summary>
public sealed class AudioManager : TSingleton<AudioManager>
{
    public const string MainSoundBank = "global";
    public const string StartEvent = "start";
    public const string LoginCompleteEvent = "logincomplete";

    /// <summary>The preferences that hold the two volumes, each from 0 to 1.</summary>
    public const string MusicVolumeKey = "BGMVolume", EffectVolumeKey = "SfxVolume";

    private const string ListenerTag = "SoundListener";
    private const float ZoomUnit = 399.9f;

    private const int OtherCivilization = 999;

    private readonly Dictionary<AudioEvent, string> m_startEvent = [];
    private readonly Dictionary<AudioEvent, string> m_endEvent = [];
    private SceneObject? m_defaultListener;

    private readonly Dictionary<int, CivilizationMusic> m_music_civilizations = new()
    {
        [101] = new(AudioEvent.MusicSysWei, AudioEvent.MusicWeiMap, AudioEvent.MusicWeiNew, AudioEvent.MusicWei),
        [201] = new(AudioEvent.MusicSysShu, AudioEvent.MusicShuMap, AudioEvent.MusicShuNew, AudioEvent.MusicShu),
        [501] = new(AudioEvent.MusicSysWu, AudioEvent.MusicWuMap, AudioEvent.MusicWuNew, AudioEvent.MusicWu),
        [OtherCivilization] = new(AudioEvent.MusicSysQita, AudioEvent.MusicQitaMap, AudioEvent.MusicQitaNew, AudioEvent.MusicQita),
    };

    private bool m_isInnerCitySoundRegiset;
    private AudioEvent m_curInnerCityEvent;
    private SceneObject? m_curInnerCityObject;

    /// <summary>The object on which sounds without a place are posted.</summary>
    public SceneObject DefaultListener =>
        m_defaultListener = m_defaultListener.OrNull() ?? Scene.FindWithTag(ListenerTag) ?? CreateListener();

    private static IAudioService? Service => CoreUtils.audioService;

    /// <summary>Loads the main bank, then starts the music of the loading screen at the stored volumes.</summary>
    public void LoadMainBank() => Service?.LoadBank(MainSoundBank, () =>
    {
        PlaySound(StartEvent);
        SetMusicVolume(Preferences.GetFloat(MusicVolumeKey, 1) * 100);
        SetSEVolume(Preferences.GetFloat(EffectVolumeKey, 1) * 100);
    });

    public void PlaySound(AudioEvent sound)
    {
        if (m_startEvent.TryGetValue(sound, out var name))
            PlaySound(name);
    }

    public void PlaySound(string eventName) => PlayEvent(eventName);

    public void StopSound(AudioEvent sound)
    {
        if (m_endEvent.TryGetValue(sound, out var name))
            StopSound(name);
    }

    /// <param name="eventName">The name of an event that stops a sound.</param>
    public void StopSound(string eventName) => PlayEvent(eventName);

    public void PlayEvent(string eventName, SceneObject? sceneObject = null, Action? callback = null) =>
        Service?.WwPlayEvent(eventName, sceneObject ?? DefaultListener, callback);

    /// <inheritdoc cref="Play3DSound(string, SceneObject?, bool, bool)"/>
    public bool Play3DSound(AudioEvent sound, SceneObject? sceneObject, bool keepOne = false, bool unregister = false) =>
        m_startEvent.TryGetValue(sound, out var name) && Play3DSound(name, sceneObject, keepOne, unregister);

    /// <summary>Plays on an object: with "keep one" only if it is not registered yet, with "unregister" freeing it at the end.</summary>
    /// <returns>Whether the event was posted.</returns>
    public bool Play3DSound(string eventName, SceneObject? sceneObject, bool keepOne = false, bool unregister = false)
    {
        var source = sceneObject ?? DefaultListener;
        if (keepOne && IsRegistered(source))
            return false;

        // By the end a pooled object may be out again as another thing, whose sounds must go on.
        var use = new Handle(source);
        PlayEvent(eventName, source, () =>
        {
            if (unregister && !use.IsMissing)
                Audio.Unregister(source);
        });
        return true;
    }

    public void Stop3DSound(AudioEvent sound, SceneObject? sceneObject, bool unregister = false)
    {
        if (m_endEvent.TryGetValue(sound, out var name) && IsRegistered(sceneObject ?? DefaultListener))
            Stop3DSound(name, sceneObject, unregister);
    }

    public void Stop3DSound(string eventName, SceneObject? sceneObject, bool unregister = false) =>
        Play3DSound(eventName, sceneObject, keepOne: false, unregister);

    public string GetAudioEventName(AudioEvent sound, bool isStart)
    {
        if ((isStart ? m_startEvent : m_endEvent).TryGetValue(sound, out var name))
            return name;
        Log.Error("the event is unregister,please register in AudioManager");
        return "";
    }

    public void SetState(string stateGroup, string state) => Service?.WwSetState(stateGroup, state);

    public void SetTimeState(bool isDay) => SetState("time", isDay ? "day" : "night");

    public void SetCityViewState(bool inCity) => SetState("cityornot", inCity ? "incity" : "outside");

    public void SetMapZoomRTPC(float distance, bool reset = false) => Service?.WwSetRTPCValue("zoom", reset ? 100 : distance / ZoomUnit);

    public void SendBattleTroopRTPC(int troops) => Service?.WwSetRTPCValue("team_quantity", troops);

    /// <param name="volume">From 0 to 100.</param>
    public void SetMusicVolume(float volume) => Service?.WwSetRTPCValue("musicvolume", volume);

    /// <param name="volume">From 0 to 100.</param>
    public void SetSEVolume(float volume) => Service?.WwSetRTPCValue("fxvolume", volume);

    /// <summary>Sets the time of day on the listener and starts the ambience anew for it.</summary>
    public void SetTimeSwitch(bool isDay)
    {
        Service?.WwSetSwitch("time", isDay ? "day" : "night", DefaultListener);
        if (!m_isInnerCitySoundRegiset)
        {
            Stop3DSound(AudioEvent.AmbOutSide, DefaultListener);
            PlaySound(AudioEvent.AmbOutSide);
        }
        else if (m_curInnerCityObject.Exists())
        {
            Play3DSound(m_curInnerCityEvent, m_curInnerCityObject);
        }
    }

    /// <summary>Makes sure that the land can be heard, unless a city's ambience has taken over.</summary>
    public void PlayEnvironmentBgm()
    {
        if (!m_isInnerCitySoundRegiset)
            PlaySound(AudioEvent.AmbOutSide);
    }

    /// <summary>Forgets the city of an earlier login, whose ambience has ended with its object.</summary>
    public void ResetEnvironmentBgmState() =>
        (m_isInnerCitySoundRegiset, m_curInnerCityEvent, m_curInnerCityObject) = (false, AudioEvent.None, null);

    /// <summary>Changes from the ambience of the land to that of a city of age 1 to 5, unless a city's is running.</summary>
    public void PlayInnerCitySound(int ageType, SceneObject city)
    {
        if (m_isInnerCitySoundRegiset)
            return;

        Stop3DSound(AudioEvent.AmbOutSide, DefaultListener);
        m_curInnerCityObject = city;
        m_curInnerCityEvent = ageType is >= 1 and <= 5 ? AudioEvent.CityLevel1 + (ageType - 1) : AudioEvent.None;
        Play3DSound(m_curInnerCityEvent, city);
        m_isInnerCitySoundRegiset = true;
    }

    public void StopInnerCitySound()
    {
        Stop3DSound(AudioEvent.CitySoundEnd, m_curInnerCityObject);
        ResetEnvironmentBgmState();
        PlaySound(AudioEvent.AmbOutSide);
    }

    public void PlayAgeEffectSound(int newAge)
    {
        if (newAge is >= 2 and <= 5)
            PlaySound(AudioEvent.CityUpgrade12 + (newAge - 2));
    }

    public void PlayHeroCivilizationBgm(int civilization)
    {
        if (civilization > 0)
            PlaySound(MusicOf(civilization).Hero);
    }

    /// <summary>With an object, the motif of a city on the map; without, the music of the player's own or of a choice.</summary>
    public void PlayCivilizationSound(int civilization, SceneObject? sceneObject = null, bool isCreate = false)
    {
        if (civilization < 1)
            return;

        var music = MusicOf(civilization);
        if (sceneObject != null)
            Play3DSound(music.Map, sceneObject);
        else
            PlaySound(isCreate ? music.NewPlayer : music.System);
    }

    public void PlayClickMapObjectSoundByType(RssType kind, SceneObject sceneObject, bool isOwn = false) =>
        Play3DSound(isOwn && kind == RssType.Troop ? AudioEvent.UICheckArmySelf : MapKind.Of(kind).Sound, sceneObject);

    protected override void Init() => AudioEventRegister.Register((sound, start, end) =>
    {
        if (start.Length > 0)
            m_startEvent[sound] = start;
        if (end.Length > 0)
            m_endEvent[sound] = end;
    });

    private static bool IsRegistered(SceneObject sceneObject) => Service?.WwIsRegisterSceneObject(sceneObject) == true;

    private static SceneObject CreateListener()
    {
        var listener = new SceneObject(ListenerTag, Scene.FindWithTag(Camera.MainTag))
        {
            Tag = ListenerTag,
            LocalPosition = new Vector3(0, 0, 13),
            Rotation = Quaternion.Identity,
        };
        listener.Add<SoundListener>();
        return listener;
    }

    private CivilizationMusic MusicOf(int civilization) =>
        m_music_civilizations.GetValueOrDefault(civilization) ?? m_music_civilizations[OtherCivilization];

    private sealed record CivilizationMusic(AudioEvent System, AudioEvent Map, AudioEvent NewPlayer, AudioEvent Hero);
}
