/*
 * Keeps two sets of things by slot: the preview formations with their labels before a battle, and
 * the army records during it. Previews load asynchronously through Preview, which checks on
 * arrival that the model is still wanted and then replaces whatever stands in the slot. Army
 * records are made from the slot's troop data first, and CreateArmyData later ties each to a map
 * object, after which it can be found by object id. Clear empties all of it between battles.
 */
using Protomsg;
using static Client.TroopHelp.ArmyCampType;

namespace Client;

/// <summary>
/// The troops of a stage of the expedition: before the battle the formations that await it, and during it the records of both armies.
/// </summary>
public sealed class ExpeditionTroop : IGameModeTroop
{
    /// <summary>The colliders of the formations before a battle. A slot follows.</summary>
    public const string PreviewEnemy = "expedition_preview_enemy_", PreviewPlayer = "expedition_preview_player_";

    /// <summary>
    /// A retreat of 3 units in 2 seconds gives a speed of 1.5.
    /// </summary>
    private const float RetreatDistance = 3, RetreatSeconds = 2, SummonSeconds = 2, IdleSpeed = 2, FarthestZoom = 3000;

    /// <summary>
    /// Both are keyed by slot, not by object id, and keep the order in which slots were first
    /// filled, which is the order of the lists handed out below.
    /// </summary>
    private readonly OrderedDictionary<long, ExpeditionArmyData> m_dictEnemyArmyData = [], m_dictPlayerArmyData = [];
    private readonly Dictionary<long, Troop> m_monsterFormation = [], m_playerFormation = [];
    /// <summary>
    /// The labels are kept apart from the formations because they are closed through the HUD, not
    /// destroyed with the model.
    /// </summary>
    private readonly Dictionary<long, HUDUI> m_monsterAtkHudui = [];

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static SceneObject? Root => FindMediator<WorldMgrMediator>()?.GetTroopsRoot();

    /// <summary>
    /// Asked when a model arrives, not when it is requested, since the battle may have started or
    /// the stage been left in between.
    /// </summary>
    private static bool IsPreparing =>
        Expedition.ExpeditionStatus is ExpeditionFightStatus.PrepareNormal or ExpeditionFightStatus.PreparePreview;

    public void Init()
    {
    }

    public void Clear()
    {
        m_dictEnemyArmyData.Clear();
        m_dictPlayerArmyData.Clear();
        // A formation may already have gone from the scene, hence the null checks before its
        // object is handed over for destruction.
        foreach (var formation in m_monsterFormation.Values.Concat(m_playerFormation.Values))
            CoreUtils.assetService?.Destroy(formation.OrNull()?.Object);
        m_monsterFormation.Clear();
        m_playerFormation.Clear();
        foreach (var mark in m_monsterAtkHudui.Values)
            mark.Close(isForceClose: true);
        m_monsterAtkHudui.Clear();

        // The call to battle may have been cut short.
        Root?.SetActive(true);
    }

    /// <summary>
    /// The slot's current data is compared with this monster on arrival, so a model requested for
    /// data that has since been replaced is dropped. The label is added only once the formation
    /// stands.
    /// </summary>
    public void CreatePreviewMonsterFormation(ExpeditionMosnterTroopData monster) => Preview(
        monster.MonsterCfg.modelId, $"{PreviewEnemy}{monster.Index}", m_monsterFormation, monster.Index,
        (monster.BornPosisiton, monster.Forward, Enemy),
        SquareHelper.Instance.GetMapCreateTroopDes(
            monster.TroopsCfg.heroID1, monster.TroopsCfg.heroID2, Counts(monster.Soldiers), ENMU_FORMATION_TYPE.BARBARIAN),
        () => Expedition.GetMonsterTroopData(monster.Index) == monster,
        formation => MarkEnemy(formation, monster));

    public Troop? GetPreviewMonsterFormation(long index) => m_monsterFormation.GetValueOrDefault(index).OrNull();

    /// <summary>
    /// Works as for monsters, but with one shared model and no label. If the player empties or
    /// changes the slot while the model loads, the comparison fails and the model is destroyed.
    /// </summary>
    public void CreatePreviewPlayerFormation(ExpeditionPlayerTroopData troop) => Preview(
        "Formation", $"{PreviewPlayer}{troop.Index}", m_playerFormation, troop.Index,
        (troop.BornPosisiton, troop.Forward, PlayerAndAlliance),
        SquareHelper.Instance.GetMapCreateTroopDes(
            troop.MainHeroId, troop.DeputyHeroId, Counts(troop.Soldiers), ENMU_FORMATION_TYPE.COMMON),
        () => Expedition.GetPlayerTroopData(troop.Index) == troop);

    public void DestroyPreviewPlayerFormation(long index) => Drop(m_playerFormation, index);

