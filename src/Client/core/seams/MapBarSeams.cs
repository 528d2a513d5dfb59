namespace Client;

/// <summary>An object of the world map, as its pop-up's function bar sees it.</summary>
public interface ILandObject
{
    /// <summary>On the map's plane, in client units.</summary>
    Vector2 objectPos { get; }
}

/// <summary>One of the older map-object records.</summary>
public interface IMapObjectRecord
{
    /// <summary>In server units.</summary>
    Vector2 ServerPos { get; }
}

/// <summary>What the function bar asks of the chat's proxy.</summary>
public interface IPositionSharing
{
    void SharePosition(ILandObject landObjData, bool isBookmark);
}
