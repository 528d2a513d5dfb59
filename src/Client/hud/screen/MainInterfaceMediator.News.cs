/*
 * Routes the game's news to the strips of the main screen. Listen calls one helper for each field,
 * then adds the news about session, camera, clock and foreign cities itself. The handlers keep no
 * state: they unpack what the message carries, put a default in place of a missing body where the
 * strip needs one, and call the strip. Several messages appear in more than one registration
 * because different strips answer them.
 */
using Protomsg;
using static Client.CmdConstant;

namespace Client;

// Who hears what. The strips are made after this is read, so each handler names its strip in a lambda.
public sealed partial class MainInterfaceMediator
{
    protected override void Listen()
    {
        ListenForModules();
        ListenForMarches();
        ListenForStrips();
        ListenForDots();
        ListenForOffers();
        On<MsgGS2CLEnterGameReply>(_ => RequestData());
        // OnMap and OnCity are static and need no strip, so they are passed as they are. A message
        // thus takes the same path as a tap, with the same check for a moving camera.
        On(ClickExitCity, MainButtons.OnMap);
        On(ClickEnterCity, MainButtons.OnCity);
        On(GameModeChanged, OnGameModeChanged);
        On(CityAgeChange, () => m_clock.UpdateServerTime());
        On(DayNightChange, () => m_clock.ChangeDateTimeColor());
        On<long>(CityInDefaultViewPort, rid => m_foreignCity.OnCityInView(rid));
        On<long>(CityOutDefaultViewPort, rid => m_foreignCity.OnCityOutView(rid));
    }

    private void ListenForModules()
    {
        On(OnCityLoadFinished, () => m_modules.OnLoadCityFinished());
        On<UIInfo>(CmdConstant.OnShowUI, window => m_modules.OnWindowOpened(window));
        On<UIInfo>(CmdConstant.OnCloseUI, window => m_modules.OnWindowClosed(window));
        On(ShowNPCDiaglog, () => m_modules.OnNpcDialog(isHide: true));
        On(OnNPCDiaglogEnd, () => m_modules.OnNpcDialog(isHide: false));
        On(AgeStart, () => m_modules.OnChapterChange(isOn: true));
        On(AgeEnd, OpenAppRating);
        On(AgeEnd, () => m_modules.OnChapterChange(isOn: false));
        // Two handlers share this message. The first builds the guide's locks anew from the
        // stages, the second lifts them from the modules that the step names. The other way round,
        // the first would lock again those whose stage is not complete.
        On(OnGuideMainInterfaceModule, () => m_modules.OnGuideMainModule());
        OnRaw(OnGuideMainInterfaceModule, news => m_modules.OnForceShowModuleByGuide(news.Body as GuideDefine));
        On([ForceCloseGuide, GuideFinished], () => m_modules.ForceCloseGuide());
        // The number is a set of EnumMainModule bits to hide. 516 is 512 + 4, so Map and HotTask
        // go and the others come; -1 hides them all.
        On<int>(HideMainCityUI, mask => m_modules.OnHideOutSideControlModules((EnumMainModule)mask));
        On(ShowMainCityUI, () => m_modules.OnShowOutSideControlModules());
    }

    private void ListenForMarches()
    {
        string[] marchesAndAlliance =
        [
            OnTroopDataChanged, RallyTroopChange, AllianceStudyDonateRedCount, AllianceGiftRedPoint, AllianceTreasureRedPoint,
            AllianceRssRedPoint, AllianceHelpRedPointChange,
        ];
        On(marchesAndAlliance, () =>
        {
            m_marches.OnRefreshTroopView();
            m_dots.CheckStudyRedPoint();
            m_marches.UpdateAssembleUI();
        });
        On([CityBuildingLevelUP, CityInfoInitFinish, CityInfoInitReconnect], () => m_marches.RefreshTroopsDispatchNum());
        On(OnArmyHpShow, () => m_marches.Redraw());
        On<long>(OnOpenSelectMainTroop, id => m_marches.SetOpenSelectTroopImgByIndex(id));
        // OnUnSelectMultTroop is also heard below, where it clears the marks; here it only closes
        // the selected image.
        On([OnCloseSelectMainTroop, OnUnSelectMultTroop], () => m_marches.SetCloseSelectTroopImgByIndex());
        On(OnSelectMultTroop, () => m_marches.DoubleClickTroopIcon(isCheckInside: true));
        On(OnUnSelectMultTroop, () => m_marches.ClearMarks());
        On<long>(OnTroopSelectCancel, id => m_marches.ListItemSelctEffectCancel(id));
        // A body that is missing or of another type becomes an empty list, which has the same
        // effect as OnUnSelectBuildingTroops.
        OnRaw(OnSelectBuildingTroops, news => m_marches.SelectLongPressBuildingTroops(news.Body as List<ArmyLandObjData> ?? []));
        On(OnUnSelectBuildingTroops, () => m_marches.SelectLongPressBuildingTroops([]));
    }

