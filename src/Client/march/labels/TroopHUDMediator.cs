/*
 * Creates, shows and closes the labels, selection pop-ups, cave bars and fight panels that stand
 * over map entities, in answer to the notifications registered in Listen. One entity id can have a
 * label, a pop-up and a fight panel at once, and SetTroopHudActive makes the label give way. Fight
 * panels and shot texts are kept by FightHuds. Update turns to the fights first and to the pop-ups
 * after them, because StepOver places a pop-up's orders by the fight panels' positions and
 * portraits.
 */
using static Client.CmdConstant;

namespace Client;

/// <summary>Owns whatever is pinned over marches and fights, by the id of the entity that it belongs to.</summary>
public sealed class TroopHUDMediator : GameMediator
{
    /// <summary>Beyond it the map shows icons.</summary>
    public const float FarthestZoom = 3000;

    /// <summary>The type of a request for a pop-up without commands.</summary>
    public const string HideCommands = "hideCMDBtns";

    private readonly Dictionary<long, TroopStateHud> m_labels = [];
    /// <summary>
    /// Kept in the order of selection, because StepOver makes a pop-up avoid those with a lower
    /// index.
    /// </summary>
    private readonly OrderedDictionary<long, TroopSelectHud> m_popUps = [];
    private readonly Dictionary<long, VisitCaveHudView> m_caveBars = [];
    private readonly FightHuds m_fights;
    private LongTouchBuildingTroopsHudView? m_longTouchBuildingTroopHud;
    private bool m_isHideCMDBtns, m_areNamesStale;

    public TroopHUDMediator() => m_fights = new FightHuds(this);

    private static ITroopLine? Lines => WorldMapLogicMgr.Instance.TroopLinesHandler?.GetITroopLine();

    /// <summary>A march that gathers fights as its mine.</summary>
    public static long GetFightEntityId(long id) =>
        TroopHelp.GetArmyLandObjData(id) is { collectEntityId: not 0 } army ? army.collectEntityId : id;

    public override void Update()
    {
        m_fights.UpdateStances();
        m_fights.KeepLevelsClear();
        MovePopUps();
        if (m_areNamesStale)
            UpateMeTroopGuildAddName();
    }

    public PlayerFightUiHudView? GetPlayerFightUiHudView(long troopId) => PanelOf(troopId) as PlayerFightUiHudView;

    public HUDUI? GetSelectHudUI() => m_popUps.Values.FirstOrDefault()?.Hud;

    /// <summary>Of several selected marches, only the one in hand has commands.</summary>
    public bool GetIsHideCMDBtns(long troopId) =>
        Proxy<TroopProxy>() is { MultiSelectTroopList.Count: >= 2 } marches ? troopId != marches.CurSelectTroopId : m_isHideCMDBtns;

    /// <param name="troopId">0 for all.</param>
    public void CloseTroopSelectHudUI(long troopId)
    {
        // The ids are copied first because the loop removes from m_popUps. With pop-ups for 5 and
        // 9, a troopId of 9 closes one and 0 closes both.
        foreach (var id in m_popUps.Keys.Where(id => troopId == 0 || id == troopId).ToArray())
        {
            m_popUps.Remove(id, out var popUp);
            popUp!.Hud.Close();
            GetPlayerFightUiHudView(id)?.CloseOtherTroopHudView();
            // TroopStateHud still declines to show the label in a fight. When RemoveHUDByID is the
            // caller, the label is already gone and this does nothing.
            SetTroopHudActive(id, true);
        }
    }

    public void RemoveHUDByID(long id)
    {
        m_fights.Remove(id);
        if (m_labels.Remove(id, out var label))
            label.Close();
        // To CloseTroopSelectHudUI 0 means all, so without this test removing entity 0 would close
        // every selection.
        if (id != 0)
            CloseTroopSelectHudUI(id);
    }

    /// <summary>The heads over a building that is being held stay.</summary>
    public void ClearTroopHud()
    {
        // The keys are copied because RemoveHUDByID changes the collections. An id that is in more
        // than one comes up again, and finds its label and pop-up already gone.
        foreach (var id in (long[])[.. m_labels.Keys, .. m_popUps.Keys, .. m_fights.Fighting])
            RemoveHUDByID(id);
        // No copy is needed here: Dictionary, unlike OrderedDictionary, lets Remove run during an
        // enumeration.
        foreach (var id in m_caveBars.Keys)
            RemoveVisitCaveHud(id);
        m_fights.ClearTexts();
    }

