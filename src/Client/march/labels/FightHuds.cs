using Engine.UI;

namespace Client;

/// <summary>
/// The panels and the passing texts of fights, by the entity that fights. One whose object has gone counts as none, so that the next
/// request makes it anew.
/// </summary>
internal sealed class FightHuds(TroopHUDMediator huds)
{
    private const double StanceSeconds = 1.5;

    /// <summary>A portrait with the name below it, and how far that reaches from the portrait's middle to the left and down.</summary>
    private static readonly Vector2 s_portrait = new(96, 116), s_portraitFoot = new(48, 76);

    private readonly Dictionary<long, FightUiHudView> m_panels = [];
    private readonly Dictionary<long, FightShootHudView> m_texts = [];
    private readonly StanceLayers m_stances = new();
    private double m_nextStances;

    public IEnumerable<long> Fighting => m_panels.Keys;

    public bool Has(long id) => m_panels.ContainsKey(id);

    public FightUiHudView? PanelOf(long id) => m_panels.GetValueOrDefault(id) is { IsFighting: true } panel ? panel : null;

    /// <inheritdoc cref="TroopHUDMediator.AddPortraits"/>
    public void AddPortraits(List<Rect> found)
    {
        foreach (var panel in m_panels.Values)
        {
            if (PortraitOf(panel) is { } portrait)
                found.Add(portrait);
        }
    }

    /// <summary>Whether the portrait of another than this fighter lies there.</summary>
    public bool IsPortraitAt(Rect place, long except)
    {
        foreach (var (id, panel) in m_panels)
        {
            if (id != except && PortraitOf(panel)?.Overlaps(place) == true)
                return true;
        }

        return false;
    }

    public void UpdateStances()
    {
        if (Time.RealNow < m_nextStances || m_panels.Count == 0)
            return;

        m_nextStances = Time.RealNow + StanceSeconds;
        m_stances.UpdateTargetStanceInfo(m_panels.Values.OfType<PlayerFightUiHudView>());
    }

    /// <summary>Fighters stand close together, and a level is often reached as the enemy is routed.</summary>
    public void KeepLevelsClear()
    {
        foreach (var texts in m_texts.Values)
        {
            if (!texts.TellsLevel)
                continue;

            foreach (var other in m_texts.Values)
                texts.LowerLevelBelow(other);
        }
    }

    /// <summary>Only the player's own fights take the pop-ups away: he cannot help it if strangers begin one.</summary>
    public void PlayTroop(long id)
    {
        if (PanelOf(id) != null || TroopHelp.GetArmyLandObjData(id) is not { } army || army.gameobject.OrNull() is not { } formation)
            return;

        huds.CloseTroopSelectHudUI(army.isPlayerHave ? 0 : id);
        Add<PlayerFightUiHudView>(id).Create(army, formation);
    }

    public void PlayMonster(long id)
    {
        if (PanelOf(id) == null && TroopHelp.GetBarbarianLandObjData(id) is { } monster && monster.gameobject.OrNull() is { } formation)
            Add<MonsterFightUiHudView>(id).Create(monster, formation);
    }

    public void PlayBuilding(long id)
    {
        if (PanelOf(id) == null && TroopHelp.GetLandObjData(id) is { } building && building.gameobject.OrNull() is { } target)
            Add<MapBuildingFightHudView>(id).Create(id, target, building);
    }

    public void Remove(long id)
    {
        if (!m_panels.Remove(id, out var panel))
            return;

        panel.FadeOut();
        if (panel is PlayerFightUiHudView march)
            m_stances.Remove(march);
    }

    /// <returns>Null for an entity that is not drawn.</returns>
    public FightShootHudView? TextsOf(long id)
    {
        id = TroopHUDMediator.GetFightEntityId(id);
        if (m_texts.GetValueOrDefault(id) is { IsShown: true } shown)
            return shown;

        RemoveTexts(id);
        if (TroopHelp.GetLandObjData(id)?.gameobject.OrNull() == null)
            return null;

        var texts = m_texts[id] = new FightShootHudView();
        texts.Create(id);
        return texts;
    }

    /// <summary>A march that enters a mine leaves its own texts behind.</summary>
    public void RemoveTexts(long id)
    {
        if (m_texts.Remove(id, out var texts) || m_texts.Remove(TroopHUDMediator.GetFightEntityId(id), out texts))
            texts.Destroy();
    }

    public void ClearTexts()
    {
        foreach (var texts in m_texts.Values)
            texts.Destroy();
        m_texts.Clear();
    }

    private static Rect? PortraitOf(FightUiHudView panel) =>
        panel is FormationFightHudView { HuduiView: { bDispose: false, IsActive: true, uiObj: not null } hud }
            ? new Rect(hud.uiObj.Rect()!.AnchoredPosition - s_portraitFoot, s_portrait)
            : null;

    private T Add<T>(long id) where T : FightUiHudView, new()
    {
        Remove(id);
        return (T)(m_panels[id] = new T());
    }
}
