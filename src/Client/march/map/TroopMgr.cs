/*
 * Keeps the table of formations that move on the map, from the moment a loaded object is handed to
 * InitTroopObj until RemoveTroop, RemoveOwnTroop or Clear lets it go. Creation poses and paints
 * the formation, registers it, sets it moving and then announces it to the HUD; removal takes the
 * entry out first and lets the object fade afterwards. The table holds handles, so an id may still
 * be listed while GetTroop gives null. Monsters are looked up through their map data, and
 * FormationOf and AnyFormation join both sources. The attack pairs remember who faces whom, for
 * GetAttackerPos.
 */
namespace Client;

/// <summary>Owns the formations of marches, scouts and caravans, by their entities' ids. Those of monsters are their loader's.</summary>
public sealed partial class TroopMgr : ITroopMgr
{
    private const string NamePrefix = "Formation";
    private const double RetreatSeconds = 1.8;

    /// <summary>By handles: an object that somebody else has given back to the pool may be another march by now.</summary>
    private readonly Dictionary<long, (Handle Formation, LandObjDataBase Data)> m_formations = [];
    /// <summary>
    /// Formations that have left the table but are still on screen, kept so that Clear can destroy
    /// them without waiting for their timers.
    /// </summary>
    private readonly List<Handle> m_fading = [];
    private readonly AttackPairs m_pairs = new();
    /// <summary>
    /// Kept so that a formation created after the switch starts in the same mode as the others.
    /// </summary>
    private bool m_isSimpleMode;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    private static bool IsRallyExempt => Data.Config.sampleModeLowMassLimit == 0;

    public void Init() => TroopConfig.InitSquareData_S();

    public void Clear()
    {
        foreach (var formation in m_fading.Concat(m_formations.Values.Select(entry => entry.Formation)))
            CoreUtils.assetService?.Destroy(formation.As<Troop>()?.Object);
        // Runs before the table is emptied, because Leave searches it for other battles. With two
        // marches in battle, the first finds the second still fighting and stays quiet, and the
        // second may end the music.
        foreach (var (_, data) in m_formations.Values)
            Leave(data);
        m_formations.Clear();
        m_fading.Clear();
        m_pairs.Clear();
    }

    public void InitTroopObj(SceneObject go, LandObjDataBase data)
    {
        var id = data.objectId;
        // Refuses an id that is already shown, data that does not move and an object without a
        // Troop. The object is left as it came, neither destroyed nor registered.
        if (IsTaken(id) || data is not MovingLandObjData march || go.Get<Troop>() is not { } formation)
            return;

        (go.LocalScale, go.Name) = (Vector3.One, $"{NamePrefix}_{id}");
        // A target that the expedition holds for this id goes before the march's own.
        formation.InitPoisition(
            march.GetMovePos(), SummonerTroopMgr.Instance.ExpeditionTroop.GetArmyData(id)?.FormationInitTargetPos ?? march.InitTarget);
        formation.SetRadius(march.armyRadius);
        formation.SwitchShowMode(Describe(march), TroopHelp.GetTroopAlignColor(march), m_isSimpleMode, IsRallyExempt);
        formation.FadeIn();
        formation.SetColliderSize(new Vector3(formation.m_formation_radius, 1, formation.m_formation_radius));
        (march.gameobject, m_formations[id]) = (go, (new Handle(formation), march));
        // A march can come into view halfway along its path, so its place on the path is looked
        // up; an empty path has none.
        if (march.movePath.Count > 0)
            march.autoMoveIndex = march.GetMoveIndex();

        // Comes after the entry in m_formations, so that whatever is started here can already find
        // the formation through GetTroop.
        if (march is ArmyLandObjData army)
            SetOut(army);
        else
            SetOutUnarmed(march, formation);
        Notify(CmdConstant.MapCreateTroopHud, id);
    }

    /// <summary>
    /// An unknown id yields a default entry whose handle resolves to null, so callers see no
    /// difference between never created and already gone.
    /// </summary>
    public Troop? GetTroop(long id) => m_formations.GetValueOrDefault(id).Formation.As<Troop>();

    public List<Troop> GetTroops() => [.. m_formations.Keys.Select(GetTroop).OfType<Troop>()];

    /// <summary>
    /// An id in the table gives null even if its formation object has gone, since it belongs to a
    /// march and not to a monster.
    /// </summary>
    public Troop? GetFormationBarbarian(long id) =>
        m_formations.ContainsKey(id) ? null : TroopHelp.GetBarbarianLandObjData(id)?.gameobject.OrNull()?.Get<Troop>();