    /// <summary>The places of the fighting and the chosen marches' portraits, with their names, on the canvas.</summary>
    internal void AddPortraits(List<Rect> found, bool withOrders = false)
    {
        m_fights.AddPortraits(found);
        foreach (var (_, popUp) in m_popUps)
        {
            // A selected march whose fight panel shows its head has an empty Place, so it adds
            // nothing here, and its orders are left out even with withOrders.
            if (popUp.Place.Width > 0)
                found.Add(withOrders ? popUp.Outline : popUp.Place);
        }
    }

    /// <inheritdoc cref="FightHuds.IsPortraitAt"/>
    internal bool IsPortraitAt(Rect place, long except) => m_fights.IsPortraitAt(place, except);

    /// <param name="plates">The names of cities and buildings, on the canvas.</param>
    internal void KeepNamesClear(List<Rect> plates)
    {
        foreach (var label in m_labels.Values)
            label.KeepNameClear(plates);
    }

    internal FightUiHudView? PanelOf(long id) => m_fights.PanelOf(id);

    protected override void Listen()
    {
        On(MapCreateTroopHud, CreateTroopHud);
        On(MapRemoveTroopHud, RemoveHUDByID);
        On(MapClearTroopHud, ClearTroopHud);
        OnEach([LandObjHUDUpdate, MapUpdateTroopHud], id => m_labels.GetValueOrDefault(id)?.OnUpdateTroopHudState());
        On(MapCloseTroopHudScale, id => SetTroopHudActive(id, false));
        // A selected march keeps its label hidden when the scale opens again, since its pop-up
        // takes that place.
        On(MapOpenTroopHudScale, id => SetTroopHudActive(id, !m_popUps.ContainsKey(id)));
        On(MapUpdateArmyName, UpdateTroopGuildAddName);
        On(CmdConstant.UpdateTroopHudUIColor, UpdateTroopHudUIColor);

        // Every march that comes into view reports its names, so all labels are written anew at most once a frame.
        On([AllianceEixt, AllianceJoinUpdate, MapUpdateGuildAddName, UpdatePlayerName],
            () => m_areNamesStale = true);
        On(AllianceJoinUpdate, () => CloseTroopSelectHudUI(0));

        OnRaw(MapCreateTroopSelectHud, request => CreateSelectHUD(request.BodyAs<long>(), request.Type == HideCommands));
        On(MapRemoveTroopSelectHud, id => CloseTroopSelectHudUI(id));
        On(MapCreateVisitCaveHud, PlayVisitCaveHud);
        On(MapRemoveVisitCaveHud, RemoveVisitCaveHud);
        On(OnLongPressBuildingTroops, ShowLongPressBuildingTroopHud);
        On(OnClearLongPressBuildingTroops, CloseLongPressBuildingTroopHud);
        ListenToFights();
    }

    private void ListenToFights()
    {
        On(MapCreateTroopFightHud, m_fights.PlayTroop);
        On(MapCreateMonsterFightHud, m_fights.PlayMonster);
        // An army with collectEntityId 77 gets its panel under 77, which is also the id that
        // PlayBuildingFight compares with the held building.
        On(MapCreateBuildingFightHud, id => PlayBuildingFight(GetFightEntityId(id)));
        OnEach([MapRemoveTroopFightHud, MapRemoveMonsterFightHud, MapRemoveBuildingFightHud], m_fights.Remove);
        On(MapSetFightBattleUIData, data => PanelOf(data.id)?.SetBattleUIData(data));
        On(UpdateTroopHudFightUIColor, id => GetPlayerFightUiHudView(id)?.UpdateUIColorInfo());
        On(MapUpdateBuildingHead, id => (PanelOf(id) as MapBuildingFightHudView)?.UpdateBuildingHead());
        On(MapCreateShottTextHud, id => m_fights.TextsOf(id));
        On(MapPlayShottTextHud, data => m_fights.TextsOf(data.id)?.SetShootViewData(data));
        On(MapStopShottTextHud, m_fights.RemoveTexts);
    }

    /// <summary>The mark that leads home keeps clear of them.</summary>
    private void MovePopUps()
    {
        var haveMoved = false;
        for (var i = 0; i < m_popUps.Count; i++)
        {
            var popUp = m_popUps.GetAt(i).Value;
            // Taken before StepOver, which resets and recomputes Outline. Going up by index
            // matters too, as each pop-up avoids the places that earlier ones have just taken.
            var outline = popUp.Outline;
            popUp.StepOver(m_popUps, i);
            haveMoved |= popUp.Outline != outline;
        }

        if (haveMoved)
            FindMediator<MapUIiconMyCityMediator>()?.SetCurViewPos();
    }

