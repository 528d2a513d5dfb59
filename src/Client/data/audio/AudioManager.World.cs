/*
 * Chooses the sounds that depend on the world: ambience, civilization music, age upgrades and
 * clicks on map objects. Ambience has two states, land and city, told apart by one flag that
 * PlayInnerCitySound sets and StopInnerCitySound or ResetEnvironmentBgmState clears; while it is
 * set, the land's ambience is not started. The other methods keep no state: they turn a number or
 * a kind into an AudioEvent and hand it to PlaySound or Play3DSound, which do nothing for an event
 * without a registered name.
 */
namespace Client;

public sealed partial class AudioManager
{
    private const int OtherCivilization = 999;

    /// <summary>
    /// A new civilization needs an entry here, or it gets the music of the last one.
    /// </summary>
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

    /// <summary>Sets the time of day on the listener and starts the ambience anew for it.</summary>
    public void SetTimeSwitch(bool isDay)
    {
        // Set before the ambience is posted again, so that the new start already meets the new
        // time of day.
        Service?.WwSetSwitch("time", isDay ? "day" : "night", DefaultListener);
        if (!m_isInnerCitySoundRegiset)
        {
            Stop3DSound(AudioEvent.AmbOutSide, DefaultListener);
            PlaySound(AudioEvent.AmbOutSide);
        }
        else if (m_curInnerCityObject.Exists())
        {
            // Reached only while the city's object exists; with null, Play3DSound would fall back
            // to the default listener.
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
        // Relies on the five city events having consecutive values: age 1 gives CityLevel1, age 3
        // the second one after it. Another age gives None, yet the flag is still set below, so the
        // land stays silent until the city is left.
        m_curInnerCityEvent = ageType is >= 1 and <= 5 ? AudioEvent.CityLevel1 + (ageType - 1) : AudioEvent.None;
        Play3DSound(m_curInnerCityEvent, city);
        m_isInnerCitySoundRegiset = true;
    }

    public void StopInnerCitySound()
    {
        // Has to come before the reset, which forgets the object the city's sound was posted on.
        // The same end event serves whichever age was playing.
        Stop3DSound(AudioEvent.CitySoundEnd, m_curInnerCityObject);
        ResetEnvironmentBgmState();
        PlaySound(AudioEvent.AmbOutSide);
    }

    public void PlayAgeEffectSound(int newAge)
    {
        // An upgrade is numbered by the age it leads to: 2 gives CityUpgrade12 and 5 the third
        // event after it, so these values must be consecutive too. Age 1 is the start and has no
        // sound.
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
        // On an object isCreate has no effect; it chooses only between the two pieces played
        // without a place.
        if (sceneObject != null)
            Play3DSound(music.Map, sceneObject);
        else
            PlaySound(isCreate ? music.NewPlayer : music.System);
    }

    public void PlayClickMapObjectSoundByType(RssType kind, SceneObject sceneObject, bool isOwn = false) =>
        Play3DSound(ClickSoundOf(kind, isOwn), sceneObject);

    /// <summary>
    /// Ownership matters for troops alone. A kind that is not listed gives None.
    /// </summary>
    private static AudioEvent ClickSoundOf(RssType kind, bool isOwn) => kind switch
    {
        RssType.Troop => isOwn ? AudioEvent.UICheckArmySelf : AudioEvent.UICheckArmyOthers,
        RssType.Monster or RssType.SummonAttackMonster or RssType.SummonConcentrateMonster => AudioEvent.UICheckRobber,
        RssType.Stone or RssType.GuildStone => AudioEvent.UICheckMine,
        RssType.Farmland or RssType.GuildFood or RssType.GuildFoodResCenter => AudioEvent.UICheckFood,
        RssType.Wood or RssType.GuildWood or RssType.GuildWoodResCenter => AudioEvent.UICheckWood,
        RssType.Gold or RssType.GuildGold or RssType.GuildGoldResCenter => AudioEvent.UICheckGold,
        RssType.Gem or RssType.GuildGemResCenter => AudioEvent.UICheckJade,
        RssType.Scouts => AudioEvent.UICheckScout,
        RssType.Village => AudioEvent.UICheckVillage,
        RssType.Cave => AudioEvent.UICheckCave,
        RssType.GuildCenter or RssType.GuildFortress1 or RssType.GuildFortress2 => AudioEvent.UICheckUnionCenter,
        RssType.GuildFlag => AudioEvent.UICheckFlag,
        RssType.Rune => AudioEvent.UICheckRune,
        RssType.CheckPoint or RssType.Checkpoint_1 or RssType.Checkpoint_2 or RssType.Checkpoint_3 => AudioEvent.UICheckCitygate,
        RssType.HolyLand => AudioEvent.UICheckCity,
        RssType.Transport => AudioEvent.UICheckTransportteam,
        RssType.BarbarianCitadel => AudioEvent.UICheckRobbercamp,
        RssType.Guardian => AudioEvent.UICheckGuard,
        RssType.LostTemple => AudioEvent.UICheckLuoyang,
        _ => AudioEvent.None,
    };

    /// <summary>
    /// An unknown number such as 301 gets the entry under 999, which must therefore stay in the
    /// table: the indexer throws if it is missing.
    /// </summary>
    private CivilizationMusic MusicOf(int civilization) =>
        m_music_civilizations.GetValueOrDefault(civilization) ?? m_music_civilizations[OtherCivilization];

    /// <summary>
    /// The four events share one type, so the compiler does not notice if two are swapped in the
    /// table; keep to this order.
    /// </summary>
    private sealed record CivilizationMusic(AudioEvent System, AudioEvent Map, AudioEvent NewPlayer, AudioEvent Hero);
}
