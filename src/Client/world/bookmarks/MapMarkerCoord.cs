namespace Client;

/// <summary>One bookmark. Windows hold the same object as the proxy, and so see its changes.</summary>
public sealed class MapMarkerCoord
{
    /// <summary>The server's id; 0 until it has answered.</summary>
    public long markerIndex;

    /// <summary>A row of <see cref="MapMarkerTypeDefine"/>.</summary>
    public int markerId;
    public int kingdomId;
    public string createName = "", description = "";

    /// <summary>In client units.</summary>
    public Vector2 pos;
    public bool isRead;

    /// <summary>Of its last change, in server seconds.</summary>
    public long markerTime;

    public void CopyFrom(MapMarkerCoord other)
    {
        (markerIndex, markerId, kingdomId, pos) = (other.markerIndex, other.markerId, other.kingdomId, other.pos);
        (createName, description, isRead, markerTime) = (other.createName, other.description, other.isRead, other.markerTime);
    }
}