    public bool IsContainTroop(long id) => GetTroop(id) != null;

    public bool IsContainBarbarian(long id) => GetFormationBarbarian(id) != null;

    public ArmyLandObjData? GetArmyData(long id) => TroopHelp.GetArmyLandObjData(id);

    public bool IsRallyTroop(long id) => GetArmyData(id)?.isRally == true;

    public bool IsShowEffect(long id) => TroopHelp.GetBarbarianLandObjData(id) != null;

    /// <summary>
    /// False also when the object is unknown, has no army data or has no skill list, because null
    /// does not equal true. The method for the deputy works alike.
    /// </summary>
    public bool isHeroPlaySkill(long id, int skillId) =>
        (TroopHelp.GetLandObjData(id) as IArmyData)?.MainHeroSkills?.Contains(skillId) == true;

    public bool isVicePlaySkill(long id, int skillId) =>
        (TroopHelp.GetLandObjData(id) as IArmyData)?.DeputyHeroSkills?.Contains(skillId) == true;

    public bool CheckIsAtkMyCity(long targetId) =>
        TroopHelp.GetLandObjData(targetId) is CastleLandObjData city && city.playerRid == Proxy<PlayerProxy>().Rid;

    public void ChangeFormationRout(ENMU_FORMATION_TYPE type, long id) => FormationOf(type, id)?.AddTroopRoutTipEffect();

    public void ChangeFormationState(
        ENMU_FORMATION_TYPE type, long id, ENMU_FORMATION_STATE state, Vector2 currentPos, Vector2 targetPos, float moveSpeed,
        bool isFlowupBattle)
    {
        if (FormationOf(type, id) is not { } formation)
            return;

        if (type != ENMU_FORMATION_TYPE.BARBARIAN)
        {
            formation.m_bIsFlowupBattle = isFlowupBattle;
            // Sent before SetState, so a formation about to fight is not in the count yet and is
            // added by hand: with two fighting in view, a third makes 3. Monsters do not touch
            // this value.
            if (state != formation.State)
                AudioManager.Instance.SendBattleTroopRTPC(GetBattleStateTroopNum() + (state == ENMU_FORMATION_STATE.FIGHT ? 1 : 0));
        }

        formation.SetState(state, currentPos, targetPos, moveSpeed);
    }

    public void SetFormationInfo(long id, string des) => AnyFormation(id)?.SetFormationInfo(des);

    public void TriggerSkillS(long id, string heroId) =>
        AnyFormation(id)?.TriggerSkill(heroId, GetArmyData(id)?.pathReason == Protomsg.PathReason.Chase);

    public void UpdateAllFormationColor()
    {
        // Scouts and caravans are in the table too; for them GetArmyData finds no army, and the
        // update below skips null.
        foreach (var id in m_formations.Keys)
            UpdateFormationColor(GetArmyData(id));
    }

    public void UpdateFormationColor() => Proxy<TroopProxy>().MyTroopList.ForEach(id => UpdateFormationColor(GetArmyData(id)));

    public void UpdateFormationColor(ArmyLandObjData? army)
    {
        // The colour is worked out inside the condition and compared first, so a formation that
        // already has it is not painted again.
        if (army != null && GetTroop(army.objectId) is { } troop && TroopHelp.GetTroopAlignColor(army) is var color
            && color != troop.FormationColor)
            troop.SetFormationColor(color);
    }

    public bool IsSampleMode() => m_isSimpleMode;

    public void SwitchShowMode(bool isSimple)
    {
        // Stored before the check of the game mode, so that a switch outside the world map still
        // holds for formations created later.
        m_isSimpleMode = isSimple;
        if (GameModeManager.Instance.CurGameMode != GameModeType.World)
            return;

        foreach (var army in TroopHelp.GetTargetLandObjData<ArmyLandObjData>())
            GetTroop(army.objectId)?.SwitchShowMode(army.des ?? "", TroopHelp.GetTroopAlignColor(army), isSimple, IsRallyExempt);
    }

    public int GetBattleStateTroopNum() => CountInView(ENMU_FORMATION_STATE.FIGHT);

