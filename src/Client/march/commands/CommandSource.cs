namespace Client;

/// <summary>What the player has in hand on the map: a march, the city for a new one, or the marches inside a building.</summary>
internal sealed class CommandSource
{
    public enum Kinds
    {
        None,
        March,
        City,
        Building,
    }

    public Kinds Kind { get; set; }

    /// <summary>The march that was pressed or selected last. It is the player's only while the kind is that of a march.</summary>
    public long MarchId { get; set; }

    /// <summary>The building or resource point that is being held.</summary>
    public long BuildingId { get; set; }

    /// <summary>A finger is on it, and a move drags it in place of the map.</summary>
    public bool IsHeld { get; private set; }

    public bool IsDragged { get; set; }

    /// <summary>The press began on a widget, so the map hears of its release by no object.</summary>
    public bool IsFromInterface { get; set; }

    /// <summary>The entity at which its lines begin.</summary>
    public long Id => Kind switch
    {
        Kinds.City => Proxy<PlayerProxy>().MyCityEntityId,
        Kinds.Building => BuildingId,
        _ => MarchId,
    };

    public Vector3 Position => GetSelectTroopPos(Id);

    /// <summary>The city's place for what is not on the map.</summary>
    public static Vector3 GetSelectTroopPos(long id) => TroopHelp.GetLandObjData(id) is { } data
        ? TroopHelp.GetShownPos(data)
        : PosHelper.UnitV2ToClientUnitV3(Proxy<CityBuildingProxy>().RolePos);

    /// <summary>The march that stands for it; none for the city.</summary>
    public ArmyLandObjData? GetCurSelectArmyData() => Kind switch
    {
        Kinds.March => TroopHelp.GetArmyLandObjData(MarchId),
        Kinds.Building => TroopHelp.GetArmyLandObjData(GetLongPressRssArmyObjectId()),
        _ => null,
    };

    public void Hold()
    {
        IsHeld = true;
        WorldMainCamera.Instance?.Hold(this, CameraGesture.Drag);
    }

    public void StopDragAndMove()
    {
        WorldMainCamera.Instance?.Release(this);
        (IsHeld, IsDragged, IsFromInterface) = (false, false, false);
    }

    /// <summary>Lets the next order go to all marches in the building that is held.</summary>
    public void SetMutilTroopIdByLongPressBuilding()
    {
        var marches = Proxy<TroopProxy>();
        if (Kind != Kinds.Building || marches.GetStationingAllArmyId(BuildingId) is not [var first, ..] garrison)
            return;

        marches.CurSelectTroopId = first;
        garrison.ForEach(marches.AddMultiSelectTroopId);
    }

    /// <summary>Of the marches in the building that is held, only this one goes.</summary>
    public void TakeOut(ArmyLandObjData march)
    {
        if (Kind == Kinds.Building)
            (Kind, MarchId) = (Kinds.March, march.objectId);
    }

    private long GetLongPressRssArmyObjectId() => TroopHelp.GetLandObjData(BuildingId) is RssCollectLandObjData point
        ? point.collectArmyObjectId
        : Proxy<TroopProxy>().GetStationingArmyId(BuildingId);
}
