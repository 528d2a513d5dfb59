namespace Client;

/// <summary>Works out the strength, load and travel time of one march on the map. Made for a question and then dropped.</summary>
public sealed class TroopDataObject
{
    private const float ServerUnits = 1000;

    private long m_soldierNum;
    private long m_totalWeight;
    private long m_useWeight;
    private long m_resWeight;
    private float m_collectSpeed;
    private long m_startTime;

    /// <summary>The index of the march.</summary>
    public int id { get; private set; }

    public ArmyLandObjData ArmyData { get; private set; } = null!;

    /// <summary>Server units a second: by the tables, and after <see cref="GetMarchTime"/> as the server gave it.</summary>
    public float Speed { get; private set; }

    /// <summary>Of a march that is on the map, with what it carries.</summary>
    public static TroopDataObject Of(long entityId)
    {
        var figures = new TroopDataObject();
        figures.Init(entityId);
        figures.CalCollectData();
        return figures;
    }

    public void Init(long entityId) => Update(entityId);

    /// <param name="entityId">A march that is on the map.</param>
    public void Update(long entityId)
    {
        ArmyData = TroopHelp.GetArmyLandObjData(entityId) ?? throw new ArgumentException($"No march {entityId} is on the map.");
        id = ArmyData.armyIndex;

        var (marches, soldiers, hero, deputy) = (Proxy<TroopProxy>(), ArmyData.soldiers, ArmyData.mainHeroId, ArmyData.deputyHeroId);
        Speed = MarchRules.Speed(Data, soldiers.Keys, ArmyFigures.GetSpeedBonus(hero, deputy));
        m_totalWeight = MarchRules.Load(MarchRules.BareLoad(Data, soldiers), ArmyFigures.LoadFactor(hero, deputy));
        m_soldierNum = ArmyFigures.Count(soldiers);
    }

    public long GetTotalWeight() => m_totalWeight;

    public long GetSoldierNum() => m_soldierNum;

    public long GetSoldierPower() => MarchRules.Power(Data, ArmyData.soldiers);

    /// <summary>The seconds in a straight line from the rim of the march to that of the target.</summary>
    /// <param name="target">Null for open ground.</param>
    /// <param name="targetPos">In server units.</param>
    public int GetMarchTime(LandObjDataBase? target, Vector2 targetPos)
    {
        if (TroopHelp.GetArmyLandObjData(ArmyData.objectId) is not { } army)
            return 0;

        Speed = army.moveSpeed * ServerUnits;
        var reach = (TroopHelp.GetRssRadius(target) * ServerUnits) + (army.armyRadius * ServerUnits);
        var start = army.GetMovePos();
        if (WorldMapLogicMgr.Instance.TroopMgr?.IsContainTroop(army.objectId) == true && army.gameobject.Exists())
        {
            start = Floor(army.gameobject.Position.XZ());
        }
        else if (TroopHelp.IsHaveAnyState(army.armyStatus, ArmyStatus.RALLY_WAIT | ArmyStatus.GARRISONING | ArmyStatus.STATIONING))
        {
            start = Floor(army.objectPos);
        }
        else if (TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.COLLECTING))
        {
            start = Floor(army.objectPos);
            reach += TroopHelp.GetRssRadius(army.collectEntityId) * ServerUnits;
        }

        return MarchRules.Seconds(Vector2.Distance(start * ServerUnits, targetPos), reach, Speed);
    }

    /// <summary>Takes note of what the march carries and gathers, for <see cref="GetCollectWeight"/>.</summary>
    public void CalCollectData()
    {
        var weights = ArmyInfoHelp.Instance;
        m_useWeight = ArmyData.LstResourceDatas.Sum(load => weights.WeightOf(weights.GetResType(load), load.collectCount));
        (m_resWeight, m_collectSpeed) = (0, 1);
        if (GatheredObject() is not RssCollectLandObjData point)
            return;

        m_resWeight = MarchRules.Weight(Data, weights.GetResType(point.configId, point.objectType));
        m_collectSpeed = MarchRules.GatherRate(point.collectSpeed);
        m_startTime = point.collectStartTime;
        m_useWeight += point.alreadyCollect * m_resWeight;
    }

    /// <summary>The part of its load that is filled now.</summary>
    public long GetCollectWeight() => GatheredObject() == null
        ? m_useWeight
        : MarchRules.Gathered(m_collectSpeed, ServerNow - m_startTime, m_resWeight, m_useWeight, m_totalWeight);

    private static Vector2 Floor(Vector2 pos) => new(MathF.Floor(pos.X), MathF.Floor(pos.Y));

    // A gatherer that nobody attacks has no target in a fight, and names its point only as the place where it gathers.
    private LandObjDataBase? GatheredObject() => TroopHelp.IsHaveState(ArmyData.armyStatus, ArmyStatus.COLLECTING)
        ? TroopHelp.GetLandObjData(ArmyData.collectEntityId) ?? TroopHelp.GetLandObjData(ArmyData.targetId)
        : null;
}
