/*
 * Tells the audio manager when a city comes into view and when the land is heard again.
 * CheckShowCountryBgm remembers the city in m_curCity, and StopAmbience does nothing until that
 * has happened. StopCountryBgm only forgets the city and silences nothing, so StopAmbience has to
 * be called before it.
 */
namespace Client;

/// <summary>The ambience of the city in view, and the motif of another player's civilisation.</summary>
internal sealed class CitySounds
{
    private const double MotifPause = 180;

    /// <summary>When each city's motif last began, by its entity.</summary>
    private readonly Dictionary<long, double> m_objectTimeRecord = [];

    private CityObjData? m_curCity;

    private static AudioManager Audio => AudioManager.Instance;

    private static bool IsOnWorldMap => GameModeManager.Instance.CurGameMode == GameModeType.World;

    public static void OnDayNightChange(bool isDay)
    {
        if (!IsOnWorldMap || UI.s_expeditionFight.IsOpen)
            return;

        Audio.SetTimeState(isDay);
        Audio.SetTimeSwitch(isDay);
    }

    public void CheckShowCountryBgm(long rid)
    {
        if (Proxy<CityBuildingProxy>().GetCityObjData(rid) is not { go: { } root, castleLandObjData: { } castle } city)
            return;

        // Remembered even when the view test below fails, so StopAmbience can act on a city whose
        // sound was not started here.
        m_curCity = city;
        if (!Global<GlobalViewLevelMediator>().IsCityInView(rid))
            return;

        // The rid is tested first, so the player's own city never enters the motif record.
        if (rid != Proxy<PlayerProxy>().Rid && CheckIsPlay3DSound(city.objectId))
            Audio.PlayCivilizationSound(castle.cityCountry, root);
        if (!IsOnWorldMap)
            return;

        Audio.SetCityViewState(true);
        Audio.PlayInnerCitySound((int)city.AgeType, root);
    }

    /// <summary>The land is heard again.</summary>
    public void StopAmbience()
    {
        if (m_curCity == null || !IsOnWorldMap)
            return;

        Audio.SetCityViewState(false);
        Audio.StopInnerCitySound();
    }

    public void StopCountryBgm() => m_curCity = null;

    private bool CheckIsPlay3DSound(long objectId)
    {
        if (m_objectTimeRecord.TryGetValue(objectId, out var last) && Time.RealNow - last < MotifPause)
            return false;

        // Written only when the motif may play; refused calls do not lengthen the pause.
        m_objectTimeRecord[objectId] = Time.RealNow;
        return true;
    }
}
