namespace Client;

/// <summary>A march, scout or caravan as a list shows it. It keeps the values that it had when the list was built.</summary>
public sealed partial class TroopMainCreateData
{
    public long objectId;
    public TroopMainCreateDataType type;

    /// <summary>The icon of its status.</summary>
    public string icon = "";

    /// <summary>The picture of a scout or caravan.</summary>
    public string scoutIcon = "";
    public HeroProxy.Hero? hero;
    public int level;
    public long soldiersNum;
    public ENMU_FORMATION_STATE state;
    public long armyStatus;
    public bool isGray;

    /// <summary>Whether a dividing line is drawn before it.</summary>
    public bool isShowLine;
    public ArmyLandObjData? landNodeData;
}
