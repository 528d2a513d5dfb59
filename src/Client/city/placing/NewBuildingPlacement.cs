using Protomsg;
using static Client.CityGlobalMediator;

namespace Client;

/// <summary>A new building or road, from the build menu until the server has accepted it.</summary>
internal sealed class NewBuildingPlacement(CityGlobalMediator scene)
{
    private const double DoubleTapSeconds = 0.5;
    private const int ItemLackingText = 200010, MostRoadsText = 180500, MoreRoadsLaterText = 180534;

    private readonly RequestLock m_request = new();

    /// <summary>The piece that was confirmed last, from which the next goes on.</summary>
    private (CityBuildingDefine Row, (int x, int y) Cell)? m_lastRoad;

    private double m_confirmTime = double.NegativeInfinity;

    /// <summary>The building that is being placed.</summary>
    public CityBuildingInfo? Building { get; private set; }

    /// <summary>It has been asked for. It has its first level from then until a refusal.</summary>
    public bool IsAskedFor => Building is { level: > 0 };

    /// <summary>The tick is gone with the first half of a double tap, and the second is not for what lies below it.</summary>
    public bool IsJustConfirmed => Time.RealNow - m_confirmTime < DoubleTapSeconds;

    public void Begin(CityBuildingDefine row)
    {
        if (Building != null || scene.Cells is not { } cells)
            return;

        scene.ResetBuildMovePos(false);
        var type = (EnumCityBuildingType)row.id;
        var isRoad = CityBuildingProxy.IsRoad(type);
        var (x, y) = isRoad && m_lastRoad is { } last ? Roads.GetNewRoadPos(last.Cell) : cells.GetBuildLogicPos(NeighbourFor(type), row.size);
        Notify(CmdConstant.CreateTempBuildBegin);
        LetBuildingsBeTouched(false);

        var building = Building = new(isRoad ? City.GenServerBuildIndexID(type) : City.GetTempId(), type, isPlayer: true);
        building.SetPos(x, y);
        scene.CreateCityBuilding(building, _ =>
        {
            scene.ShowMenu(building, isNewBuild: true);
            scene.MoveCameraToBuilding(building);
            scene.Hand.Take(building, row.size);
        });
    }

    public void Confirm()
    {
        if (Building is not { } building || building != scene.SelectedBuilding || IsAskedFor || scene.IsGridUsed)
            return;

        var (row, cell) = (City.GetBuildConfig(building.type)!, scene.Hand.Cell);
        m_confirmTime = Time.RealNow;
        building.level = 1;
        building.SetPos(cell.x, cell.y);
        if (!CityBuildingProxy.IsRoad(building.type))
        {
            m_request.Release();
            m_request.Send<MsgGS2CLCityCreateBuildingReply>(() => City.SendCreateBuild(row, cell));
            return;
        }

        m_lastRoad = (row, cell);
        Roads.AddRoad(row, cell);
    }

    public void GiveUp(bool isMenuClose)
    {
        if (Building is not { } building || IsAskedFor)
            return;

        End();
        scene.RemoveCityBuild(building);
        if (!isMenuClose)
            scene.ShowBuildMenu(false);
    }

    /// <summary>After a refusal the building is in hand again, unless the player has turned away meanwhile.</summary>
    public void OnReply()
    {
        if (Building is not { } building || IsAskedFor)
            return;

        m_lastRoad = null;
        if (building == scene.SelectedBuilding)
            scene.ShowMenu(building, isNewBuild: true);
        else
            GiveUp(isMenuClose: false);
    }

    public void EndAccepted()
    {
        // The server's record of a site has put its level back to 0.
        if (Building is not { } building || !(IsAskedFor || building.IsConfirmed))
            return;

        AudioManager.Instance.Play3DSound(AudioEvent.BuildingStart, building.sceneObject);
        End();
    }

    public void LayNextRoad()
    {
        if (m_lastRoad is not var (row, _))
            return;

        EndAccepted();
        scene.ResetBuildMovePos(false);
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

    /// <summary>The scene is going.</summary>
    public void Clear()
    {
        if (Building != null)
        {
            ShowBubbles(true);
            Notify(CmdConstant.CreateTempBuildEnd);
        }

        m_request.Release();
        (Building, m_lastRoad) = (null, null);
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

    private void End()
    {
        Building = null;
        scene.ResetSelectBuild();
        Notify(CmdConstant.CreateTempBuildEnd);
        LetBuildingsBeTouched(true);
    }
}