    public int GetTroopNumInScreen()
    {
        // Dictionary allows Remove during its own enumeration, but adding an entry here would
        // throw. The timer in TroopGlobalMediator calls this every second, so entries whose
        // objects have gone do not pile up.
        foreach (var (id, entry) in m_formations)
        {
            if (entry.Formation.IsMissing)
                m_formations.Remove(id);
        }

        return CountInView(null);
    }

    /// <summary>The troops of the expedition stay for a moment. One that has lost everybody backs away.</summary>
    public bool RemoveTroop(long id)
    {
        var expedition = SummonerTroopMgr.Instance.ExpeditionTroop;
        // Outside the expedition, or for an id that it does not know, the formation goes without
        // delay.
        if (GameModeManager.Instance.CurGameMode != GameModeType.Expedition || expedition.GetArmyData(id) is not { } army)
            return RemoveOwnTroop(id);

        if (army.troopNums <= 0)
            expedition.PlayArmyDeadPerofrmance(id, GetTroop(id));
        // The id stays in the table for these 1.8 seconds, so InitTroopObj refuses a new formation
        // for it meanwhile. The caller gets true before anything has been removed.
        Timer.Start(RetreatSeconds, () =>
        {
            RemoveOwnTroop(id);
            expedition.RemoveArmyData(id);
        });
        return true;
    }

    /// <summary>The formation is forgotten at once, and fades for a moment longer.</summary>
    public bool RemoveOwnTroop(long id)
    {
        // Taking the entry out first makes a second call harmless: it finds nothing, sends no
        // notices and still returns true.
        if (!m_formations.Remove(id, out var entry))
            return true;

        Leave(entry.Data);
        AutoMoveMgr.Instance.Remove(id);
        if (entry.Formation.As<Troop>() is { } formation)
        {
            formation.FadeOut();
            // Handles whose objects have since been destroyed are dropped at each removal, which
            // keeps the list from growing.
            m_fading.RemoveAll(static other => other.IsMissing);
            m_fading.Add(entry.Formation);
            Timer.Start(SpriteAniBase.FadeSeconds, () => CoreUtils.assetService.Destroy(formation.Object), owner: formation);
        }

        // Sent even if the formation object had already gone, since the HUD, line, battle display
        // and buffs are kept by id and would otherwise remain.
        Notify(CmdConstant.MapRemoveTroopHud, id);
        Notify(CmdConstant.MapStopShottTextHud, id);
        Map.TroopLinesHandler?.GetITroopLine().RemoveTroopLine(id);
        Map.BattleUIHandler?.Remove(id);
        Map.BattleBuffHandler?.ClearBuff(id);
        return true;
    }

    /// <summary>Formations come from the map's loader alone; this only reports a request for one that is there, or cannot be.</summary>
    public void AddTroop(long id, Color color, Action? callback)
    {
        // IsTaken logs a duplicate by itself, so this message is left for an id of 1 or more that
        // has neither a formation nor army data.
        if (id >= 1 && !IsTaken(id) && GetArmyData(id) == null)
            Log.Error($"数据空了{id}");
    }

    // Caravans are asked of the map's registry, and nobody keeps count of who attacks the player's marches.
    public ArmyLandObjData? GetTransportData(long id) => null;

    public TransportLandObjData? GetTransportDataById(long transportId) => null;

    public bool CheckHaveArmyAtkMyTroop() => false;

    /// <summary>
    /// True from any of three signs: an enemy on its way, the player's own castle in battle, or a
    /// listed march that has begun battle music. Leave relies on the last to know whether the music
    /// is still needed.
    /// </summary>
    public bool CheckHaveTroopAtkMe() => Proxy<WarWarningProxy>().IsEnemyComing
        || Proxy<CityBuildingProxy>().GetCastleDataByRid(Proxy<PlayerProxy>().Rid)?.IsBattle == true
        || m_formations.Values.Any(entry => entry.Data is ArmyLandObjData { isPlayBattleBgm: true });

