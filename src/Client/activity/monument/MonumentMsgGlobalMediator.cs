/*
 * Turns the server's milestone replies into a list stored in PlayerProxy and a flag that decides
 * whether the sign hangs over the monument. A change notice only triggers a new query, whose reply
 * then takes the same path. The flag is kept between replies because the sign is also placed anew
 * whenever a city building is done.
 */
using Protomsg;

namespace Client;

/// <summary>Keeps the kingdom's milestones, and hangs a sign over the monument while a reward waits there.</summary>
public sealed class MonumentMsgGlobalMediator : GameMediator
{
    private const float SignHeight = 70;

    private readonly BuildingBubble<UI_Pop_IconOnMonumentView> m_monumentHUD = new(
        UI_Pop_IconOnMonumentView.VIEW_NAME, SignHeight, view => view.m_btn_click_GameButton.OnClick(() => UI.s_monument.Show()));

    private bool m_hasMonumentReward;

    protected override void Listen()
    {
        On(CmdConstant.CityBuildingDone, RefreshSign);
        On<MsgGS2CLMileStoneInfoReply>(OnMilestones);
        On<MsgGS2CLMileStoneChangeNotice>(_ => Proxy<PlayerProxy>().SendMonumentInfo());
    }

    private void OnMilestones(MsgGS2CLMileStoneInfoReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        // Strictly after the end: with EndTime 100 the test fails at 100 and holds at 101.
        m_hasMonumentReward = reply.List.Any(each => each.IsComplete && !each.IsGetReward && each.EndTime < ServerNow);
        RefreshSign();
        // Stored before the notice goes out, because the monument window reads the list back from
        // PlayerProxy when it hears it.
        Proxy<PlayerProxy>().UpdateMonumentInfos(reply.List);
        Notify(CmdConstant.UpdateMonumentInfos);
    }

    private void RefreshSign() =>
        m_monumentHUD.ShowOver(m_hasMonumentReward ? BuildingAnchor.ModelOf(EnumCityBuildingType.Monument) : null);
}
