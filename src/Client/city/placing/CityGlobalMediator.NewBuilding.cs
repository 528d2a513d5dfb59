namespace Client;

// A new building or road, from the build menu until the server has accepted it.
public sealed partial class CityGlobalMediator
{
    private const int ItemLackingText = 200010, MostRoadsText = 180500, MoreRoadsLaterText = 180534;

    /// <summary>The piece that was confirmed last, from which the next goes on.</summary>
    private (CityBuildingDefine Row, (int x, int y) Cell)? m_lastRoad;

    /// <summary>The building that is being placed.</summary>
    public CityBuildingInfo? tempBuildingInfoEntity { get; private set; }

    /// <summary>It has been asked for. It has its first level from then until a refusal.</summary>
    public bool isSendCreateBuildRequest => tempBuildingInfoEntity is { level: > 0 };

    /// <summary>Gives up the building that is being placed, unless it has been asked for.</summary>
    public void CreateTempBuildingNo(bool isMenuClose)
    {
        if (tempBuildingInfoEntity is not { } building || isSendCreateBuildRequest)
            return;

        CreateTempBuildEnd();
        RemoveCityBuild(building);
        if (!isMenuClose)
            ShowBuildMenu(false);
    }

    /// <summary>One of the same type, or else the one of its group whose type is nearest.</summary>
    private static CityBuildingInfo? NeighbourFor(EnumCityBuildingType type) =>
        City.GetAllBuildingInfoByType(type) is { Count: > 0 } same
            ? same[Dice.Range(0, same.Count)]
            : City.GetBuildingInfosByGroupType(City.GetBuildingGroupType(type)).MinBy(building => Math.Abs(building.type - type));

    /// <summary>While a building is placed, touches reach only it and the ground, and nothing hangs over the others.</summary>
    private static void LetBuildingsBeTouched(bool can)
    {
        ShowBubbles(can);
        foreach (var box in City.BuldingObjDataDic.Values.SelectMany(building => building.boxCollider))
        {
            if (box.Exists() && box.Object.Name != CityRoots.GroundCollider)
                box.Enabled = can;
        }
    }

    private static void ShowBubbles(bool areShown) => HUDManager.Instance?.SetShown(HUDLayer.city_top, areShown);

    private void CreateTempBuild(CityBuildingDefine row)
    {
        if (tempBuildingInfoEntity != null || m_cells == null)
            return;

        ResetBuildMovePos(false);
        var type = (EnumCityBuildingType)row.id;
        var isRoad = CityBuildingProxy.IsRoad(type);
        var (x, y) = isRoad && m_lastRoad is { } last
            ? Roads.GetNewRoadPos(last.Cell)
            : m_cells.GetBuildLogicPos(NeighbourFor(type), row.size);
        Notify(CmdConstant.CreateTempBuildBegin);
        LetBuildingsBeTouched(false);

        var building = tempBuildingInfoEntity = new(isRoad ? City.GenServerBuildIndexID(type) : City.GetTempId(), type, isPlayer: true);
        building.SetPos(x, y);
        CreateCityBuilding(building, _ =>
        {
            ShowMenu(building, isNewBuild: true);
            MoveCameraToBuilding(building);
            m_markers!.DrawMesh(m_cells);
            IsGridUsed = m_cells.CheckGridIsUeded(building.pos, row.size);
            BuildMoveMat();
        });
    }

    private void ConfirmTempBuild()
    {
        if (tempBuildingInfoEntity is not { } building || building != m_selected || isSendCreateBuildRequest || IsGridUsed)
            return;

        var (row, cell) = (City.GetBuildConfig(building.type)!, SelectedCell);
        building.level = 1;
        building.SetPos(cell.x, cell.y);
        if (!CityBuildingProxy.IsRoad(building.type))
        {
            City.SendCreateBuild(row, cell);
            return;
        }

        m_lastRoad = (row, cell);
        Roads.AddRoad(row, cell);
    }

    /// <summary>After a refusal the building is in hand again, unless the player has turned away meanwhile.</summary>
    private void OnCreateReply()
    {
        if (tempBuildingInfoEntity is not { } building || isSendCreateBuildRequest)
            return;

        m_lastRoad = null;
        if (building == m_selected)
            ShowMenu(building, isNewBuild: true);
        else
            CreateTempBuildingNo(false);
    }

    private void EndAcceptedPlacement()
    {
        // The server's record of a site has put its level back to 0.
        if (tempBuildingInfoEntity is not { } building || !(isSendCreateBuildRequest || building.IsConfirmed))
            return;

        AudioManager.Instance.Play3DSound(AudioEvent.BuildingStart, building.sceneObject);
        CreateTempBuildEnd();
    }

    private void CreateTempBuildEnd()
    {
        tempBuildingInfoEntity = null;
        ResetSelectBuild();
        Notify(CmdConstant.CreateTempBuildEnd);
        LetBuildingsBeTouched(true);
    }

    private void LayNextRoad()
    {
        if (m_lastRoad is not var (row, _))
            return;

        EndAcceptedPlacement();
        ResetBuildMovePos(false);
        var type = (EnumCityBuildingType)row.id;
        var cost = City.GetBuildingLevelData(City.BuildingLevelDataBylevel(type, 1));
        var isHallHighest = Player.GetTownHall() == City.GetDefineMaxLevelofType(EnumCityBuildingType.TownCenter);
        if (City.IsCountLimitMax(type))
            Tip.CreateTip(isHallHighest ? MostRoadsText : MoreRoadsLaterText).Show();
        else if (Proxy<BagProxy>().GetItemNum(cost.itemType1) < cost.itemCnt)
            Tip.CreateTip(Text(ItemLackingText, LanguageUtils.getTextFormat(Data.Find<ItemDefine>(cost.itemType1)?.name))).Show();
        else
            Notify(CmdConstant.CreateTempBuild, row);
        m_lastRoad = null;
    }

    /// <summary>A new building that was left outside the wall jumps to where the player touches the ground.</summary>
    private void FetchFromOutside(int x, int y)
    {
        if (IsSelectBuildCanMove() && Layout.IsCityOutBounds(SelectedModel!.LocalPosition))
            MoveSelected(CellAt(GroundUnder(x, y)));
    }
}