    /// <summary>
    /// The record starts without a map object, and CreateArmyData supplies it. A second call for
    /// the same slot replaces the record.
    /// </summary>
    public void CreateEnemyArmyData(ExpeditionMosnterTroopData monster)
    {
        var army = m_dictEnemyArmyData[monster.Index] = new ExpeditionArmyData(monster.Index)
        {
            heroId = monster.TroopsCfg.heroID1,
            viceId = monster.TroopsCfg.heroID2,
            MonsterRadius = TroopHelp.GetStaticRssRadius(RssType.Expedition, monster.MonsterCfg.level),
            soldiers = monster.Soldiers,
            FormationInitTargetPos = monster.BornPosisiton + monster.Forward,
        };
        // Current and greatest strength start equal: kinds of 300 and 200 soldiers give 500 for
        // both.
        army.troopNums = army.troopNumMax = (int)monster.Soldiers.Values.Sum(kind => kind.num);
    }

    /// <summary>
    /// Mirrors the enemy's record, except that the player's army starts out stationing and needs no
    /// monster radius.
    /// </summary>
    public void CreatePlayerArmyData(ExpeditionPlayerTroopData troop)
    {
        var army = m_dictPlayerArmyData[troop.Index] = new ExpeditionArmyData(troop.Index)
        {
            heroId = troop.MainHeroId,
            viceId = troop.DeputyHeroId,
            armyStatus = (long)ArmyStatus.STATIONING,
            soldiers = troop.Soldiers,
            FormationInitTargetPos = troop.BornPosisiton + troop.Forward,
        };
        army.troopNums = army.troopNumMax = (int)troop.Soldiers.Values.Sum(kind => kind.num);
    }

    /// <summary>Ties the army in a slot to the object on the map that stands for it.</summary>
    public ArmyData? CreateArmyData(SprotoType.MapObjectInfo info)
    {
        // A non-zero armyRid marks a player's army, found by armyIndex; zero means an enemy, found
        // by monsterIndex. A slot with no record gives null, and nothing is tied.
        var army = info.armyRid != 0 ? m_dictPlayerArmyData.GetValueOrDefault(info.armyIndex) : m_dictEnemyArmyData.GetValueOrDefault(info.monsterIndex);
        army?.FillMapObjectInfo(info.objectId);
        return army;
    }

    /// <summary>An enemy before one of the player's own.</summary>
    public ArmyData? GetArmyData(long objectId) =>
        objectId == 0 ? null : m_dictEnemyArmyData.Values.Concat(m_dictPlayerArmyData.Values).FirstOrDefault(army => army.objectId == objectId);

    /// <summary>
    /// Looks up by slot, so it also finds a record that has no map object yet.
    /// </summary>
    public ArmyData? GetArmyData(bool isPlayer, long index) => (isPlayer ? m_dictPlayerArmyData : m_dictEnemyArmyData).GetValueOrDefault(index);

    /// <summary>
    /// The list is new on each call, so changing it does not touch the table, but the records in it
    /// are the shared ones.
    /// </summary>
    public List<ArmyData> GetEnemyDatas() => [.. m_dictEnemyArmyData.Values];

    public List<ArmyData> GetPlayerTroopDatas() => [.. m_dictPlayerArmyData.Values];

    /// <summary>The record stays, so that the army is still listed among the beaten.</summary>
    public void RemoveArmyData(long objectId)
    {
        // Only a notice goes out, and its listeners let go of the troop. The record itself leaves
        // the table in Clear.
        if (GetArmyData(objectId) is { } army)
            Notify(CmdConstant.ExpeditionTroopRemove, army);
    }

    /// <summary>A beaten troop backs away before it is taken from the map.</summary>
    public void PlayArmyDeadPerofrmance(long objectId, Troop? formation)
    {
        if (GetArmyData(objectId) is not { } army)
            return;

        // The status is set before the formation is looked at, so an army with nothing to show on
        // the map still counts as beaten.
        army.armyStatus = (long)ArmyStatus.FAILED_MARCH;
        if (formation == null)
            return;

        // The goal lies behind the troop while it moves: at (10, 10) facing (0, 1) it heads for
        // (10, 7).
        var place = formation.Object.Position.XZ();
        var goal = place - (formation.Object.Forward.XZ() * RetreatDistance);
        formation.SetState(ENMU_FORMATION_STATE.MOVE, place, goal, RetreatDistance / RetreatSeconds);
        formation.AddTroopRoutTipEffect();
    }

    /// <summary>Both armies vanish for the call to battle, and appear with a flash when it begins.</summary>
    public void SwitchTroopShowing(bool isShowing)
    {
        // The root hides the formations under it, but the labels belong to the HUD and have to be
        // switched one by one.
        Root?.SetActive(isShowing);
        foreach (var mark in m_monsterAtkHudui.Values)
            mark.uiObj?.SetActive(isShowing);
        if (!isShowing)
            return;

        // Max throws on an empty table, so a side without armies gets no flash.
        if (m_dictPlayerArmyData.Count > 0)
        {
            // One flash serves the whole side, placed where the army in its highest slot starts:
            // with slots 1, 2 and 4 filled, that is slot 4.
            Expedition.GetPlayerTroopInitParam(m_dictPlayerArmyData.Keys.Max(), out var x, out var y, out _);
            Summon(RS.ExpeditionSummonEffByPlayer, x, y);
        }

        if (m_dictEnemyArmyData.Count > 0)
        {
            Expedition.GetMonsterTroopInitParam(m_dictEnemyArmyData.Keys.Max(), out var x, out var y, out _);
            Summon(RS.ExpeditionSummonEffByMonster, x, y);
        }
    }

