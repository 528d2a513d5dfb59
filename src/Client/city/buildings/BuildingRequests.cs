/*
 * Turns the player's orders for the city into request messages and returns without waiting for an
 * answer. Cells are converted from client to server positions on the way. Cancelling takes the
 * longest path: OfferSpeedUp gives the speed-up window a callback, AskToCancel puts the question,
 * and Cancel sends the request once it is confirmed. A move and a cancelled site also change the
 * client's state at once, which the reply handlers later settle or undo.
 */
using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>
/// What the player asks of the server for the city. The callers check costs, builders and cells;
/// <see cref="BuildingMsgGlobalMediator"/> takes the replies.
/// </summary>
internal static class BuildingRequests
{
    private const int CancelUpgradeTitle = 402022;
    private const int CancelUpgradeText = 402026;
    private const int CancelSiteTitle = 402024;
    private const int CancelSiteText = 402025;
    private const int ConfirmText = 192009;
    private const int CancelText = 192010;

    public static void Create(CityBuildingDefine type, (int x, int y) pos) => Send(new MsgCL2GSCityCreateBuildingRequest
    {
        ConstructionType = (uint)type.id,
        Coord = PosHelper.ClientPosToServerBuildingPos(pos),
    });

    public static void Move(long index, int x, int y)
    {
        // Noted before the request goes out, so that updates arriving before the answer leave the
        // building where the player put it. Each move adds an entry: after two moves of one
        // building, two accepted answers are needed before the server's position counts again.
        City.News.MoveAsked(index);
        Send(new MsgCL2GSCityMoveBuildingRequest { BuildingId = (uint)index, Coord = PosHelper.ClientPosToServerBuildingPos(x, y) });
    }

    public static void Remove(long index) => Send(new MsgCL2GSCityRemoveBuildingRequest { BuildingId = (uint)index });

    public static void PutOutFire() => Send(new MsgCL2GSPutOutFireRequest());

    public static void RepairWall() => Send(new MsgCL2GSRepairWallRequest());

    /// <summary>Does nothing for a player without a VIP level.</summary>
    public static void SpeedUpForFree(long id, VipFreeAccelerateType type)
    {
        if (Proxy<PlayerProxy>().VipLevel > 0)
            Send(new MsgCL2GSVipFreeAccelerateRequest { Type = type, Param = (uint)id });
    }

    /// <summary>Opens the speed-up window for the work on a building, from where it can also be cancelled.</summary>
    public static void OfferSpeedUp(CityBuildingInfo building)
    {
        // A building without an entry in the build queue has no work to speed up, so no window
        // opens.
        if (Proxy<PlayerProxy>().GetBuildQueueByBuildingIndex(building.buildingIndex) is not { } work)
            return;

        Notify(CmdConstant.SpeedUp, new SpeedUpData
        {
            type = EnumSpeedUpType.buiding,
            iconRes = BuildingTemplates.Picture(building.type, CityAges.Now),
            buildQueue = work,
            cancelCallback = () => AskToCancel(building),
        });
    }

    private static void AskToCancel(CityBuildingInfo building)
    {
        // Level 0 is a building whose first construction is not finished, so the question is about
        // giving up the site; from level 1 on it is about the upgrade alone.
        var (title, question) = building.level == 0 ? (CancelSiteTitle, CancelSiteText) : (CancelUpgradeTitle, CancelUpgradeText);
        // Without a config row the question is still asked, with an empty name.
        var name = City.GetBuildConfig(building.type) is { } row ? Text(row.l_nameId) : "";
        Alert.CreateAlert(Text(question, name), Text(title))
            .SetRightButton(null, Text(CancelText))
            .SetLeftButton(() => Cancel(building), Text(ConfirmText))
            .SetDestructive()
            .Show();
    }

    private static void Cancel(CityBuildingInfo building)
    {
        Send(new MsgCL2GSCityCancelBuildingRequest { BuildingId = (uint)building.buildingIndex });
        // A site at level 0 would disappear altogether, so it is hidden without waiting for the
        // reply; if the server refuses, OnCancelled shows it again. A building at level 3 stays in
        // view, as only its upgrade ends.
        if (building.level == 0)
        {
            Notify(CmdConstant.RemoveBuildHud);
            City.HideBuildBeforeRemoved(building.buildingIndex);
        }

        Notify(CmdConstant.CloseAddSpeed);
    }
}