    public void UpdateTarget(long id, long targetId)
    {
        // A march on its way to reinforce sets no pair, so the target it walks to is not taken for
        // an opponent.
        if (GetArmyData(id) is { } army && !TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.REINFORCE_MARCH))
            m_pairs.SetTarget(id, targetId);
    }

    /// <summary>Of an opponent that is nowhere to be found, the place is a step in front of the attacked.</summary>
    public bool GetAttackerPos(long beAttackId, out long attackerId, out Vector3 attackerPos)
    {
        (attackerId, attackerPos) = (m_pairs.OpponentOf(beAttackId), Vector3.Zero);
        // An id of 0 means that no opponent is paired with the attacked.
        if (attackerId == 0)
            return false;

        // An attacker that is collecting is looked for at its collecting point first, and at its
        // own position if that is not found.
        var point = GetArmyData(attackerId)?.collectEntityId ?? 0;
        if ((point != 0 && TroopHelp.GetRssPos(point, out attackerPos)) || TroopHelp.GetRssPos(attackerId, out attackerPos))
            return true;
        // On this false return attackerId is already filled in; just the place is unknown.
        if (AnyFormation(beAttackId)?.Object is not { } attacked)
            return false;

        // Flattened to the ground: attacked at (10, 2, 5) and facing (0, 0, 1), the place is (10,
        // 0, 6).
        attackerPos = (attacked.Position + attacked.Forward) with { Y = 0 };
        return true;
    }

    /// <inheritdoc cref="StanceSlots.Of"/>
    public int CalStanceIndex(long targetId, float stanceAngle) => StanceSlots.Of(targetId, stanceAngle);

    /// <summary>
    /// Marches without an army are described by their main hero alone, with an empty list of
    /// soldiers.
    /// </summary>
    private static string Describe(MovingLandObjData march) => march is ArmyLandObjData army
        ? TroopHelp.Describe(army)
        : SquareHelper.Instance.GetSquareString([], [new() { heroId = march.mainHeroId }], ENMU_FORMATION_TYPE.COMMON);

    /// <summary>Nobody else would end the music of a battle that the march has begun.</summary>
    private void Leave(LandObjDataBase data)
    {
        // The map data outlives the formation, so it must not go on pointing at an object that is
        // fading or destroyed.
        data.gameobject = null;
        if (data is not ArmyLandObjData { isPlayBattleBgm: true } army)
            return;

        // Lowered before the check below, which scans the table: during Clear this march is still
        // listed and would find itself in battle.
        army.isPlayBattleBgm = false;
        if (!CheckHaveTroopAtkMe())
            AudioManager.Instance.PlaySound(AudioEvent.MusicPvpEnd);
    }

    private static void SetOutUnarmed(MovingLandObjData march, Troop formation)
    {
        if (march is ScoutLandObjData)
        {
            formation.SetCustomMoveSmoke(RS.ScoutMoveSmokeParticleName);
            AutoMove.Trace(march, () => $"TroopMgr.InitTroopObj {march.objectId} , movePath:{string.Join(' ', march.movePath)} "
                + $"autoMoveIndex:{march.autoMoveIndex}");
        }

        // The counterpart is the Remove in RemoveOwnTroop; a march entered here has to be taken
        // out there.
        AutoMoveMgr.Instance.Insert(march.objectId);
        Map.BehaviorHandler?.ChageState(march.objectId, march.armyStatus);
    }

    private void SetOut(ArmyLandObjData army)
    {
        UpdateTarget(army.objectId, army.targetId);
        // Other kinds of army, such as those of the expedition, get their attack pair but are not
        // set walking from here.
        if (army.objectType == RssType.Troop)
            MarchMoves.Walk(army);
    }

    /// <summary>
    /// More than a question, as it logs an error for a duplicate. An id whose formation object has
    /// gone does not count as taken, and a new formation then replaces the old entry.
    /// </summary>
    private bool IsTaken(long id)
    {
        if (IsContainTroop(id))
            Log.Error($"已经生成了这个{id}的部队了");
        return IsContainTroop(id);
    }

    /// <summary>
    /// Relies on the caller's type and does not try the other source; AnyFormation is for callers
    /// that know just the id.
    /// </summary>
    private Troop? FormationOf(ENMU_FORMATION_TYPE type, long id) =>
        type == ENMU_FORMATION_TYPE.BARBARIAN ? GetFormationBarbarian(id) : GetTroop(id);

    private Troop? AnyFormation(long id) => GetTroop(id) ?? GetFormationBarbarian(id);

    private int CountInView(ENMU_FORMATION_STATE? state)
    {
        var count = 0;
        foreach (var entry in m_formations.Values)
        {
            // A null state is replaced by the formation's own, so the comparison holds and every
            // formation in view is counted.
            if (entry.Formation.As<Troop>() is { } formation && (state ?? formation.State) == formation.State
                && FigureEffects.IsInView(formation.Object))
                count++;
        }

        return count;
    }
}
