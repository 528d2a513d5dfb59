using Protomsg;
using static Client.BuildingFocus;
using static Client.CityShortcuts;

namespace Client;

/// <summary>A new building or road, from the build menu until the server has accepted it.</summary>
internal sealed class NewBuildingPlacement(BuildingFocus focus, BuildingModels models, BuildingHand hand, BuildingSelection selection)
{
    private const int ItemLackingText = 200010, MostRoadsText = 180500, MoreRoadsLaterText = 180534;

    private readonly RequestLock m_request = new();

    /// <summary>The piece that was confirmed last, from which the next goes on.</summary>
    private (CityBuildingDefine Row, (int x, int y) Cell)? m_lastRoad;

    /// <summary>What is chosen while the last building is asked for comes into the player's hand after the answer.</summary>
    private CityBuildingDefine? m_next;

    public void Begin(CityBuildingDefine row)
    {
        if (focus.Now == Step.AskedFor)
        {
            (m_next, m_lastRoad) = (row, null);
            return;
        }

        if (focus.New != null || models.Cells is not { } cells)
            return;

        LetGo();
        var type = (EnumCityBuildingType)row.id;
        var isRoad = CityBuildingProxy.IsRoad(type);
        var (x, y) = isRoad && m_lastRoad is { } last
            ? Roads.GetNewRoadPos(last.Cell)
            : cells.GetBuildLogicPos(NeighbourFor(type), row.size, hasSign: type == EnumCityBuildingType.Academy);
        Notify(CmdConstant.CreateTempBuildBegin);
        LetBuildingsBeTouched(false);

        var building = new CityBuildingInfo(isRoad ? City.GenServerBuildIndexID(type) : City.GetTempId(), type, isPlayer: true);
        focus.Place(building);
        building.SetPos(x, y);
        models.Create(building, _ =>
        {
            selection.ShowMenu(building);
            LookAt(building);
            hand.Take(building, row.size);
        });
    }

    public void Confirm()
    {
        if (focus is not { Now: Step.Placing, New: { } building, IsBlocked: false } || building != focus.Selected)
            return;

        var (row, cell) = (City.GetBuildConfig(building.type)!, hand.Cell);
        focus.AskFor(cell);
        m_request.Release();
        if (!CityBuildingProxy.IsRoad(building.type))
        {
            m_request.Send<MsgGS2CLCityCreateBuildingReply>(() => City.SendCreateBuild(row, cell));
            return;
        }

        m_lastRoad = (row, cell);
        m_request.Send<MsgGS2CLCityAddRoadReply>(() => Roads.AddRoad(row, cell));
    }

    /// <summary>Gives up the building that is being placed, unless it has been asked for. A road that has been is the last.</summary>
    /// <param name="isMenuClose">The menu is closing already.</param>
    public void GiveUp(bool isMenuClose = false)
    {
        if (focus.Now == Step.AskedFor)
            m_lastRoad = null;
        if (focus is not { Now: Step.Placing, New: { } building })
            return;

        End();
        models.Remove(building);
        if (!isMenuClose)
            selection.ShowMenu(false);
    }

    /// <summary>Puts back what is in hand, gives up a new building, and selects nothing.</summary>
    /// <param name="isMenuClose">The menu is closing already.</param>
    public void LetGo(bool isMenuClose = false)
    {
        m_next = null;
        if (CityRoot == null)
            return;

        GiveUp(isMenuClose: true);
        selection.Reset();
        if (!isMenuClose)
            selection.ShowMenu(false);
    }

    public void OnMenuClosed(long? index)
    {
        // The menu of the building before may end after the next has been taken.
        if (index != null && index != focus.Selected?.buildingIndex)
            return;

        m_next = null;
        if (focus.New != null)
            GiveUp();
        else
            LetGo(isMenuClose: true);
    }

    /// <summary>After a refusal the building is in hand again, unless the player has turned away meanwhile.</summary>
    public void OnReply()
    {
        if (focus is { Now: Step.Placing, New: { } building })
        {
            m_lastRoad = null;
            if (building == focus.Selected)
                selection.ShowMenu(building);
            else
                GiveUp();
        }

        BeginNext();
    }

    public void EndAccepted()
    {
        if (focus.Now != Step.AskedFor)
            return;

        AudioManager.Instance.Play3DSound(AudioEvent.BuildingStart, focus.New!.sceneObject);
        End();
    }

    /// <summary>Unless the player has opened the build menu meanwhile: what he chooses there would find his hand full.</summary>
    public void LayNextRoad()
    {
        if (m_lastRoad is not var (row, _))
        {
            BeginNext();
            return;
        }

        EndAccepted();
        LetGo();
        var type = (EnumCityBuildingType)row.id;
        var cost = City.GetBuildingLevelData(City.BuildingLevelDataBylevel(type, 1));
        var isHallHighest = Player.GetTownHall() == City.GetDefineMaxLevelofType(EnumCityBuildingType.TownCenter);
        if (City.IsCountLimitMax(type))
            Tip.CreateTip(isHallHighest ? MostRoadsText : MoreRoadsLaterText).Show();
        else if (Proxy<BagProxy>().GetItemNum(cost.itemType1) < cost.itemCnt)
            Tip.CreateTip(Text(ItemLackingText, LanguageUtils.getTextFormat(Data.Find<ItemDefine>(cost.itemType1)?.name))).Show();
        else if (UI.s_buildCity is not { IsOpen: true, IsClosing: false })
            Notify(CmdConstant.CreateTempBuild, row);
        m_lastRoad = null;
    }

    /// <summary>The scene is going.</summary>
    public void Clear()
    {
        if (focus.New != null)
        {
            ShowBubbles(true);
            Notify(CmdConstant.CreateTempBuildEnd);
        }

        m_request.Release();
        focus.EndPlacing();
        (m_next, m_lastRoad) = (null, null);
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

    private void BeginNext()
    {
        if (m_next is not { } row)
            return;

        m_next = null;
        Begin(row);
    }

    private void End()
    {
        focus.EndPlacing();
        selection.Reset();
        Notify(CmdConstant.CreateTempBuildEnd);
        LetBuildingsBeTouched(true);
    }
}
