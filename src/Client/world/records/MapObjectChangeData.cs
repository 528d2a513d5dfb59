// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>One entry of "MapObjectChange". The store of records knows no land object, so readers must test for it.</summary>
public sealed class MapObjectChangeData
{
    public LandObjDataBase? LandObjNode;
    public MapObjectInfoEntity? Entity;

    /// <summary>The record that has caused the change.</summary>
    public SprotoType.MapObjectInfo? MapObjectInfo;
}
