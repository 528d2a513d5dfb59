/*
 * Keeps the fight panels and the passing texts by object id and drives them from map messages. A
 * create message makes a panel unless a living one exists, data messages go to the living panel,
 * and remove messages close it and free its stance. Texts are also made on demand when data for
 * them arrives. UpdateStances ranks the marches' panels at intervals.
 */
using static Client.CmdConstant;

namespace Client;

// The panels and the passing texts of fights. One whose object has gone counts as none, so that the next request makes it anew.
public sealed partial class TroopHUDMediator
{
    private const double StanceSeconds = 1.5;

    private readonly Dictionary<long, FightUiHudView> m_panels = [];
    private readonly Dictionary<long, FightShootHudView> m_texts = [];
    private readonly StanceLayers m_stances = new();
    private double m_nextStances;

    /// <summary>A march that gathers fights as its mine.</summary>
    public static long GetFightEntityId(long id) =>
        TroopHelp.GetArmyLandObjData(id) is { collectEntityId: not 0 } army ? army.collectEntityId : id;

    public PlayerFightUiHudView? GetPlayerFightUiHudView(long troopId) => PanelOf(troopId) as PlayerFightUiHudView;

    /// <summary>
    /// A panel that closed itself stays in m_panels but is not returned here; Add or RemoveFightHud
    /// takes it out later.
    /// </summary>
    internal FightUiHudView? PanelOf(long id) => m_panels.GetValueOrDefault(id) is { IsFighting: true } panel ? panel : null;

    private void ListenToFights()
    {
        On<long>(MapCreateTroopFightHud, PlayTroopFightHud);
        On<long>(MapCreateMonsterFightHud, PlayMonsterFightHud);
        On<long>(MapCreateBuildingFightHud, id => PlayBuildingFightHud(GetFightEntityId(id)));
        OnEach([MapRemoveTroopFightHud, MapRemoveMonsterFightHud, MapRemoveBuildingFightHud], RemoveFightHud);
        On<BattleUIData>(MapSetFightBattleUIData, data => PanelOf(data.id)?.SetBattleUIData(data));
        On<long>(UpdateTroopHudFightUIColor, id => GetPlayerFightUiHudView(id)?.UpdateUIColorInfo());
        On<long>(MapUpdateBuildingHead, id => (PanelOf(id) as MapBuildingFightHudView)?.UpdateBuildingHead());
        // Making the texts ahead gives their view time to arrive, as data that comes before it is
        // dropped.
        On<long>(MapCreateShottTextHud, id => CreateFightShottText(id));
        On<BattleUIData>(MapPlayShottTextHud, data => CreateFightShottText(data.id)?.SetShootViewData(data));
        On<long>(MapStopShottTextHud, RemoveShootHud);
    }

    private void UpdateStances()
    {
        // Without panels the next time is not moved on, so ranking need not wait out an interval
        // when the first one appears.
        if (Time.RealNow < m_nextStances || m_panels.Count == 0)
            return;

        m_nextStances = Time.RealNow + StanceSeconds;
        m_stances.UpdateTargetStanceInfo(m_panels.Values.OfType<PlayerFightUiHudView>());
    }

    private T Add<T>(long id) where T : FightUiHudView, new()
    {
        // A closed panel may still be listed under this id. Removing it also takes it out of
        // m_stances, where it would go on holding a rank.
        RemoveFightHud(id);
        return (T)(m_panels[id] = new T());
    }

    /// <summary>Only the player's own fights take the pop-ups away: he cannot help it if strangers begin one.</summary>
    private void PlayTroopFightHud(long id)
    {
        if (PanelOf(id) != null || TroopHelp.GetArmyLandObjData(id) is not { } army || army.gameobject.OrNull() is not { } formation)
            return;

        CloseTroopSelectHudUI(army.isPlayerHave ? 0 : id);
        Add<PlayerFightUiHudView>(id).Create(army, formation);
    }

    private void PlayMonsterFightHud(long id)
    {
        if (PanelOf(id) == null && TroopHelp.GetBarbarianLandObjData(id) is { } monster && monster.gameobject.OrNull() is { } formation)
            Add<MonsterFightUiHudView>(id).Create(monster, formation);
    }

    private void PlayBuildingFightHud(long id)
    {
        // Runs before the check for an existing panel, so the long-press HUD of this building goes
        // even if the fight is already shown.
        if (m_longTouchBuildingTroopHud?.TouchBuildingId == id)
            CloseLongPressBuildingTroopHud();
        if (PanelOf(id) == null && TroopHelp.GetLandObjData(id) is { } building && building.gameobject.OrNull() is { } target)
            Add<MapBuildingFightHudView>(id).Create(id, target, building);
    }

    private void RemoveFightHud(long id)
    {
        // Remove messages may name an object that has no panel; then nothing happens.
        if (!m_panels.Remove(id, out var panel))
            return;

        panel.FadeOut();
        if (panel is PlayerFightUiHudView march)
            m_stances.Remove(march);
    }

    /// <returns>Null for an entity that is not drawn.</returns>
    private FightShootHudView? CreateFightShottText(long id)
    {
        // Texts are kept under the mine's id while a march gathers: for march 7 in mine 40,
        // requests for 7 and for 40 both lead to the entry 40.
        id = GetFightEntityId(id);
        if (m_texts.GetValueOrDefault(id) is { IsShown: true } shown)
            return shown;

        // An entry that is no longer shown is closed and dropped first, even if the object turns
        // out not to be drawn.
        RemoveShootHud(id);
        if (TroopHelp.GetLandObjData(id)?.gameobject.OrNull() == null)
            return null;

        var texts = m_texts[id] = new FightShootHudView();
        texts.Create(id);
        return texts;
    }

    /// <summary>A march that enters a mine leaves its own texts behind.</summary>
    private void RemoveShootHud(long id)
    {
        // The id as given is tried first, and the mine's id only if that finds nothing. So march
        // 7, now in mine 40, first loses the texts made before it went in, and those of the mine
        // stay.
        if (m_texts.Remove(id, out var texts) || m_texts.Remove(GetFightEntityId(id), out texts))
            texts.Destroy();
    }
}
