// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using Protomsg;

namespace Client;

/// <summary>The skills and fires of buildings of the record store. The buildings of the live map get theirs from their labels.</summary>
public sealed class MapBuildingFightHandler : IMapBuildingFightHandler
{
    /// <summary>
    /// Keyed by skill and not by building, so effects cannot be stopped for one building alone.
    /// </summary>
    private readonly Dictionary<int, Handle> m_skills = [];
    /// <summary>
    /// Keyed by building, with one fire at most for each.
    /// </summary>
    private readonly Dictionary<long, Handle> m_fires = [];

    /// <summary>
    /// Defined by exclusion: a kind added to RssType counts as a building unless it is named here
    /// or is a monster type.
    /// </summary>
    public static bool IsBuilding(RssType type) => type is not (RssType.Troop or RssType.Expedition) && !TroopHelp.IsMonsterType(type);

    public static void PlayBuffEffect(long id)
    {
        // Shows the first buff alone. A missing or empty list matches nothing.
        if (RecordOf(id) is { battleBuff: [var first, ..] } record && record.gameobject.OrNull() is { } building)
            WorldMapLogicMgr.Instance.BattleBuffHandler?.CreateBuffGo(id, (int)first.buffId, building);
    }

    public void Init() => Clear();

    public void Clear()
    {
        StopSkill(0);
        // StopBurning removes the entry while the keys are being walked, which Dictionary allows
        // for removals but not for additions.
        foreach (var id in m_fires.Keys)
            StopBurning(id);
    }

    public void PlaySkills(long id, long targetId, int skillId)
    {
        if (RecordOf(id) is not { } record || !IsBuilding((RssType)record.objectType) || record.gameobject.OrNull() is not { } building)
            return;

        FigureEffects.Attach(Data.Find<EffectInfoDefine>(skillId)?.effectID ?? "", building, effect =>
        {
            // Looked up once the effect is there, not when the skill was ordered. If the target
            // has gone by then, the effect is not turned.
            if (RecordOf(targetId)?.gameobject.OrNull() is { } target)
                FightAnchor.TurnTowards(effect, target.Position);
            m_skills.TryAdd(skillId, new Handle(effect));
        });
    }

    /// <summary>Of all buildings.</summary>
    public void StopSkill(long id)
    {
        foreach (var effect in m_skills.Values)
            CoreUtils.assetService?.Destroy(effect.As<SceneObject>());
        m_skills.Clear();
    }

    public void PlayBuildingHud(long id) => Notify(CmdConstant.MapCreateBuildingFightHud, id);

    public void StopBuildingHud(long id) => Notify(CmdConstant.MapRemoveBuildingFightHud, id);

    public void UpdateWorldHud(long id, bool isFighting)
    {
        if (RecordOf(id) is not { } record)
            return;

        // The end of one building's fight removes the skill effects of all of them, since
        // StopSkill does not tell them apart.
        if (!isFighting)
            StopSkill(id);
        record.isFight = isFighting;
        Notify(CmdConstant.MapObjectHUDUpdate, record);
    }

    public void PlayBurning(long id)
    {
        // Done before the checks, so a building that has ceased to burn loses its old fire here
        // too.
        StopBurning(id);
        if (RecordOf(id) is not { } record || !IsBurning(record) || record.gameobject.OrNull() is not { } building)
            return;

        FigureEffects.Attach(RS.FireName[^1], building, fire =>
        {
            // Another fire may have been attached since the order was given. It has to go before
            // its handle is overwritten, or nothing could destroy it later.
            StopBurning(id);
            (fire.Name, m_fires[id]) = ($"BuildingFire_{id}", new Handle(fire));
            // The building may have stopped burning in the meantime. The handle is stored by now,
            // so StopBurning finds this fire. A kind without a definition gets no timer and burns
            // until StopBurning is called.
            if (!IsBurning(record))
                StopBurning(id);
            else if (Data.Find<AllianceBuildingTypeDefine>((int)record.objectType) is { } kind)
                Timer.Start(kind.burning_time, () => StopBurning(id), owner: fire);
        });
    }

    public void StopBurning(long id)
    {
        // Takes the handle out and tests for it in one step, so a second call, or one for a
        // building without fire, does nothing.
        if (m_fires.Remove(id, out var fire))
            CoreUtils.assetService?.Destroy(fire.As<SceneObject>());
    }

    private static bool IsBurning(MapObjectInfoEntity record) => record.guildBuildStatus == (long)MapBuildingStatus.KMapBuildingStatusBurn;

    private static MapObjectInfoEntity? RecordOf(long id) => Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id);
}
