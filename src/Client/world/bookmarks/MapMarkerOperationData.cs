namespace Client;

/// <summary>What the window of bookmarks is opened for.</summary>
public enum MapMarkerOperationType
{
    Add_Or_Edit_Guild,
    Add_Or_Edit_Person,
    Edit_Guild,
    Edit_Person,
}

/// <summary>The data of the window that adds or edits a bookmark.</summary>
public sealed partial class MapMarkerOperationData
{
    public MapMarkerOperationType type;
    public long guildMarkerId;
    public long personMarkerIndex;
    public LandObjDataBase? landObjData;

    /// <summary>In client units.</summary>
    public float x;

    /// <inheritdoc cref="x"/>
    public float y;

    /// <summary>The place is empty ground.</summary>
    public bool isTerrainSpace;
}
