using Protomsg;

namespace Client;

/// <summary>The player's caravans that are on the map.</summary>
public sealed class TransportProxy : GameProxy
{
    private const int MaxIndex = 19;

    /// <summary>The index of each, by entity id.</summary>
    private readonly OrderedDictionary<long, int> m_dicTransport = [];

    public void AddTransport(TransportLandObjData transport)
    {
        m_dicTransport[transport.objectId] = transport.transportIndex;
        Notify(CmdConstant.OnTroopDataChanged);
    }

    public void RemoveTransport(TransportLandObjData transport) => RemoveTransportByObjectId(transport.objectId);

    public void RemoveTransportByObjectId(long entityId)
    {
        if (m_dicTransport.Remove(entityId))
            Notify(CmdConstant.OnTroopDataChanged);
    }

    /// <summary>A reconnect empties the map without a word; the server then names the caravans that are still out.</summary>
    public void ForgetLostTransports()
    {
        foreach (var entityId in m_dicTransport.Keys.Where(id => TroopHelp.GetLandObjData(id) == null).ToList())
            RemoveTransportByObjectId(entityId);
    }

    /// <summary>The lowest index that is free; 1 if none is.</summary>
    public int CreateNewIndex() => Enumerable.Range(1, MaxIndex).Except(m_dicTransport.Values).FirstOrDefault(1);

    public bool IsHaveMyTransport() => GetAllTransportInfos().Exists(transport => transport.IsPlayerHave);

    public List<TransportLandObjData> GetAllTransportInfos() =>
        [.. m_dicTransport.Keys.Select(TroopHelp.GetTransportLandObjData).OfType<TransportLandObjData>()];

    public int GetTransportCount() => m_dicTransport.Count;

    public void SendMoveBack(int transportIndex) => Send(new MsgCL2GSTransportRequest
    {
        TransportIndex = (uint)transportIndex,
        Command = new TransportCommand { CommandType = TransportCommandType.KTransportCommandTypeMoveBack },
    });
}
