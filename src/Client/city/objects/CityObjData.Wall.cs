namespace Client;

/// <summary>What a city or a building shows of a fight. A wall smokes while its city is attacked.</summary>
public enum FireState
{
    NONE,
    FIRED,
    SMOKE,
}

// The wall's damage and the city's fire. Times are server seconds.
public sealed partial class CityObjData
{
    public FireState fireState;

    /// <summary>What the effect over the whole city shows.</summary>
    public FireState fireobjState;

    public bool fireLoading;
    public bool isPlayingFireSound;

    /// <summary>Holds the effect over the whole city.</summary>
    public SceneObject? transform_effect;

    /// <summary>From when the wall can be repaired again.</summary>
    public long serviceTime;

    private long m_lostHp;
    private long m_lastRefreshTime;

    /// <summary>The durability that the wall has lost. It grows while the city burns, without a limit.</summary>
    public long lostHp
    {
        get
        {
            var until = Math.Min(ServerNow, EndBurnTime);
            return m_lostHp + (Math.Max(0, until - m_lastRefreshTime) * Data.Config.cityWallBurnDurability);
        }
        set => (m_lostHp, m_lastRefreshTime) = (value, ServerNow);
    }

    public bool isLostHp => lostHp != 0;

    public long BeginBurnTime { get; set; }

    public long EndBurnTime
    {
        get;
        set
        {
            // What has burnt so far stays lost, and the time before a new fire costs nothing.
            (m_lostHp, m_lastRefreshTime) = (lostHp, ServerNow);
            var hasChanged = field != value;
            field = value;
            CheckFireState();
            if (hasChanged)
                Notify(CmdConstant.CityBeginBurnTimeChange, rid);
        }
    }

    public bool IsInFire() => ServerNow < EndBurnTime;

    public void CheckFireState() => fireState = IsInFire() ? FireState.FIRED : FireState.NONE;
}
