/*
 * Gives callers one type for everything about troops and passes each call to the class that does
 * the work. m_orders and m_reinforcements are objects with state, such as the last order, the
 * reinforcements by place and the current drag; the other classes are reached through static
 * members. Some exchanges take two calls, a question and later its reply: SendMultiMarch with
 * MultiMarchReply, SendMonitorBuildArmy with OnReenforceQueryInfoReply. The checks do not agree on
 * what true means, so look at each one before using its result.
 */
using Protomsg;

namespace Client;

// What the classes for orders, reinforcements, figures and moves offer to everybody else.
public sealed partial class TroopProxy
{
    // Orders
    public MarchCommandTarget LastMarchrequestType { get => m_orders.LastType; set => m_orders.LastType = value; }
    /// <summary>
    /// Can only be read here, unlike the neighbouring properties, and is null if there are no such
    /// units.
    /// </summary>
    public List<FormationUnit>? LastSoldiersDataSend => m_orders.LastSoldiers;
    /// <summary>
    /// Setting it writes into m_orders; the proxy has no copy of its own that could differ.
    /// </summary>
    public long LastMarchTargetId { get => m_orders.LastTargetId; set => m_orders.LastTargetId = value; }
    public vector2d TroopMarchPos { get => m_orders.LastPlace; set => m_orders.LastPlace = value; }
    /// <inheritdoc cref="MarchOrders.IsToOpenGround"/>
    public bool IsNeedAddMarchTip { get => m_orders.IsToOpenGround; set => m_orders.IsToOpenGround = value; }
    public bool IsSendRetreatMsg { get => m_orders.IsRetreat; set => m_orders.IsRetreat = value; }
    public bool IsSendByRetreatBtn { get => m_orders.IsRetreatByButton; set => m_orders.IsRetreatByButton = value; }
    /// <summary>
    /// A plain translation from the type of attack to the command, made without the m_orders
    /// object.
    /// </summary>
    public MarchCommandTarget ChangeBCCommandTargetType(TroopAttackType type) => MarchOrders.CommandFor(type);
    /// <summary>
    /// Takes heroes and units, where the orders below name a march by its armyIndex; the place is a
    /// pair of whole numbers and cannot be left out.
    /// </summary>
    public void SendNewMsgMarchRequest(
        int heroId, int viceId, List<FormationUnit> units, TroopAttackType type, long targetId, (int x, int y) pos, bool isSituStation) =>
        m_orders.SendOut(heroId, viceId, units, type, targetId, pos);
    /// <inheritdoc cref="MarchOrders.Order"/>
    public void TroopMapMarCh(
        int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos = null, bool isSituStation = false, bool isCheckWar = true) =>
        m_orders.Order(armyIndex, type, targetId, pos, isCheckWar);
    /// <inheritdoc cref="MarchOrders.Recall"/>
    public void Recall(ArmyLandObjData army) => m_orders.Recall(army);
    /// <summary>
    /// Enters at GiveAgreed, the same step that CheckWarFever runs through its callback.
    /// </summary>
    public void OnMapMarCh(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation) =>
        m_orders.GiveAgreed(armyIndex, type, targetId, pos);
    /// <summary>
    /// Passes the index alone to Give, while GiveAlone passes a list with one index and so reaches
    /// another overload.
    /// </summary>
    public void OnMapBCMarch(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation) =>
        m_orders.Give(armyIndex, type, targetId, pos);
    /// <summary>The order without any check to this march, whatever is selected on the map by now.</summary>
    internal void GiveAlone(ArmyLandObjData army, TroopAttackType type, long targetId, TroopPosInfo? pos) =>
        m_orders.Give([army.armyIndex], type, targetId, pos);
    /// <summary>
    /// Only asks for places. The reply comes in separately and has to be handed to MultiMarchReply.
    /// </summary>
    public void SendMultiMarch(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation) =>
        m_orders.AskForPlaces(armyIndex, pos);
    public void MultiMarchReply(MsgGS2CLMultiMarchReply reply) => m_orders.OnPlaces(reply);
    /// <inheritdoc cref="MarchOrders.TakeAnswered"/>
    public (long TargetId, int ArmyIndex) TakeAnswered() => m_orders.TakeAnswered();
    public void SendEventTrancking(long targetId) => MarchOrders.Track(targetId);

