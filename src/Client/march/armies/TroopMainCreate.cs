/*
 * Fills a list for one window from three sources: the marches, the scouts and the caravans. Init
 * sets the kinds and runs Update, which goes through them in order and lets EntriesOf turn each
 * source into entries; the window then reads by index. Entries hold values copied at that moment,
 * so a later change shows only after another Update, which also replaces the entry objects.
 */
using Kind = Client.TroopMainCreateDataType;

namespace Client;

/// <summary>One window's list of the player's marches, the latest first, and of the scouts and caravans that are out.</summary>
public sealed class TroopMainCreate
{
    private readonly List<TroopMainCreateData> m_allDatas = [];
    private Kind[] m_dataTypes = [];

    /// <param name="dataTypes">The kinds to list, in this order; all three without any.</param>
    public void Init(IReadOnlyList<Kind>? dataTypes = null)
    {
        m_dataTypes = dataTypes is { Count: > 0 } ? [.. dataTypes] : [Kind.Troop, Kind.Scout, Kind.Transport];
        Update();
    }

    /// <summary>Builds new entries, none of them grey.</summary>
    public void Update()
    {
        m_allDatas.Clear();
        m_allDatas.AddRange(m_dataTypes.SelectMany(EntriesOf));
        // Marks only the first scout, so one line parts the scouts from what precedes them: with
        // two marches and three scouts, entry 2 gets it. Without scouts Find gives null and
        // nothing is set.
        m_allDatas.Find(entry => entry.type == Kind.Scout)?.isShowLine = true;
    }

    /// <summary>
    /// Forgets the kinds too, so Update alone leaves the list empty until Init runs again.
    /// </summary>
    public void Clear()
    {
        m_allDatas.Clear();
        m_dataTypes = [];
    }

    /// <summary>
    /// Null for an index below zero or past the end.
    /// </summary>
    public TroopMainCreateData? GetData(int index) => m_allDatas.ElementAtOrDefault(index);

    public int GetDataCount() => m_allDatas.Count;

    public void SetGray(bool gray) => m_allDatas.ForEach(entry => entry.isGray = gray);

    /// <summary>The entry of the march in the guide's staged fight.</summary>
    public TroopMainCreateData? CreateGuildFadeData()
    {
        if (GuideFilm3.OwnMarch is { } march)
            return CreateTroopData(march);

        Log.Error("野蛮人战斗未创建");
        return null;
    }

    public long GetSoldiersNum(IReadOnlyDictionary<int, int>? soldiers) => soldiers?.Values.Sum(count => (long)count) ?? 0;

    /// <summary>
    /// GetPlayerArmys follows the order of arrival on the map, so Reverse puts the latest march
    /// first. Caravans take one fixed icon and keep armyStatus 0. An unlisted kind adds nothing.
    /// </summary>
    private IEnumerable<TroopMainCreateData> EntriesOf(Kind kind) => kind switch
    {
        Kind.Troop => Proxy<TroopProxy>().GetPlayerArmys().Select(CreateTroopData).Reverse(),
        Kind.Scout => Proxy<ScoutProxy>().GetAllActiveScounts().Select(scout => new TroopMainCreateData
        {
            type = Kind.Scout,
            objectId = scout.objectId,
            scoutIcon = ScoutProxy.GetScoutIcon(scout.scoutIndex),
            icon = TroopHelp.GetIcon((long)scout.state),
            armyStatus = (long)scout.state,
        }),
        Kind.Transport => Proxy<TransportProxy>().GetAllTransportInfos().Select(caravan => new TroopMainCreateData
        {
            type = Kind.Transport,
            objectId = caravan.objectId,
            scoutIcon = Data.Config.transportIcon,
            icon = TroopHelp.GetIcon((long)ArmyStatus.ATTACK_MARCH),
        }),
        _ => [],
    };

    private TroopMainCreateData CreateTroopData(ArmyLandObjData army)
    {
        // Must come before the reads below, because icon, armyStatus and state all derive from the
        // status.
        army.UpdateArmyStatus();
        var hero = Proxy<HeroProxy>().GetHeroByID(army.mainHeroId);
        return new TroopMainCreateData
        {
            type = Kind.Troop,
            landNodeData = army,
            objectId = army.objectId,
            hero = hero,
            level = hero?.level ?? 0,
            icon = TroopHelp.GetIcon(army.armyStatus),
            armyStatus = army.armyStatus,
            state = TroopHelp.GetTroopState(army.armyStatus),
            soldiersNum = GetSoldiersNum(army.soldiers),
        };
    }
}
