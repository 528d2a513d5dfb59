namespace Client;

/// <summary>What a city's wall has lost, and until when it loses more. Times are server seconds.</summary>
internal sealed class WallDamage
{
    private long m_lostHp;
    private long m_lastRefreshTime;

    /// <summary>The durability that the wall has lost. It grows while the city burns, without a limit.</summary>
    public long Lost
    {
        get
        {
            var until = Math.Min(ServerNow, BurnsUntil);
            return m_lostHp + (Math.Max(0, until - m_lastRefreshTime) * Data.Config.cityWallBurnDurability);
        }
        set => (m_lostHp, m_lastRefreshTime) = (value, ServerNow);
    }

    public long BurnsUntil
    {
        get;
        set
        {
            // What has burnt so far stays lost, and the time before a new fire costs nothing.
            (m_lostHp, m_lastRefreshTime) = (Lost, ServerNow);
            field = value;
        }
    }
}