    // Reinforcements
    public Dictionary<long, ReenforceInfo> ReenForceTroopDic => m_reinforcements.ByPlace;
    /// <summary>
    /// Derived from the drag data, so there is no separate flag to keep in step with it.
    /// </summary>
    public bool IsDragTroopReenforce => CurDragReenforeData != null;
    /// <summary>
    /// Null while no reinforcement is being dragged, so test it or IsDragTroopReenforce first.
    /// </summary>
    public ReenforceData? CurDragReenforeData => m_reinforcements.Drag;
    /// <inheritdoc cref="Reinforcements.ForgetDrags"/>
    internal void ForgetDrags(ICollection<long> marches) => m_reinforcements.ForgetDrags(marches);
    /// <summary>
    /// Both the army and the position may be null; the object's id and the type are needed in every
    /// case.
    /// </summary>
    public void DragTroopSendReenforce(long objectId, ArmyLandObjData? army, TroopPosInfo? pos, DragReenType type) =>
        m_reinforcements.AskForDrag(objectId, army, pos, type);
    /// <summary>
    /// Returns nothing itself: the answer comes through OnReenforceQueryInfoReply, and what is
    /// known of a place is read with GetReenforceInfo.
    /// </summary>
    public void SendMonitorBuildArmy(long entityId, bool isPrecheck = false) => m_reinforcements.Ask(entityId, isPrecheck);
    public void OnReenforceQueryInfoReply(MsgGS2CLReenforceQueryInfoReply reply) => m_reinforcements.OnAnswer(reply);
    /// <summary>
    /// Gives null if there is no information for the entity, so callers must test the result.
    /// </summary>
    public ReenforceInfo? GetReenforceInfo(long entityId) => m_reinforcements.At(entityId);
    /// <summary>
    /// Sets through the indexer, so an entry that exists for the same place is replaced, where
    /// Dictionary.Add would throw.
    /// </summary>
    public void AddReenForceTroopDic(long entityId, ReenforceInfo info) => ReenForceTroopDic[entityId] = info;
    /// <summary>
    /// An id without an entry is no error; the dictionary then stays as it is.
    /// </summary>
    public void RemoveReenForceTroopDic(long entityId) => ReenForceTroopDic.Remove(entityId);
    /// <summary>
    /// Empties the shared dictionary and does not replace it, so whoever holds a reference to it
    /// sees it empty too.
    /// </summary>
    public void ClearReenForceTroopDic() => ReenForceTroopDic.Clear();
    /// <summary>
    /// Concerns one army at a place, whereas AddReenForceTroopDic sets the place's whole entry.
    /// </summary>
    public void AddReenforceArmyData(long entityId, ReenforceArmyData? army) => m_reinforcements.Add(entityId, army);
    /// <summary>
    /// The first id is the place, the second the one that leaves it; both are long, so the compiler
    /// does not notice if they are swapped.
    /// </summary>
    public void RemoveReenforceArmyData(long entityId, long leaveEntityId) => m_reinforcements.Remove(entityId, leaveEntityId);
    public long GetHaveReenForceNum(long entityId) => m_reinforcements.SoldiersAt(entityId);

    // Checks of orders: OrderChecks. A failed one has told the player why, or asks a question whose "yes" runs the callback.
    public bool CheckTroopAttack(long targetId, Action? callback = null) => OrderChecks.ApproveAttack(targetId, callback);
    /// <summary>True means that the order is refused, and the player has been told.</summary>
    public bool CheckAttackOtherCity(long id) => OrderChecks.RefusedByLevel(id);
    /// <inheritdoc cref="CheckAttackOtherCity"/>
    public bool CheckAttackCityBuff(long id) => OrderChecks.RefusedByShield(id);
    /// <summary>
    /// Concerns the player's own shield; CheckAttackCityBuff is the check for the target's.
    /// </summary>
    public bool CheckAttackMyBuff() => OrderChecks.IsShielded;
    /// <inheritdoc cref="OrderChecks.IsTooLowForWarFever"/>
    public bool IsCheckHavePieceBuffType() => OrderChecks.IsTooLowForWarFever;
    /// <inheritdoc cref="OrderChecks.WouldStartWarFever"/>
    public bool IsWarFever() => OrderChecks.WouldStartWarFever;
    public bool GetIsDayShowPanel() => OrderChecks.AsksAboutWarFever;
    /// <summary>True means that the order has been given here, or waits for the player's consent.</summary>
    public bool CheckWarFever(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation) =>
        OrderChecks.GaveAsWar(type, targetId, () => m_orders.GiveAgreed(armyIndex, type, targetId, pos));
    /// <summary>Despite its name, it tells the player which research he lacks to gather there.</summary>
    public bool GetIsCollectRssItem(long targetId) => OrderChecks.RequireResearchFor(targetId);
    /// <summary>
    /// Accepts null for the units, so callers can pass LastSoldiersDataSend without a test of their
    /// own.
    /// </summary>
    public bool CheckSoldiersEnough(List<FormationUnit>? units) => OrderChecks.RequireSoldiers(units);

