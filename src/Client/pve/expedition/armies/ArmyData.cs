/*
 * Holds what is set on an army, such as status, times, path and soldiers, and reads the rest at
 * each access from m_mapObjectInfo, the record that FillMapObjectInfo fetches from
 * WorldMapObjectProxy. Without a record those properties fall back to 0, false, an empty text or
 * null. The place on a march is not stored: Place calculates it from the status, the path and the
 * times. Subclasses override the virtual members to supply their own position, owner or radius.
 */
using SprotoType;

namespace Client;

/// <summary>An army of the expedition. What it does not hold itself it reads from its record, which nothing but the expedition does.</summary>
public class ArmyData
{
    /// <summary>
    /// Stays as it was given at construction, while objectId changes with each record that is
    /// filled in.
    /// </summary>
    protected readonly long id;
    protected MapObjectInfoEntity? m_mapObjectInfo;

    private bool m_isCreate;
    private int m_troopNums;
    private int m_troopNumMax;

    public ArmyData(long id)
    {
        this.id = id;
        FillMapObjectInfo(id);
    }

    public long objectId { get; set; }

    public int heroId { get; set; }

    public int viceId { get; set; }

    public long armyStatus { get; set; }

    /// <summary>In milliseconds, like <see cref="arrivalTime"/>.</summary>
    public long startTime { get; set; }

    public long arrivalTime { get; set; }

    /// <summary>The text from which its formation is drawn.</summary>
    public string des { get; set; } = "";

    public virtual SceneObject? go { get; set; }

    public int autoMoveIndex { get; set; }

    public Vector2 FormationInitTargetPos { get; set; }

    public long targetArgObjectId { get; set; }

    public long targetRid { get; set; }

    public bool isPlayBattleBgm { get; set; }

    public bool isAtkMe { get; set; }

    public bool isAtkMyCity { get; set; }

    public Dictionary<long, SoldierInfo>? soldiers { get; set; }

    public List<long> buffID { get; } = [];

    public List<Vector2> movePath { get; } = [];

    public virtual Vector2 Pos { get; set; }

    /// <summary>True for the first reader after it was set.</summary>
    public bool isCreate
    {
        // Reading lowers the flag, so a look at it from a log or a debugger uses it up as well.
        get
        {
            (var wasCreated, m_isCreate) = (m_isCreate, false);
            return wasCreated;
        }
        set => m_isCreate = value;
    }

    /// <summary>The record's count. An army without a record has the one that was set.</summary>
    public int troopNums
    {
        // A record hides the value that was set: with 500 set and 300 in the record, this gives
        // 300.
        get => (int?)m_mapObjectInfo?.armyCount ?? m_troopNums;
        set => m_troopNums = value;
    }

    /// <inheritdoc cref="troopNums"/>
    public int troopNumMax
    {
        get => (int?)m_mapObjectInfo?.armyCountMax ?? m_troopNumMax;
        set => m_troopNumMax = value;
    }

    public long targetId => m_mapObjectInfo?.targetObjectIndex ?? 0;

    public int scoutIndex => (int)(m_mapObjectInfo?.scoutsIndex ?? 0);

    public string armyName => m_mapObjectInfo?.armyName ?? "";

    /// <summary>
    /// The record counts in hundredths: 4500 becomes 45.
    /// </summary>
    public float attackAngle => (m_mapObjectInfo?.targetAngle ?? 0) / 100f;

    public long guildId => m_mapObjectInfo?.guildId ?? 0;

    public string guildAbbName => m_mapObjectInfo?.guildAbbName ?? "";

    public long anger => m_mapObjectInfo?.sp ?? 0;

    public long angerMax => m_mapObjectInfo?.maxSp ?? 0;

    public bool isRally => m_mapObjectInfo?.isRally ?? false;

    public bool isGuide => m_mapObjectInfo?.isGuide ?? false;

    public long armyLevel => m_mapObjectInfo?.armyLevel ?? 0;

    public long armyIndex => m_mapObjectInfo?.armyIndex ?? 0;

    public List<long>? guildFlagSigns => m_mapObjectInfo?.guildFlagSigns;

    public ENMU_FORMATION_STATE state => TroopHelp.GetTroopState(armyStatus);

    public virtual RssType troopType => (RssType)(m_mapObjectInfo?.objectType ?? 0);

    public virtual long armyRid => m_mapObjectInfo?.armyRid ?? 0;

    /// <summary>
    /// The record counts in thousandths: 2500 becomes 2.5.
    /// </summary>
    public virtual float armyRadius => (m_mapObjectInfo?.armyRadius ?? 0) / 1000f;

    public virtual bool isPlayerHave => false;

    /// <summary>
    /// Only a record of the scouts' kind gives its index here, whereas scoutIndex passes it on for
    /// any kind.
    /// </summary>
    public virtual long dataIndex => m_mapObjectInfo is { objectType: (long)RssType.Scouts } scout ? scout.scoutsIndex : 0;

    public void FillMapObjectInfo(long objectId)
    {
        // Without the proxy both the record and objectId stay as they were, so an army constructed
        // then has objectId 0.
        if (FindProxy<WorldMapObjectProxy>() is { } store)
            (m_mapObjectInfo, this.objectId) = (store.GetWorldMapObjectByobjectId(objectId), objectId);
    }

    public void ClearMovePath()
    {
        autoMoveIndex = 0;
        movePath.Clear();
    }

    public virtual void SetMovePath(Vector2 point) => movePath.Add(point);

    /// <summary>
    /// Calculated anew at each call; neither Pos nor autoMoveIndex is changed by it.
    /// </summary>
    public Vector2 GetMovePos() => Place().Pos;

    public int GetMoveIndex() => Place().Index;

    /// <summary>
    /// Writes into the record, which troopNums reads first. Without a record nothing happens; there
    /// the setter of troopNums has to be used.
    /// </summary>
    public void UpdateArmyAcount(long num) => m_mapObjectInfo?.armyCount = num;

    private (Vector2 Pos, int Index) Place()
    {
        TroopHelp.CalcPosAndIndex(out var pos, out var index, armyStatus, Pos, movePath, startTime, arrivalTime);
        return (pos, index);
    }
}
