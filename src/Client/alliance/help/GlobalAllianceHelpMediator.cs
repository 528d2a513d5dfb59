/*
 * Decides which help and war bubbles stand over the city's buildings. Listen ties notifications to
 * refresh methods, and each of these works out its condition anew from the proxies and shows or
 * removes its bubbles, so they can be called at any time and in any order. A tap sends a request
 * through the alliance proxy. Apart from this, a looped timer asks the server for an alliance to
 * recommend; it pauses after asking and goes on when ReTime is called.
 */
using Protomsg;
using static Client.CmdConstant;
using static Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>
/// The alliance's bubbles over the city: asking for help with each running work, helping everyone, and the sign of war. It also has an
/// alliance recommended to a player without one.
/// </summary>
public sealed class GlobalAllianceHelpMediator : GameMediator
{
    public const string NameMediator = nameof(GlobalAllianceHelpMediator);

    private const string AskForHelp = "ui_common[icon_com_help3]", HelpOther = "ui_common[icon_com_help2]";
    private const int HelpedText = 730002;
    private const float Height = 60, FarthestHelp = 270;

    /// <summary>
    /// These two hold a bubble for each building index, while the single bubbles below stand over
    /// one building at a time.
    /// </summary>
    private readonly BuildingBubbles<UI_Pop_IconOnHelpView> m_buildingQueue, m_treatmentQueue;
    private readonly BuildingBubble<UI_Pop_IconOnHelpView> m_techQueue, m_allianceHelp;
    private readonly BuildingBubble<UI_Pop_IconOnWarView> m_guildCityWarnTip;
    private Timer? m_recommendTimer;

    public GlobalAllianceHelpMediator()
    {
        m_buildingQueue = new(UI_Pop_IconOnHelpView.VIEW_NAME, new Vector2(0, Height), FillBuilding, FarthestHelp);
        // Healing belongs to no single building or level, so id and level are 0 and every
        // hospital's bubble sends the same request.
        m_treatmentQueue = new(UI_Pop_IconOnHelpView.VIEW_NAME, new Vector2(0, Height), (bubble, _) =>
            Fill(bubble, AskForHelp, () => Alliance.SendRequestHelp(AssistType.KAssistTypeCure, 0, 0)), FarthestHelp);
        m_techQueue = new(UI_Pop_IconOnHelpView.VIEW_NAME, Height, bubble => Fill(bubble, AskForHelp, AskForResearch), FarthestHelp);
        m_allianceHelp = new(UI_Pop_IconOnHelpView.VIEW_NAME, Height,
            bubble => Fill(bubble, HelpOther, Alliance.SendHelpGuildMembers), FarthestHelp);
        m_guildCityWarnTip = new(UI_Pop_IconOnWarView.VIEW_NAME, 0, bubble => bubble.m_btn_click_GameButton.OnClick(OpenWar));
    }

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    /// <summary>Work that began before the player joined gets no help.</summary>
    private static long JoinTime => Alliance.GetGuild()?.JoinTime ?? long.MaxValue;

    /// <summary>The recommended alliance has been looked at, so that another can follow.</summary>
    public void ReTime() => m_recommendTimer?.Resume();

    /// <summary>
    /// The timer is looped and would go on ticking after the mediator is gone if it were not
    /// cancelled.
    /// </summary>
    public override void OnRemove()
    {
        base.OnRemove();
        m_recommendTimer?.Cancel();
    }

    protected override void InitData() =>
        m_recommendTimer = Timer.Start(Data.Config.allianceRecommendedTime, onTick, looped: true, realTime: true);

    protected override void Listen()
    {
        On([CityBuildingDone, CityBuildingStart, buildQueueChange], () =>
        {
            // Finished or started work can change any of the help bubbles, so all are worked out
            // again.
            ShowAll();
            CheckGuildCityWarTip();
        });
        On(technologyQueueChange, OnTechHelp);
        On([treatmentChange, HospitalCanGetReward, AllianceCureHelpTimeChange], OnTreatmentHelp);
        On([AllianceHelp, AllianceEixt, AllianceJoinUpdate], ShowAll);
        On(VipFreeBuildStateChange, OnBuildingHelp);
        On(ChangeGuildCityHud, CheckGuildCityWarTip);
        On<MsgGS2CLGuildAssistHelpOtherReply>(OnHelpedAll);
        On<MsgGS2CLRecommendGuildReply>(reply =>
        {
            // With no alliance to look at, nobody would call ReTime later, and the paused timer
            // would stay paused.
            if (reply.ErrorCode != 0 || reply.Guild == null)
                ReTime();
        });

        // The request for a recommendation may have been lost.
        On(NetWorkReconnecting, ReTime);
    }

    private static void Fill(UI_Pop_IconOnHelpView bubble, string icon, Action tapped)
    {
        ClientUtils.LoadSprite(bubble.m_img_icon_PolygonImage, icon);
        bubble.m_btn_click_GameButton.OnClick(tapped);
    }

    private static void AskForResearch()
    {
        // The queue is read at the tap, not when the bubble was filled, so research that has ended
        // meanwhile sends nothing. A technology at level 4 asks for help with level 5.
        if (Player.GetResearchQueueInfo() is { technologyType: var type })
            Alliance.SendRequestHelp(AssistType.KAssistTypeScience, type, Proxy<ResearchProxy>().GetCrrTechnologyLv(type) + 1);
    }

    private static void OpenWar()
    {
        Proxy<RallyTroopsProxy>().ClearGuildCityHud();
        UI.s_AlianceWar.Show();
    }

