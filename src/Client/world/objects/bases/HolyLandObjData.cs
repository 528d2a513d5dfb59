namespace Client;

/// <summary>A temple or a pass, which alliances take from each other.</summary>
public abstract class HolyLandObjData : TerritoryLandObjData
{
    /// <summary>The values of <see cref="holyLandStatus"/>.</summary>
    public const int NotOpen = 0, FirstProtection = 1, NeverTaken = 2, Contested = 3, Protected = 4;

    /// <summary>The server's state; 0 until the place opens.</summary>
    public int status;

    /// <summary>The end of that state, in server seconds.</summary>
    public long finishTime;
    public bool isActive, isCaptured;
    public long lastGuildId;

    /// <summary>The state as windows and marks show it.</summary>
    public abstract int holyLandStatus { get; }

    public long holyLandFinishTime => finishTime;

    public string kingName => playerName;

    public override long guildId
    {
        set
        {
            TerritoryUpdate |= value != guildId;
            base.guildId = value;
        }
    }

    protected void SetState(uint state, long endTime, bool active, bool captured, ulong lastGuild)
    {
        TerritoryUpdate |= active != isActive;
        (status, finishTime, isActive, isCaptured, lastGuildId) = ((int)state, endTime, active, captured, (long)lastGuild);
    }
}
