/*
 * Keeps a button for each building at work and decides, from the time its work has left and the
 * VIP's free time, whether it shows. Changes of the build queue, the VIP level or the open menu,
 * and the reply to a free finish, all lead to UpdateBuildVipFreeInfo, which matches
 * m_buildingQueue with the player's queue. A tap runs OnUseVipFree, which finishes the button
 * first and then sends the request.
 */
using Protomsg;

namespace Client;

/// <summary>Shows a button over each building whose work has no more than the VIP's free time left.</summary>
public sealed class VipFreeBuildingGlobalMediator : GameMediator
{
    private const long NoMenu = -1;

    /// <summary>
    /// Keyed by building id. Entries leave only in OnRemove, so the next work on a building reuses
    /// its button object.
    /// </summary>
    private readonly Dictionary<long, VipFreeBuildInfo> m_buildingQueue = [];
    private long m_needHideBuildIndex = NoMenu;

    public static long VipFreeBuildTime =>
        Proxy<PlayerAttributeProxy>().GetCityAttribute(PlayerExtendAttribute.KExtendAttrVipAccelerateBuilding).origvalue;

    public bool IsShown(long buildIndex) => m_buildingQueue.GetValueOrDefault(buildIndex) is { IsShow: true };

    public override void OnRemove()
    {
        base.OnRemove();
        foreach (var button in m_buildingQueue.Values)
            button.Remove();
        m_buildingQueue.Clear();
    }

    protected override void Listen()
    {
        On([CmdConstant.CityBuildingStart, CmdConstant.CityBuildingDone, CmdConstant.buildQueueChange, CmdConstant.VipLevelUP],
            UpdateBuildVipFreeInfo);
        On(CmdConstant.BuidingMenuOpen, OnMenu);
        On(CmdConstant.OnCloseBuildingHudMenu, () => OnMenu(NoMenu));

        // A refusal brings the button back.
        On<MsgGS2CLVipFreeAccelerateReply>(_ => UpdateBuildVipFreeInfo());
    }

    private void OnMenu(long buildIndex)
    {
        m_needHideBuildIndex = buildIndex;
        UpdateBuildVipFreeInfo();
    }

    private void UpdateBuildVipFreeInfo()
    {
        var freeTime = VipFreeBuildTime;
        // Without free time this list is empty, so the loop below finishes all buttons.
        var running = Proxy<PlayerProxy>().GetBuildQueue().Values.Where(work => freeTime > 0 && work.EndTime > ServerNow).ToList();
        foreach (var (_, button) in m_buildingQueue.Where(entry => !running.Exists(work => (long)work.BuildingId == entry.Key)).ToList())
            button.FinishBuild();

        foreach (var work in running)
        {
            var index = (long)work.BuildingId;
            if (!m_buildingQueue.TryGetValue(index, out var button))
                m_buildingQueue[index] = button = new VipFreeBuildInfo(index);
            // With 300 seconds free, a work with 420 left passes 120 to CheckState, and one with
            // 250 left passes -50.
            if (index == m_needHideBuildIndex)
                button.ForceHide();
            else
                button.CheckState(work.EndTime - ServerNow - freeTime);
            // A building without an anchor gets no UI yet; a later update tries again.
            if (!button.IsInstantiate && BuildingAnchor.Of(index) is { } anchor)
                button.CreateUI(anchor, () => OnUseVipFree(index));
        }
    }

    private void OnUseVipFree(long index)
    {
        Notify(CmdConstant.ShowVipFreeBuild, index);
        m_buildingQueue[index].FinishBuild();
        Proxy<CityBuildingProxy>().VipFreeAddSpeed(index, VipFreeAccelerateType.Building);
    }
}