    private void ListenForStrips()
    {
        // The cast yields null for a missing or foreign body, and the page is then refreshed for
        // KChatNone.
        OnRaw(UpdateChatMsg, news => m_chat.RefreshChatPage((news.Body as ChatNotifyData)?.Type ?? ChatType.KChatNone));
        On<ChatType>(UpdateChatRedDot, channel => m_chat.UpdateChatRedDot(channel));
        On<ChatType>(OnExitChatPanel, channel => m_chat.OnExitChatPanel(channel));
        On(WarWarningInfoChanged, () => m_warnings.OnWarWarningInfoChanged(isFirst: false));
        On(NetWorkReconnecting, () => m_warnings.OnNetWorkReconnecting());
        On(UpdateTaskStatisticsForUI, () => m_tasks.OnUpdateTaskStatistics());
        On([EnterCityShow, ExitCityHide], () => m_tasks.ShowRows());
        On<long>(BuidingMenuOpen, building => m_tasks.MakeRoomForMenu(building));
        On(CheckIsCanFisrtLoadCityMainTaskGuide, () => m_idleGuide.FirstLoadShowMainTaskGuide());
        On(CloseIdleMainTaskGuide, () => m_idleGuide.HideIdleMainTaskGuide());
        On(UpdateEmail, () => m_mail.OnEmailUpdate());
        OnRaw(AddEmailBubble, news => m_mail.ShowNewMailTip(news.Body as EmailBubblesData));
        On([CityBuffChange, nameof(MsgGS2CLStatusInfoNotice)], () => m_buffs.RefreshCityBuffView());
        On([AllianceEixt, AllianceJoinUpdate, nameof(MsgGS2CLGuildJoinNotice), nameof(MsgGS2CLGuildCreateReply)], () =>
        {
            m_chat.OnShowOrHideAlliancePage();
            m_dots.CheckStudyRedPoint();
            // A GuildId of 0 means that the player is in no alliance now, so the help of the
            // former one is closed. After joining or founding one the id is set and the help
            // stays.
            if (Proxy<PlayerProxy>().GuildId == 0)
                m_dots.OnCloseGuildHelp();
        });
    }

    private void ListenForDots()
    {
        On([CityBuildingLevelUP, CityBuildinginfoChange], () => m_dots.CheckBuildRedPoint());
        On(RefreshEquipRedPoint, () => m_dots.CheckCaptainRedPoint());
        On([ItemInfoChange, GetNewHero], () => m_dots.OnHeroNews());
        // The message carries a number in place of a bool: 0 checks at once, anything else asks
        // for the delayed check.
        On<int>(ItemReddotChange, isDelayed => m_dots.CheckBagRedPoint(isDelayed != 0));
        On<int>(BattleMainRedPointChanged, count => m_dots.OnBattleMainRedPointChanged(count));
        On(MapMarkerInfoRefreshRedPoint, () => m_dots.CheckMapMarkerRedPoint());
        On(AllianceHelp, () => m_dots.CheckStudyRedPoint());
        // AllianceHelp is registered just above as well, since it touches both the study dot and
        // the help notice.
        On([AllianceHelp, buildQueueChange, QuickHelpInMainInterface], () => m_dots.OnGuildNotify());
        On<MsgGS2CLGuildAssistHelpOtherReply>(_ => m_dots.OnCloseGuildHelp());
    }

    private void ListenForOffers()
    {
        On([CityBuildingLevelUP, AgeEnd, OnServerCallbackChangedRecharge, UpdateRechargeReddot], () => m_offers.RefreshRechargeIF());
        On(CityBuildingLevelUP, () => m_offers.CatchUpOnPackages());
        On(LimitTimePackageChange, () => m_offers.CheckLimitPackage());
        On([ActivityScheduleUpdate, OnActivityStrongerPlayerStage5RewardViewRefresh], () => m_offers.RefreshStrongerPlayerActivity());
        On(UpdateMainRoleLevel, () =>
        {
            // While the age is changing the refresh is skipped here; AgeEnd, in the first list of
            // this method, brings it.
            if (!Proxy<CityBuildingProxy>().AgeChange)
                m_offers.RefreshRechargeIF();
        });
    }
}
