namespace Client;

/// <summary>Asks the map to select one of the player's marches.</summary>
public sealed class TouchTroopSelectParam
{
    public long armyObjectId;

    /// <summary>Opens the window that fits the march.</summary>
    public bool isOpenWin;

    /// <summary>False only opens that window.</summary>
    public bool isSelect = true;

    public bool isGuide;

    /// <summary>Adds the march to those that are selected.</summary>
    public bool isMultSelect;

    /// <summary>The last of a group that is sent one by one.</summary>
    public bool isMultLast;

    /// <summary>Moves the camera to the march first.</summary>
    public bool isCameraFollow { get; set; } = true;
}

/// <summary>Asks the map to select one of the player's scouts or caravans.</summary>
public sealed class TouchNotTroopSelect
{
    public long objectId;
    public bool isAutoMove;
    public bool isShowSelectHud = true;
}