    /// <summary>
    /// The effect is placed once it has loaded and removed 2 seconds after that, so loading time
    /// does not shorten it. The timer is tied to the effect as its owner.
    /// </summary>
    private static void Summon(string effect, int x, int y) => CoreUtils.assetService.Instantiate(effect, made =>
    {
        made.Position = PosHelper.UnitV2ToClientUnitV3(Expedition.ExpeditionPosToWorldPos(x, y));
        Timer.Start(SummonSeconds, () => CoreUtils.assetService.Destroy(made), owner: made);
    });

    /// <summary>
    /// The ids must differ between kinds, since a repeated key makes ToDictionary throw.
    /// </summary>
    private static Dictionary<int, int> Counts(Dictionary<long, SprotoType.SoldierInfo> soldiers) =>
        soldiers.Values.ToDictionary(kind => (int)kind.id, kind => (int)kind.num);

    /// <summary>
    /// An empty slot is no error. The entry leaves the table before the object is destroyed, so the
    /// table does not keep a dead formation.
    /// </summary>
    private static void Drop(Dictionary<long, Troop> formations, long index)
    {
        if (formations.Remove(index, out var formation))
            CoreUtils.assetService.Destroy(formation.OrNull()?.Object);
    }

    /// <param name="template">Its model.</param>
    /// <param name="name">Of the object, by which a touch knows it.</param>
    /// <param name="formations">Those of its side.</param>
    /// <param name="index">Its slot. A formation that stands there goes.</param>
    /// <param name="stand">Where it stands, which way it faces and whose it is.</param>
    /// <param name="des">The text from which it is built.</param>
    /// <param name="isWanted">Asked when the model arrives.</param>
    /// <param name="shown">Told of the formation.</param>
    private static void Preview(
        string template, string name, Dictionary<long, Troop> formations, long index,
        (Vector2 Place, Vector2 Forward, TroopHelp.ArmyCampType Camp) stand, string des, Func<bool> isWanted, Action<SceneObject>? shown = null) =>
        CoreUtils.assetService.Instantiate(template, made =>
        {
            // Loading takes time, so the model is kept only if preparation still runs, the slot
            // still holds the same data and the model carries a Troop.
            if (!IsPreparing || !isWanted() || made.Get<Troop>() is not { } formation)
            {
                CoreUtils.assetService.Destroy(made);
                return;
            }

            // The old formation goes only now, so the slot does not stand empty while the new
            // model loads. If two requests for a slot overlap, the later arrival wins.
            Drop(formations, index);
            made.SetParent(Root);
            (made.LocalScale, made.Name) = (Vector3.One, name);
            // The second point only gives the direction to face, one step ahead of the place.
            formation.InitPoisition(stand.Place, stand.Place + stand.Forward);
            formation.InitFormation(des, TroopHelp.GetTroopAlignColor(stand.Camp));
            // The end lies a hundredth of a step ahead, so that the formation keeps its direction
            // while it practically stands still: (5, 5) facing (1, 0) gives (5.01, 5).
            formation.SetState(ENMU_FORMATION_STATE.IDLE, stand.Place, stand.Place + (stand.Forward * 0.01f), IdleSpeed);
            // The collider follows the radius that building the formation has given it, so this
            // has to come after InitFormation.
            formation.SetColliderSize(new Vector3(formation.m_formation_radius, 1, formation.m_formation_radius));
            formation.FadeIn();
            // Entered in the table before the callback runs, so that the callback can already find
            // it there.
            formations[index] = formation;
            shown?.Invoke(made);
        });

    /// <summary>The enemy's label: its captain's name.</summary>
    private void MarkEnemy(SceneObject formation, ExpeditionMosnterTroopData monster)
    {
        // On a retry the slot may still have a label tied to the former model, which must close
        // before its place in the table is taken.
        if (m_monsterAtkHudui.Remove(monster.Index, out var old))
            old.Close(isForceClose: true);
        m_monsterAtkHudui[monster.Index] = HUDUI
            .Register(UI_Pop_WorldArmyStateView.VIEW_NAME, typeof(UI_Pop_WorldArmyStateView), HUDLayer.world_fighttroop, formation)
            .SetCameraLodDist(0, FarthestZoom)
            .SetInitCallback(hud =>
            {
                // The view is reached only in this callback. Of the three state images just the
                // attack one stays visible, beside the name of the first hero.
                var view = (UI_Pop_WorldArmyStateView)hud.gameView!;
                view.m_img_state_stop_PolygonImage.SetVisible(false);
                view.m_img_state_fail_PolygonImage.SetVisible(false);
                view.m_img_state_atk_PolygonImage.SetVisible(true);
                view.m_pl_stateName_LanguageText.text = Text(Data.Get<HeroDefine>(monster.TroopsCfg.heroID1).l_nameID);
            })
            .Show();
    }
}
