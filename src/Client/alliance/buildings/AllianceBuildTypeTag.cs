namespace Client;

/// <summary>A row of the territory window: the head of a group of buildings, or some of that group.</summary>
public sealed class AllianceBuildTypeTag
{
    /// <summary>The types of building in the group.</summary>
    public List<AllianceBuildingTypeDefine> LockList = [];

    /// <summary>In the group of flags, every flag.</summary>
    public Dictionary<long, AllianceBuildInfo> TagFlagData = [];

    public List<AllianceBuildingTypeDefine>? subItemsData;
    public List<AllianceBuildInfo>? subFlagData;

    /// <summary>The row's kind, a place in the list's templates.</summary>
    public int prefab_index;

    public int subItemRow;
    public bool isSelected;
    public string HeadIcon = "";
    public string HeadTitle = "";
    public long max;
    public long num;

    /// <summary>The group: fortresses 0, resource centres 1, flags 2, resource points 3.</summary>
    public int buildType;
}