    /// <summary>Notifications that name one entity, or a set of them.</summary>
    private void OnEach(string[] names, Action<long> handler) => Array.ForEach(names, name => OnRaw(name, notification =>
    {
        // The set is walked as it is, so a handler must not change it. A body that is neither a
        // set nor a long is ignored.
        if (notification.Body is HashSet<long> ids)
        {
            foreach (var id in ids)
                handler(id);
        }
        else if (notification.TryGetBody<long>(out var id))
        {
            handler(id);
        }
    }));

    private void PlayBuildingFight(long id)
    {
        if (m_longTouchBuildingTroopHud?.TouchBuildingId == id)
            CloseLongPressBuildingTroopHud();
        m_fights.PlayBuilding(id);
    }

    private void CreateTroopHud(long id)
    {
        // A second request for the same id keeps the first label; overwriting the entry would
        // leave that label's HUD open with nothing left to close it.
        if (m_labels.ContainsKey(id))
        {
            Log.Error($"部队已经生成过这个hud{id}");
        }
        else if (TroopHelp.GetLandObjData(id) is MovingLandObjData march)
        {
            m_labels[id] = new TroopStateHud(march);
            // The wish may come before the view does; the label stores it and applies it in its
            // init callback.
            SetTroopHudActive(id, !m_popUps.ContainsKey(id) && !m_fights.Has(id));
        }
    }

    private void SetTroopHudActive(long id, bool isWanted) => m_labels.GetValueOrDefault(id)?.SetTroopHudActive(isWanted);

    private void UpateMeTroopGuildAddName()
    {
        // Cleared before the loop, so that a notification raised during it counts for the next
        // frame.
        m_areNamesStale = false;
        foreach (var (id, label) in m_labels)
        {
            label.UpdateName();
            Lines?.UpdateLineColor(id);
        }
    }

    private void UpdateTroopGuildAddName(long id)
    {
        m_labels.GetValueOrDefault(id)?.UpdateName();
        m_popUps.GetValueOrDefault(id)?.OnSelectTroopHudCallBack();
        Lines?.UpdateLineColor(id);
    }

    private void UpdateTroopHudUIColor(long id)
    {
        m_labels.GetValueOrDefault(id)?.UpdateTroopHudUIColor();
        Lines?.UpdateLineColor(id);
    }

    private void CreateSelectHUD(long id, bool hidesCommands)
    {
        var marches = Proxy<TroopProxy>();
        // Set even when the pop-up exists, so that a repeated request can show or hide its
        // commands through ShowCommands below.
        m_isHideCMDBtns = hidesCommands;
        if (!m_popUps.ContainsKey(id))
        {
            // Without a multi-selection the new pop-up replaces the old one; with one, the others
            // stay.
            if (marches.MultiSelectTroopList.Count == 0)
                CloseTroopSelectHudUI(0);
            if (marches.IsPlayOwnTroop(id))
                Notify(OnOpenSelectMainTroop, id);
            else
                Notify(MapRemoveSelectEffect);
            if (TroopHelp.GetLandObjData(id) is not MovingLandObjData march || march.gameobject.IsMissing())
                return;

            SetTroopHudActive(id, false);
            // Handlers of the notifications above may have opened this pop-up meanwhile, and Add
            // throws on a key that is present.
            if (!m_popUps.ContainsKey(id))
                m_popUps.Add(id, new TroopSelectHud(this, march));
        }

        m_popUps[id].ShowCommands();
        if (TroopNames.IsExpedition || marches.IsPlayOwnTroop(id))
            GetPlayerFightUiHudView(id)?.ShowFightStatus();
    }

    /// <summary>A cave that is drawn anew gets a new bar.</summary>
    private void PlayVisitCaveHud(long id)
    {
        RemoveVisitCaveHud(id);
        if (TroopHelp.GetLandObjData(id) is CaveLandObjData cave)
            (m_caveBars[id] = new VisitCaveHudView()).Create(cave);
    }

    private void RemoveVisitCaveHud(long id)
    {
        if (m_caveBars.Remove(id, out var bar))
            bar.Close();
    }

    private void ShowLongPressBuildingTroopHud(long buildingId)
    {
        if (m_longTouchBuildingTroopHud?.TouchBuildingId == buildingId)
            return;

        CloseLongPressBuildingTroopHud();
        m_longTouchBuildingTroopHud = new LongTouchBuildingTroopsHudView();
        m_longTouchBuildingTroopHud.Create(buildingId);
    }

    /// <summary>
    /// Can be called when nothing is shown. Clearing the field lets the same building be shown
    /// again later.
    /// </summary>
    private void CloseLongPressBuildingTroopHud()
    {
        m_longTouchBuildingTroopHud?.Close();
        m_longTouchBuildingTroopHud = null;
    }
}
