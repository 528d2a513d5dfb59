/*
 * Sends the player's building actions to the server, without editing any record here; records
 * change when UpdateCityBuildInfo applies what the server sends. Cells go through PosHelper on the
 * way out, because the server counts positions differently. Cancelling takes the longest path:
 * AddBuildingUpdateSpeed gives the speed-up window a callback, the callback asks the player to
 * confirm, and the left button sends the request.
 */
using Protomsg;

namespace Client;

// Asking the server. The callers check costs, builders and cells; BuildingMsgGlobalMediator takes the replies.
public sealed partial class CityBuildingProxy
{
    private const int CancelUpgradeTitle = 402022;
    private const int CancelUpgradeText = 402026;
    private const int CancelSiteTitle = 402024;
    private const int CancelSiteText = 402025;
    private const int ConfirmText = 192009;
    private const int CancelText = 192010;

    /// <summary>
    /// The request carries no index, since the server picks the id. RecordOfNew later matches the
    /// new building to the placed one by type and cell.
    /// </summary>
    public void SendCreateBuild(CityBuildingDefine type, (int x, int y) pos) => Send(new MsgCL2GSCityCreateBuildingRequest
    {
        ConstructionType = (uint)type.id,
        Coord = PosHelper.ClientPosToServerBuildingPos(pos),
    });

    public void BuildMove(long index, int x, int y) =>
        Send(new MsgCL2GSCityMoveBuildingRequest { BuildingId = (uint)index, Coord = PosHelper.ClientPosToServerBuildingPos(x, y) });

    public void SendRemoveBuildMsg(long index) => Send(new MsgCL2GSCityRemoveBuildingRequest { BuildingId = (uint)index });

    public void PutOutFire() => Send(new MsgCL2GSPutOutFireRequest());

    public void RepairWall() => Send(new MsgCL2GSRepairWallRequest());

    /// <summary>Does nothing for a player without a VIP level.</summary>
    public void VipFreeAddSpeed(long id, VipFreeAccelerateType type)
    {
        if (Player.VipLevel > 0)
            Send(new MsgCL2GSVipFreeAccelerateRequest { Type = type, Param = (uint)id });
    }

    /// <summary>Opens the speed-up window for the work on a building, from where it can also be cancelled.</summary>
    public void AddBuildingUpdateSpeed(CityBuildingInfo building)
    {
        if (GetBuildingQueue(building.buildingIndex) is not { } work)
            return;

        Notify(CmdConstant.SpeedUp, new SpeedUpData
        {
            type = EnumSpeedUpType.buiding,
            iconRes = GetImgIdByType(building.type, GetAgeType()),
            buildQueue = work,
            cancelCallback = () => AskToCancel(building),
        });
    }

    /// <summary>
    /// Only deactivates the model. The record and its entry in BuildObjDic stay, so the building
    /// can be shown again if the removal fails.
    /// </summary>
    public void HideBuildBeforeRemoved(long index) => GetBuildObjByID(index)?.SetActive(false);

    public void ShowBuildAfterRemovedFail(long index) => Notify(CmdConstant.ShowBuildAfterRemoveBuildFail, index);

    private void AskToCancel(CityBuildingInfo building)
    {
        // At level 0 the first construction is still under way, so cancelling gives up the
        // building itself; from level 1 on it gives up only the upgrade.
        var (title, question) = building.level == 0 ? (CancelSiteTitle, CancelSiteText) : (CancelUpgradeTitle, CancelUpgradeText);
        var name = GetBuildConfig(building.type) is { } row ? Text(row.l_nameId) : "";
        Alert.CreateAlert(Text(question, name), Text(title))
            .SetRightButton(null, Text(CancelText))
            .SetLeftButton(() => Cancel(building), Text(ConfirmText))
            .SetDestructive()
            .Show();
    }

    private void Cancel(CityBuildingInfo building)
    {
        Send(new MsgCL2GSCityCancelBuildingRequest { BuildingId = (uint)building.buildingIndex });
        // A site disappears at once, before the server replies. A building under upgrade keeps
        // standing, so its model is left alone.
        if (building.level == 0)
        {
            Notify(CmdConstant.RemoveBuildHud);
            HideBuildBeforeRemoved(building.buildingIndex);
        }

        Notify(CmdConstant.CloseAddSpeed);
    }
}