    // What stands on the map: MarchTargets
    public string GetBattleTargetName(long objectId) => MarchTargets.NameOf(objectId);
    /// <summary>
    /// Turns what stands on the map into the TroopAttackType that the order methods above expect.
    /// </summary>
    public TroopAttackType GetTroopAttackType(long objectId) => MarchTargets.OrderFor(objectId);
    public bool IsBuildAttackMe(long objectId) => MarchTargets.IsFoughtByUs(objectId);
    public bool IsProvince(Vector2 pos) => MarchTargets.IsInReach(pos);

    // Figures: ArmyFigures
    public static long GetFightingCount(IReadOnlyDictionary<int, int> soldiers) => ArmyFigures.Power(soldiers);
    /// <summary>
    /// Needs no argument, unlike the figures below, which are worked out for given heroes or
    /// soldiers.
    /// </summary>
    public int GetTroopDispatchNum() => ArmyFigures.Slots();
    public int GetHeroTroopsCapacity(long heroId) => ArmyFigures.Capacity(heroId);
    /// <summary>
    /// Takes both heroes, where GetHeroTroopsCapacity takes one, so the two figures are not
    /// interchangeable.
    /// </summary>
    public int GetRallyTroopsCapacity(long heroId, long viceId) => ArmyFigures.RallyCapacity(heroId, viceId);
    public float GetArmySpeed(IReadOnlyDictionary<int, int> soldiers, long heroId, long viceId) => ArmyFigures.Speed(soldiers, heroId, viceId);
    public float GetTroopsSpaceMulti(long heroId, long viceId) => ArmyFigures.LoadFactor(heroId, viceId);
    /// <summary>
    /// Besides soldiers and heroes it needs the kind of resource, so ask again for each kind.
    /// </summary>
    public long GetArmyWeight(IReadOnlyDictionary<int, int> soldiers, long heroId, long viceId, RssType type) =>
        ArmyFigures.Load(soldiers, heroId, viceId, type);
    /// <summary>
    /// Counts the soldiers in the same kind of map from which GetFightingCount takes their power.
    /// </summary>
    public long GetArmySum(IReadOnlyDictionary<int, int> soldiers) => ArmyFigures.Count(soldiers);
    public long GetHeroPower(long heroId, long viceId) => ArmyFigures.HeroPower(heroId, viceId);

    // The server's moves: MarchMoves, MarchStatus
    public static long ConvertToArmyStatus(MarchCommandStatus status, MarchCommandTarget target) => MarchStatus.Of(status, target);
    /// <summary>
    /// For callers that also know whether there is a battle and a path; the shorter overload leaves
    /// both to MarchStatus.
    /// </summary>
    public static long ConvertToArmyStatus(MarchCommandStatus status, MarchCommandTarget target, bool isBattle, bool hasPath) =>
        MarchStatus.Of(status, target, isBattle, hasPath);
    public void TroopUpdateMovePath(MsgGS2CLEntityMovePathNotice notice, ArmyLandObjData army) => MarchMoves.OnPath(notice, army);
    public void TroopMarch(ArmyLandObjData army) => MarchMoves.Walk(army);
    /// <summary>
    /// The move may be null, so an entity can be reported without one.
    /// </summary>
    public void UpdateMove(MoveData? move, long entityId) => MarchMoves.ComeIntoView(move, entityId);
    /// <summary>
    /// This overload and the next take the same notice; the declared type of the second argument
    /// decides whether an army or a monster is stopped.
    /// </summary>
    public void TroopStopMove(MsgGS2CLEntityStopMoveNotice notice, ArmyLandObjData army) => MarchMoves.Stop(army);
    public void TroopStopMove(MsgGS2CLEntityStopMoveNotice notice, BarbarianLandObjData monster) => MarchMoves.Stop(monster);
    /// <summary>
    /// Gets no army, unlike TroopUpdateMovePath, so the notice alone must tell which march is
    /// meant.
    /// </summary>
    public void TroopMarchNotice(MsgGS2CLMarchCommandUpdateNotice notice) => MarchMoves.OnCommand(notice);
    public void CheckNeedCreateFormation(long entityId) => MarchMoves.LoadAgain(entityId);
    public void TroopCheckMovePath(MsgGS2CLEntityUpdateMovePathNotice notice) => MarchMoves.PutBack(notice);
    /// <summary>
    /// The one member of this group that goes to the global effect mediator and not to the classes
    /// for moves.
    /// </summary>
    public void AddPathPosEffect(Vector3 pos, float scale, string name) =>
        Global<GlobalEffectMediator>().AddPathPosTipEffect(pos, scale, name);
}
