using System.Diagnostics.CodeAnalysis;
using Protomsg;

namespace Client;

/// <summary>
/// The entities of the world map that the client knows, by their ids. Only <see cref="LandObjMediator"/> adds and removes.
/// </summary>
public sealed class LandObjNodeProxy : GameProxy
{
    private readonly Dictionary<long, LandObjNodeBase> m_nodes = [];

    public override void OnRemove() => Clear();

    public bool ContainsId(long id) => m_nodes.ContainsKey(id);

    /// <summary>The registry itself, which must not change while it is walked.</summary>
    public Dictionary<long, LandObjNodeBase> GetAllLandObjNode() => m_nodes;

    public bool TryGetLandObjNodeById(long id, [NotNullWhen(true)] out LandObjNodeBase? node) => m_nodes.TryGetValue(id, out node);

    public bool TryGetLandObjDataById(long id, [NotNullWhen(true)] out LandObjDataBase? data) =>
        (data = m_nodes.TryGetValue(id, out var node) ? node.NodeData : null) != null;

    /// <typeparam name="T">A class of data, or the interface of a component.</typeparam>
    public T? GetLandObjDataById<T>(long id) where T : class => m_nodes.TryGetValue(id, out var node) ? node.NodeData as T : null;

    public List<T> GetLandObjDatas<T>() where T : class => [.. m_nodes.Values.Select(node => node.NodeData).OfType<T>()];

    /// <summary>The node is not registered yet.</summary>
    public LandObjNodeBase? CreateLandObjNodeByType(ELandObjNodeType type) => LandObjNodeFactory.GetNodeByType(type);

    public void AddNode(long id, LandObjNodeBase node) => m_nodes.Add(id, node);

    /// <summary>Leaves the scene object to the loader.</summary>
    public bool RemoveNode(long id, [NotNullWhen(true)] out LandObjDataBase? data)
    {
        data = null;
        if (!m_nodes.TryGetValue(id, out var node))
            return false;

        node.Dispose();
        m_nodes.Remove(id);
        data = node.NodeData;
        return true;
    }

    /// <summary>Drops all entities with their scene objects, and tells nobody.</summary>
    public void Clear()
    {
        foreach (var node in m_nodes.Values)
        {
            DestroySceneObject(node.NodeData);
            node.NodeData.LoadStatus = LandObjLoadStatus.Removed;
        }

        m_nodes.Clear();
    }

    /// <summary>
    /// An ally's city has moved. Near the ground the view's own notices say so; from afar only the alliance does. The player's own city
    /// is an ally's too, but takes off and lands by itself.
    /// </summary>
    public void UpdateMemberPos(long cityId, vector2d pos, bool isMoveInLowLod)
    {
        if ((!isMoveInLowLod && !Proxy<RssProxy>().IsSeenFromAfar) || cityId == Proxy<PlayerProxy>().MyCityEntityId
            || GetLandObjDataById<CastleLandObjData>(cityId) is not { } city)
            return;

        var before = city.objectPos;
        city.Set(new MapData { Position = pos });
        if (city.objectPos != before)
            Notify(CmdConstant.MoveOtherCity, city.playerRid);
        city.gameobject.OrNull()?.Position = city.Pos.Value;
        Notify(CmdConstant.LandObjHUDUpdate, new HashSet<long> { cityId });
    }

    /// <summary>The reference goes too: a pooled object soon belongs to somebody else.</summary>
    internal static void DestroySceneObject(LandObjDataBase data)
    {
        if (data.gameobject.Exists())
            CoreUtils.assetService?.Destroy(data.gameobject);
        data.gameobject = null;
    }
}
