/*
 * A mediator is created at the first update that finds a scene object, and later updates go to the
 * same one. It is destroyed by RemoveByObjectId, by Clear, or by an update that finds the scene
 * object gone.
 */
namespace Client;

/// <summary>Keeps an effect mediator for each alliance building, pass and holy land that has a scene object.</summary>
internal sealed class MapObjectEffects
{
    private readonly Dictionary<long, IBaseWorldEffectMediator?> m_mediators = [];

    public void UpdateMapObjectEffect(LandObjDataBase data, MapObjEffectEvent mapEvent)
    {
        if (data.gameobject.IsMissing())
        {
            RemoveByObjectId(data.objectId);
            return;
        }

        // Null is stored too for families without effects, so their family is not examined again
        // at each update. Init runs once, before the first UpdateEffects.
        if (!m_mediators.TryGetValue(data.objectId, out var mediator))
            (mediator = m_mediators[data.objectId] = CreateMapObjectEffectMediator(data))?.Init(data);
        mediator?.UpdateEffects(data, mapEvent);
    }

    public void RemoveByObjectId(long objectId)
    {
        if (m_mediators.Remove(objectId, out var mediator))
            mediator?.Destroy();
    }

    public void Clear()
    {
        foreach (var mediator in m_mediators.Values)
            mediator?.Destroy();
        m_mediators.Clear();
    }

    private static IBaseWorldEffectMediator? CreateMapObjectEffectMediator(LandObjDataBase data) => data.Family switch
    {
        MapFamily.AllianceBuilding => new GuildLandEffectMediator(),
        MapFamily.Pass or MapFamily.HolySite => new HolylandEffectMediator(),
        _ => null,
    };
}