    /// <summary>
    /// All must hold: the work is running, began no earlier than the player joined, is not within
    /// the free speed-up, its building exists, and its next level has not been asked for. With a
    /// free value of 300 and 240 left there is no bubble; with 360 left there is. Without an
    /// alliance JoinTime is the largest long, so the start test fails.
    /// </summary>
    private static bool CanAskFor(BuildWorkInfo work) =>
        work.EndTime > 0 && work.StartTime >= JoinTime && !CheckIsVipFree(work.EndTime)
        && City.GetBuildingInfoByindex(work.BuildingId) is { level: var level }
        && Alliance.Helps.BuildingCanHelp(work.BuildingId, level + 1);

    /// <summary>Whether the VIP's free speed-up would finish the work.</summary>
    private static bool CheckIsVipFree(long endTime) =>
        Proxy<PlayerAttributeProxy>().GetCityAttribute(KExtendAttrVipAccelerateBuilding).origvalue is >= 1 and var free
        && free >= endTime - ServerNow;

    private void ShowAll()
    {
        OnGuildNotify();
        OnBuildingHelp();
        OnTechHelp();
        OnTreatmentHelp();
    }

    /// <summary>A bubble that has been tapped hides until the server answers.</summary>
    private void FillBuilding(UI_Pop_IconOnHelpView bubble, long index)
    {
        // Undoes the hiding by an earlier tap when the same bubble is filled again.
        bubble.gameObject.SetActive(true);
        Fill(bubble, AskForHelp, () =>
        {
            // The level is read at the tap, so the request names the level after the current one
            // even if the bubble is old.
            if (City.GetBuildingInfoByindex(index) is { level: var level })
                Alliance.SendRequestHelp(AssistType.KAssistTypeBuilding, index, level + 1);
            bubble.gameObject.SetActive(false);
        });
    }

    private void OnBuildingHelp()
    {
        // Collected first as a set, so that the loop below can look up each building once.
        var asking = Player.GetBuildQueue().Values.Where(CanAskFor).Select(work => (long)work.BuildingId).ToHashSet();
        // Goes over all buildings, not just those with work, so that bubbles whose reason has gone
        // are taken away.
        foreach (var index in City.CityBuildingInfoDic.Keys)
            m_buildingQueue.Set(index, asking.Contains(index));
    }

    /// <summary>
    /// A null anchor takes the bubble away, here and in the other ShowOver calls.
    /// </summary>
    private void OnTechHelp() => m_techQueue.ShowOver(
        Alliance.HasJoinGuild() && Alliance.Helps.TechCanHelp() ? BuildingAnchor.ModelOf(EnumCityBuildingType.Academy) : null);

    private void OnTreatmentHelp()
    {
        // One answer serves all hospitals: there is a single treatment queue, and it must be
        // running and have begun no earlier than the player joined.
        var canAsk = Alliance.HasJoinGuild() && Alliance.Helps.TreatmentCanHelp()
            && Proxy<HospitalProxy>().GetHospitalStatus() == EnumHospitalStatus.Treatment
            && Player.GetTreatmentQueue().startTime >= JoinTime;
        foreach (var hospital in City.GetAllBuildingInfoByType(EnumCityBuildingType.Hospital))
            m_treatmentQueue.Set(hospital.buildingIndex, canAsk);
    }

    private void OnGuildNotify() =>
        m_allianceHelp.ShowOver(Alliance.Helps.canHelpOhter() ? BuildingAnchor.ModelOf(EnumCityBuildingType.AllianceCenter) : null);

    private void OnHelpedAll(MsgGS2CLGuildAssistHelpOtherReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            // Nothing was helped, so the lists stay and the notification leads back to ShowAll,
            // which sets the bubbles by them.
            Notify(AllianceHelp);
            return;
        }

        m_allianceHelp.Hide();
        Alliance.Helps.HelpsRemoveAll();
        Tip.CreateTip(HelpedText, Tip.TipStyle.AllianceHelp).SetHelpType(Tip.AllianceHelpType.Other).Show();
    }

    /// <summary>Shows the sign of a rally over the castle, or takes it away.</summary>
    private void CheckGuildCityWarTip() => m_guildCityWarnTip.ShowOver(
        Proxy<RallyTroopsProxy>().ShowGuildCityHudState() ? BuildingAnchor.ModelOf(EnumCityBuildingType.Castel) : null);

    /// <summary>Asks only who can open the hall and is looking at nothing else. The next waits until this one has been looked at.</summary>
    private void onTick()
    {
        var (windows, stage) = (CoreUtils.uiManager, Data.Config.allianceRecommendedLimit);
        // Failing any test only skips this tick; the looped timer tries again after the next
        // interval. A stage of 0 turns the guide test off, and autoPopTip is false so that a check
        // in the background shows no message.
        if (Player.GuildId != 0 || GuideLimits.HoldsBackNews || windows.LayerCount(UILayer.WindowLayer) > 0
            || windows.LayerCount(UILayer.WindowPopLayer) > 0 || UI.s_Loading.IsOpen
            || (stage > 0 && !Proxy<FuncGuideProxy>().IsCompletedByStage(stage))
            || SystemOpen.IsSystemClose(EnumSystemOpen.alliance, autoPopTip: false))
            return;

        Alliance.SendRecommendGuildOnce();
        // Keeps further requests back until ReTime resumes the timer: after a failed or empty
        // reply, on reconnecting, or once the alliance has been looked at.
        m_recommendTimer?.Pause();
    }
}
