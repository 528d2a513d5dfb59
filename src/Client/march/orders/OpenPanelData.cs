namespace Client;

/// <summary>The target and purpose with which the windows that choose or compose a march are opened.</summary>
public sealed class OpenPanelData(long id, OpenPanelType type)
{
    private LandObjDataBase? m_seen = TroopHelp.GetLandObjData(id);

    /// <summary>The target entity; 0 for open ground and for a troop of the expedition.</summary>
    public long id = id;
    public OpenPanelType type = type;

    /// <summary>
    /// The target as it is or, where the view has left it, as it was last seen. Null for open ground, and for what has gone.
    /// </summary>
    public LandObjDataBase? Target => m_seen = TroopHelp.GetLandObjData(id)
        ?? (m_seen != null && !Proxy<RssProxy>().IsWithinView(m_seen.objectPos) ? m_seen : null);

    /// <summary>What sending a march there meant when the player chose it. Others may have taken the target since, or changed sides.</summary>
    public TroopAttackType Purpose { get; } = MarchTargets.OrderFor(id);

    /// <summary>Whom the player chose to attack: in a mine, the march that worked there.</summary>
    public long EnemyId { get; } = TroopHelp.AttackedId(id);

    public bool IsEnemyThere => Target is { } target && TroopHelp.AttackedId(target) == EnemyId;

    /// <inheritdoc cref="MarchTargets.IsOnlyApproached"/>
    public bool GoesBeside { get; } = MarchTargets.IsOnlyApproached(id);

    /// <summary>A new march is to go there, and none that is out.</summary>
    public bool IsFromCity { get; init; }

    /// <summary>The rally that is joined or reinforced.</summary>
    public long jonRid;

    /// <summary>The target entity again, when there is such a rally.</summary>
    public long armyIndex;
    public long rallyRid;

    /// <summary>Which of the four waiting times a new rally has.</summary>
    public int timesType = 1;
    public long reinforceObjectIndex;

    /// <summary>In client units.</summary>
    public Vector2 pos;
    public bool isAllianceBulid;

    /// <summary>How many soldiers the target can still take; 0 for no limit.</summary>
    public long rallyTroopNum;

    /// <summary>The seconds for which the joined rally waits in all.</summary>
    public long joinRallyTimes;

    /// <summary>The alliance building that is to be built, and the model that shows its place.</summary>
    public int guildBuildingCfgID;
    public SceneObject? showObj;

    /// <summary>From 1 in the expedition, 0 in the world.</summary>
    public long ExpeditionTroopIndex { get; set; }

    /// <summary>Leaves the model on the map, to the caller.</summary>
    public SceneObject? TakeModel()
    {
        var model = showObj.OrNull();
        showObj = null;
        return model;
    }

    public void SetData(long rid, long targetId) => (jonRid, armyIndex) = (rid, targetId);
}
