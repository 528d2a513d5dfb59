/*
 * Declares the game's windows as static objects: a preset gives the layer, the add mode and the
 * close mode, and each UIInfo joins a preset to a view class, a mask and flags. Callers pass a
 * UIInfo to IUIManager. OpenWindows, BackKey and GlobalViewMgrMediator then read both its settings
 * and its live state, such as uiObj, gameView and IsClosing, from that same object, so it is
 * description and handle in one. A field can use only what stands above it: presets come first,
 * then the linked resource bar, then the windows that name it.
 */
using static Client.EnumMaskStatus;

namespace Client;

/// <summary>Every window of the game. All of it is in one file because the fields are set in the order written.</summary>
public static class UI
{
    /// <summary>The group of the alliance's windows.</summary>
    public const int ALLIANCE_GRPOP = 10;

    // Presets
    public static readonly UIViewInfo s_hudView = new(UIViewType.hud, UILayer.HUDLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// Not to be mixed up with the window s_Loading, whose name differs only in the case of one
    /// letter. That window is built on s_fullWindow and lies in FullViewLayer, while this preset
    /// places s_reConnecting, the spinner of a reconnect, in LoadingLayer.
    /// </summary>
    public static readonly UIViewInfo s_loading = new(UIViewType.FullView, UILayer.LoadingLayer, UIAddMode.Replace, UICloseMode.PopWin);
    public static readonly UIViewInfo s_battleLoading = new(UIViewType.FullView, UILayer.LoadingLayer, UIAddMode.Stack, UICloseMode.PopWin);
    public static readonly UIViewInfo s_story = new(UIViewType.FullView, UILayer.StoryLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// This layer belongs to the main screen. OpenWindows counts only windows in layers above it as
    /// covering the map, so an open menu of this kind does not make HasPopView true. When one is
    /// the newest in the stack and its view does not keep the back key, BackKey passes the key to
    /// the newest window in WindowLayer, WindowPopLayer or TipLayer.
    /// </summary>
    public static readonly UIViewInfo s_fullViewMenu =
        new(UIViewType.FullView, UILayer.FullViewMenuLayer, UIAddMode.Stack, UICloseMode.Hide);
    /// <summary>
    /// BackKey does not close windows of WindowMenuLayer. If the newest window lies here and keeps
    /// the key neither through CanAndroidBack nor through its view's OnMenuBack, PopLastWindow
    /// returns false, and a press of the key then runs the exit action.
    /// </summary>
    public static readonly UIViewInfo s_windowMenu = new(UIViewType.FullView, UILayer.WindowMenuLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// Differs from s_fullViewMenu in the close mode alone, PopWin instead of Hide. The layer is
    /// the same, so the rules for the back key and for covering the map hold here too.
    /// </summary>
    public static readonly UIViewInfo s_fullViewMenuClose =
        new(UIViewType.FullView, UILayer.FullViewMenuLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// ChatLayer is not among the three layers whose windows BackKey closes. What the key does
    /// while the chat is the newest window is therefore up to the view's OnMenuBack: true uses the
    /// key up, false lets it go on to the exit action.
    /// </summary>
    public static readonly UIViewInfo s_chatview = new(UIViewType.Window, UILayer.ChatLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// With Replace, a new window takes the place of the one in its layer, and the old one goes
    /// without a closing event. GlobalViewMgrMediator therefore looks for destroyed views itself,
    /// and a window replaced in this way does not play its OwnCloseSound. Whatever has to happen at
    /// the end of such a window must not hang on the closing event.
    /// </summary>
    public static readonly UIViewInfo s_fullWindow = new(UIViewType.FullView, UILayer.FullViewLayer, UIAddMode.Replace, UICloseMode.PopWin);
    /// <summary>
    /// The usual choice for a window. WindowLayer is one of the layers whose windows the back key
    /// closes, and it lies above FullViewMenuLayer, as a window must to be counted as covering the
    /// map. The mask is not part of the preset: each window below names its own.
    /// </summary>
    public static readonly UIViewInfo s_popWin = new(UIViewType.Window, UILayer.WindowLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// Differs from s_popWin in the layer alone. The back key treats both layers alike and goes by
    /// age, not by layer: if a window of WindowLayer was stacked after a pop-up of this layer, the
    /// key closes that window first and the pop-up at the next press.
    /// </summary>
    public static readonly UIViewInfo s_popWinPop = new(UIViewType.Window, UILayer.WindowPopLayer, UIAddMode.Stack, UICloseMode.PopWin);
    public static readonly UIViewInfo s_popAllWin = new(UIViewType.Window, UILayer.WindowLayer, UIAddMode.Stack, UICloseMode.PopAll);
    public static readonly UIViewInfo s_popWinHide = new(UIViewType.Window, UILayer.WindowLayer, UIAddMode.Stack, UICloseMode.Hide);
    public static readonly UIViewInfo s_popWinPopHide = new(UIViewType.Window, UILayer.WindowPopLayer, UIAddMode.Stack, UICloseMode.Hide);
    public static readonly UIViewInfo s_systemOpen = new(UIViewType.Window, UILayer.SystemOpenLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// A window in GuideLayer does not stop the back key by its layer. BackKey looks beneath it for
    /// the newest window, pop-up or tip and closes that one, while the guide stays. To use the key
    /// itself, a guide's view has to return true from OnMenuBack.
    /// </summary>
    public static readonly UIViewInfo s_guide = new(UIViewType.Window, UILayer.GuideLayer, UIAddMode.Stack, UICloseMode.Hide);
    /// <summary>
    /// Shares BrowserLayer with the marks of TouchAreas. Because of Replace, the windows with this
    /// preset put each other out: opening one of the tools removes the one that was there.
    /// </summary>
    public static readonly UIViewInfo s_browserViewInfo =
        new(UIViewType.FullView, UILayer.BrowserLayer, UIAddMode.Replace, UICloseMode.PopWin);
    /// <summary>
    /// Like s_browserViewInfo, but stacked, so opening such a page does not remove what the layer
    /// already holds. BackKey does not close windows of BrowserLayer by itself, so the page's view
    /// decides in OnMenuBack what the key does.
    /// </summary>
    public static readonly UIViewInfo s_backCloseBrowserViewInfo =
        new(UIViewType.FullView, UILayer.BrowserLayer, UIAddMode.Stack, UICloseMode.PopWin);
    /// <summary>
    /// The resource bar alone uses this preset. The layer of a linked window can change after it
    /// was placed, which is why OpenWindows.TakeFromLayer searches each layer instead of trusting
    /// info.layer. Look at how that change is made before giving this preset to a second window.
    /// </summary>
    public static readonly UIViewInfo s_playerResViewInfo =
        new(UIViewType.Window, UILayer.WindowPopLayer, UIAddMode.Link, UICloseMode.PopWin);
    /// <summary>
    /// The second preset for linked windows, apart from the first because its layer is TipLayer.
    /// The scrolling message is the one window that uses it.
    /// </summary>
    public static readonly UIViewInfo s_scrollViewInfo = new(UIViewType.Window, UILayer.TipLayer, UIAddMode.Link, UICloseMode.PopWin);

    // The resource bar, and the list that links it to a window
    public static readonly UIInfo s_playerResUI =
        new("UI_IF_PlayerResInfo", typeof(UI_IF_PlayerResInfoView), s_playerResViewInfo, behindParent: true) { StaysHidden = true };
    /// <summary>
    /// Has to stand below s_playerResUI and above the windows that pass it as uiInfos. Static
    /// fields are set from top to bottom: moved further down, the list would still be null when
    /// s_Taskinfo is built, and that window would lose its bar without an error from the compiler.
    /// The array is one object shared by all the windows that name it, so changing an element at
    /// run time would change it for each of them.
    /// </summary>
    public static readonly UIInfo[] s_PlayerRes = [s_playerResUI];

    // Full-screen views, their menus and the chat
    public static readonly UIInfo s_mainInterface = new("UI_IF_MainInterface", typeof(MainInterfaceView), s_fullWindow, uiId: 2000);
    /// <summary>
    /// Has the same view class as s_PlayerChangeCivilization, and OpenWindows holds one window per
    /// view class. While this one is open, RecordOf returns it for a request on either, so the
    /// window keeps this preset's layer and modes. Code inside the view should go by view.info to
    /// learn which of the two has opened it.
    /// </summary>
    public static readonly UIInfo s_CreateCharacter = new("CreateCharView", typeof(CreateCharView), s_fullWindow);
    /// <summary>
    /// CoversWorld puts the window on GlobalViewMgrMediator's list when it is shown, even if its
    /// view does not report IsFullScreen. Once the view is no longer opening, the world's camera
    /// draws nothing and the HUD fades out. Set it only for a window that leaves no gap, or the
    /// player sees an empty background through it.
    /// </summary>
    public static readonly UIInfo s_Loading = new("UI_IF_Loading", typeof(LoadingView), s_fullWindow) { CoversWorld = true };
    public static readonly UIInfo s_playCG = new("UI_Win_PlayCG", typeof(UI_Win_PlayCGView), s_fullWindow);
    /// <summary>
    /// Lies in FullViewMenuLayer and not in FullViewLayer, so it can be open together with the main
    /// screen instead of replacing it.
    /// </summary>
    public static readonly UIInfo s_WorldPanelInfo = new("WorldPanel", typeof(WorldPanelView), s_fullViewMenu);
    public static readonly UIInfo s_animationTest = new("UI_Fullview_Animation", typeof(FullviewAnimationView), s_fullViewMenu);
    public static readonly UIInfo s_Pop_WorldArmySimple =
        new("UI_Pop_WorldArmysimple", typeof(UI_Pop_WorldArmysimpleView), s_fullViewMenu, uiId: 19999, isCheckPop: false)
        {
            StaysHidden = true,
        };
    public static readonly UIInfo s_shareCityView = new("UI_Common_CityShareIt", typeof(UI_Common_CityShareItView), s_fullViewMenuClose);
    /// <summary>
    /// GlobalViewMgrMediator plays OwnCloseSound when it hears the closing event. The name is a
    /// plain string that the compiler does not check, and the mail window uses the same one, so a
    /// change to that sound event is heard in both places.
    /// </summary>
    public static readonly UIInfo s_chat = new("UI_Win_Chat", typeof(UI_Win_ChatView), s_chatview) { OwnCloseSound = "window_email_close" };

    // Windows without a mask
    public static readonly UIInfo s_testUIInfo = new("TestUI", typeof(TestUIView), s_popWin);
    /// <summary>
    /// Leaving out the mask means more than having nothing dark behind the window:
    /// GlobalViewMgrMediator takes no still picture for it, so the world goes on being drawn, at
    /// its full cost, unless CoversWorld, a full-screen view or another window hides it.
    /// </summary>
    public static readonly UIInfo s_soundUIInfo = new("SoundUI", typeof(SoundUIView), s_popWin);
    public static readonly UIInfo s_testUICompoment = new("UI_Win_TestUICompoment", typeof(TestUICompomentView), s_popWin);
    public static readonly UIInfo s_listView = new("UI_Win_ListViewTest", typeof(ListViewTestView), s_popWin);
    /// <summary>
    /// By its uiId a window can be found with GetUI or ExistUI, also while it is still loading. The
    /// numbers given in this class all differ, and a new one must too: OpenWindows.Number keeps one
    /// window per number, so a second window opened with 1036 would take this one's place in the
    /// lookup.
    /// </summary>
    public static readonly UIInfo s_ResearchMain = new("UI_Win_ResearchMain", typeof(ResearchMainView), s_popWin, uiId: 1036);
    /// <summary>
    /// Covers the world without a mask, so no still picture is taken for it. The live world stays
    /// visible while the window opens, is switched off when IsOpening ends, and returns as soon as
    /// the window begins to close.
    /// </summary>
    public static readonly UIInfo s_captain =
        new("UI_IF_Captain", typeof(CaptainView), s_popWin, uiId: 3000) { CoversWorld = true, OwnCloseSound = "window_general_close" };
    /// <summary>
    /// With canAndroidBack false, BackKey uses the key up and leaves the window open. The press
    /// then reaches neither an older window beneath it nor the exit action, so the view has to
    /// offer a way out of its own.
    /// </summary>
    public static readonly UIInfo s_captainEquip =
        new("UI_Win_CaptainEquip", typeof(UI_Win_CaptainEquipView), s_popWin, canAndroidBack: false);
    public static readonly UIInfo s_createMainTroops =
        new("UI_Pop_ArmySelect", typeof(UI_Pop_ArmySelectView), s_popWin, uiId: 4004) { StaysHidden = true };
    /// <summary>
    /// The window s_CreateCharacter under other rules: the name and view class are the same, but it
    /// is stacked in WindowLayer, where the back key can close it, instead of replacing the main
    /// screen. Since the class is shared, the two cannot be open side by side.
    /// </summary>
    public static readonly UIInfo s_PlayerChangeCivilization = new("CreateCharView", typeof(CreateCharView), s_popWin);
    public static readonly UIInfo s_Vip = new("UI_Win_Vip", typeof(UI_Win_VipView), s_popWin, uiId: 11001);
    public static readonly UIInfo s_ChapterDialog = new("UI_Win_ChapterDialog", typeof(ChapterDialogView), s_popWin);
    public static readonly UIInfo s_moveCity = new("UI_Pop_MoveCity", typeof(UI_Pop_MoveCityView), s_popWin);
    public static readonly UIInfo s_common_Aggregation = new("UI_Common_Aggregation", typeof(UI_Common_AggregationView), s_popWin);
    /// <summary>
    /// Works like s_captain: without a mask, the world is drawn until the window has finished
    /// opening.
    /// </summary>
    public static readonly UIInfo s_battleMain =
        new("UI_IF_BattleMain", typeof(UI_IF_BattleMainView), s_popWin, uiId: 6001) { CoversWorld = true };
    public static readonly UIInfo s_expeditionFightTask =
        new("UI_IF_ExpeditionFightTask", typeof(UI_IF_ExpeditionFightTaskView), s_popWin, uiId: 6002, isCheckPop: false);
    public static readonly UIInfo s_expeditionFightWar =
        new("UI_IF_ExpeditionFightWar", typeof(UI_IF_ExpeditionFightWarView), s_popWin, isCheckPop: false);
    public static readonly UIInfo s_finger2 = new("UI_Win_Finger2", typeof(UI_Win_Finger2View), s_popWin);
    public static readonly UIInfo s_Maintain = new("UI_Win_MainTain", typeof(UI_Win_MainTainView), s_popWin);
    public static readonly UIInfo s_loginPop = new("UI_Pop_Notice", typeof(UI_Pop_NoticeView), s_popWin);
    /// <summary>
    /// GlobalViewMgrMediator.HoldWorld closes this window by force before it takes its picture of
    /// the world, because the window has put the world away and the picture would lack it. Another
    /// window that hides the world by its own means needs the same treatment there.
    /// </summary>
    public static readonly UIInfo s_TDBattle = new("UI_Win_TDBattle", typeof(UI_Win_TDBattleView), s_popWin);

    // Windows over a dark mask
    public static readonly UIInfo s_bagGiftOpen = new("UI_Win_BagGiftOpen", typeof(BagGiftOpenView), s_popWin, kOnlyShow);
    /// <summary>
    /// For a kOnlyShow window GlobalViewMgrMediator has the world drawn once into a texture, shows
    /// that behind the layers and stops the camera, without waiting for the opening clip. A window
    /// whose purpose is to show something happening on the map therefore must not have this mask,
    /// as the map stands still behind it.
    /// </summary>
    public static readonly UIInfo s_itemCollection = new("UI_Win_ItemCollection", typeof(UI_Win_ItemCollectionView), s_popWin, kOnlyShow);
    /// <summary>
    /// The windows in uiInfos load along with this one. The callback given to ShowUI runs only when
    /// the bar is in place too, and CloseUI waits for the bar to load unless returnToLogin is set.
    /// </summary>
    public static readonly UIInfo s_Taskinfo =
        new("UI_Win_Quest", typeof(UI_Win_QuestView), s_popWin, kOnlyShow, uiInfos: s_PlayerRes, uiId: 11000);
    public static readonly UIInfo s_worker = new("UI_Win_Worker", typeof(UI_Win_WorkerView), s_popWin, kOnlyShow, uiInfos: s_PlayerRes);
    public static readonly UIInfo s_Equip = new("UI_Win_Equip", typeof(UI_Win_EquipView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_EquipQuick = new("UI_Win_EquipQuick", typeof(UI_Win_EquipQuickView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_EquipTalentChoose =
        new("UI_IF_EquipTalentChoose", typeof(UI_IF_EquipTalentChooseView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_replyEmail = new("UI_Win_ReplyAMail", typeof(UI_Win_ReplyAMailView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_theTower = new("UI_Win_TheTower", typeof(UI_Win_TheTowerView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_theWall = new("UI_Win_TheWall", typeof(UI_Win_TheWallView), s_popWin, kOnlyShow);
    /// <summary>
    /// Has no group, and neither has s_AllianceCreateWin below, although both have to do with the
    /// alliance. CloseGroupUI(ALLIANCE_GRPOP) therefore leaves them open, unlike the alliance
    /// windows that follow.
    /// </summary>
    public static readonly UIInfo s_AllianceWelcome = new("UI_Win_GuildWelcome", typeof(UI_Win_GuildWelcomeView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_AllianceCreateWin = new("UI_Win_GuildSetting", typeof(UI_Win_GuildSettingView), s_popWin, kOnlyShow);
    /// <summary>
    /// The group is what lets CloseGroupUI find this window. An alliance window added without the
    /// argument compiles and opens as usual, but stays on the screen when the alliance's windows
    /// are closed together.
    /// </summary>
    public static readonly UIInfo s_AllianceFlag =
        new("UI_Win_GuildFlagSetting", typeof(UI_Win_GuildFlagSettingView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceWelcomeEdit =
        new("UI_Win_GuildWelcomeEdit", typeof(UI_Win_GuildWelcomeEditView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceNameEdit =
        new("UI_Win_GuildChangeName", typeof(UI_Win_GuildChangeNameView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceJionReqList =
        new("UI_Win_GuildApplication", typeof(UI_Win_GuildApplicationView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceJionList =
        new("UI_Win_GuildJoin", typeof(UI_Win_GuildJoinView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceInfo =
        new("UI_Win_GuildView", typeof(UI_Win_GuildViewView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceLan =
        new("UI_Win_GuildLanguage", typeof(UI_Win_GuildLanguageView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceMainAccess =
        new("UI_Win_GuildPurview", typeof(UI_Win_GuildPurviewView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceMemUpgrade =
        new("UI_Win_GuildMemUpgrade", typeof(UI_Win_GuildMemUpgradeView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceMemRemove =
        new("UI_Win_GuildMemRemove", typeof(UI_Win_GuildMemRemoveView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceOffice =
        new("UI_Win_GuildAppoint", typeof(UI_Win_GuildAppointView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceExitConfirm =
        new("UI_Win_GuildDissolution", typeof(UI_Win_GuildDissolutionView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceBuildInfoDes =
        new("UI_Win_GuildBuildDesc", typeof(UI_Win_GuildBuildDescView), s_popWin, kOnlyShow, group: ALLIANCE_GRPOP);
    /// <summary>
    /// Has both a dark mask and CoversWorld, so GlobalViewMgrMediator holds it in both of its
    /// lists. The mask decides when the world stops: at once, behind a still picture, and not only
    /// after the opening clip as with s_captain.
    /// </summary>
    public static readonly UIInfo s_tavernSummon =
        new("UI_IF_TavernSummon", typeof(TavernSummonView), s_popWin, kOnlyShow, uiId: 1026) { CoversWorld = true };
    public static readonly UIInfo s_tavernReward = new("UI_Win_TavernReward", typeof(TavernRewardView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_tavernBoxDesc = new("UI_Win_TavernBoxDesc", typeof(TavernBoxDescView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_eventTypeRankReward =
        new("UI_Win_EventTypeRankReward", typeof(EventTypeRankRewardView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_strongerPlayerRank =
        new("UI_Win_StrongerPlayerRank", typeof(StrongerPlayerRankView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_rewardGetWin = new("UI_Win_RewardGetWin", typeof(RewardGetWinView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_strongerWipeout =
        new("UI_Item_EventStrongerWipeout", typeof(UI_Item_EventStrongerWipeoutView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_cityManager =
        new("UI_Win_CityManager", typeof(UI_Win_CityManagerView), s_popWin, kOnlyShow, uiId: 1034);
    /// <summary>
    /// As with s_tavernSummon, the mask makes the still picture replace the world from the moment
    /// the window is shown, and CoversWorld adds nothing to that while the mask's entry is there.
    /// </summary>
    public static readonly UIInfo s_expeditionFight =
        new("UI_IF_ExpeditionFight", typeof(UI_IF_ExpeditionFightView), s_popWin, kOnlyShow, uiId: 6000) { CoversWorld = true };
    public static readonly UIInfo s_HalfPrice = new("UI_IF_EventHalfPrice", typeof(UI_IF_EventHalfPriceView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_Agreement = new("UI_Win_Agreement", typeof(UI_Win_AgreementView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_AccountLoginMain = new("UI_Win_LoginMain", typeof(UI_Win_LoginMainView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_AccountLoginOther = new("UI_Win_LoginType", typeof(UI_Win_LoginTypeView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_EvaluateStar = new("UI_IF_EvaluateStar", typeof(UI_IF_EvaluateStarView), s_popWin, kOnlyShow);
    public static readonly UIInfo s_StarGuide = new("UI_IF_StarGuide", typeof(UI_IF_StarGuideView), s_popWin, kOnlyShow);

    // Windows that a tap on the dark mask closes
    public static readonly UIInfo s_chapterScene = new("UI_IF_TaskChapter", typeof(UI_IF_TaskChapterView), s_popWin, kTouchClose);
    /// <summary>
    /// Gets the same still picture of the world as a kOnlyShow window. The difference is the tap:
    /// any touch on the mask closes the window, so a window that must not vanish through a stray
    /// tap, for instance while the player is entering something, belongs under kOnlyShow.
    /// </summary>
    public static readonly UIInfo s_bagInfo = new("UI_Win_Bag", typeof(BagView), s_popWin, kTouchClose);
    public static readonly UIInfo s_VipStore = new("UI_Win_VipStore", typeof(UI_Win_VipStoreView), s_popWin, kTouchClose);
    /// <summary>
    /// The closing sound comes with the closing event and so does not depend on how the window was
    /// closed: a tap on the mask, the back key and a button that calls Close all lead to it.
    /// </summary>
    public static readonly UIInfo s_Email =
        new("UI_Win_Mail", typeof(MailView), s_popWin, kTouchClose, uiId: 9000) { OwnCloseSound = "window_email_close" };
    /// <summary>
    /// In the same group as the smaller alliance windows, so closing the group takes this one away
    /// together with whatever has been opened from it.
    /// </summary>
    public static readonly UIInfo s_AllianceMain =
        new("UI_Win_GuildMain", typeof(UI_Win_GuildMainView), s_popWin, kTouchClose, uiId: 5000, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_store = new("UI_Win_NormalStore", typeof(StoreView), s_popWin, kTouchClose);
    public static readonly UIInfo s_eventDate =
        new("UI_Win_EventDate", typeof(EventDateView), s_popWin, kTouchClose) { OwnCloseSound = "window_activity_close" };
    public static readonly UIInfo s_mysteryStore = new("UI_Win_MysteryStore", typeof(UI_Win_MysteryStoreView), s_popWin, kTouchClose);
    public static readonly UIInfo s_buildCity = new("UI_Win_BuildCity", typeof(BuildCityView), s_popWin, kTouchClose, uiId: 1029);
    public static readonly UIInfo s_monument = new("UI_Win_Monument", typeof(UI_Win_MonumentView), s_popWin, kTouchClose);
    public static readonly UIInfo s_monumentAlliance =
        new("UI_Win_MonumentAllianceShow", typeof(UI_Win_MonumentAllianceShowView), s_popWin, kTouchClose);
    public static readonly UIInfo s_rewardGet = new("UI_Win_RewardGet", typeof(UI_Win_RewardGetView), s_popWin, kTouchClose);
    public static readonly UIInfo s_rewardSummon = new("UI_Win_Reward", typeof(UI_Win_RewardView), s_popWin, kTouchClose);
    /// <summary>
    /// Names the same bar as s_speedUp, which lies one layer higher. There is one UIInfo for the
    /// bar and so one bar at most, also when both windows are open.
    /// </summary>
    public static readonly UIInfo s_buildingUpdate =
        new("UI_Win_BuildingUpdate", typeof(UI_Win_BuildingUpdateView), s_popWin, kTouchClose, uiInfos: s_PlayerRes, uiId: 1030);
    public static readonly UIInfo s_buildingSpeedUp =
        new("UI_Win_BuildingSpeedUp", typeof(UI_Win_BuildingSpeedUpView), s_popWin, kTouchClose);
    /// <summary>
    /// The string and the view class are separate: renaming the class does not change the string,
    /// and the compiler does not compare them. Here both are spelt the same way, so correcting the
    /// spelling in one place alone would make them differ.
    /// </summary>
    public static readonly UIInfo s_ResearchUpdate = new("UI_Win_ResearchUpate", typeof(ResearchUpateView), s_popWin, kTouchClose);
    public static readonly UIInfo s_GainEffect =
        new("UI_Win_GainEffect", typeof(UI_Win_GainEffectView), s_popWin, kTouchClose, uiInfos: s_PlayerRes);
    public static readonly UIInfo s_quickUseRss = new("UI_Win_QuickUseResources", typeof(QuickUseResourcesView), s_popWin, kTouchClose);
    public static readonly UIInfo s_captainLevelUp = new("UI_Win_CaptainLevelUp", typeof(UI_Win_CaptainLevelUpView), s_popWin, kTouchClose);
    public static readonly UIInfo s_captainItemSource =
        new("UI_Win_CaptainItemSource", typeof(UI_Win_CaptainItemSourceView), s_popWin, kTouchClose);
    public static readonly UIInfo s_captainSkillUpSuccess =
        new("UI_IF_CaptainSkillUpSuccess", typeof(UI_IF_CaptainSkillUpSuccessView), s_popWin, kTouchClose);
    public static readonly UIInfo s_captainStarUpSuccess =
        new("UI_IF_CaptainStarUpSuccess", typeof(UI_IF_CaptainStarUpSuccessView), s_popWin, kTouchClose);
    public static readonly UIInfo s_talentChangeAlert =
        new("UI_Win_TalentChangeAlert", typeof(UI_Win_TalentChangeAlertView), s_popWin, kTouchClose);
    public static readonly UIInfo s_talentChangeNameAlert =
        new("UI_Win_TalentChangeName", typeof(UI_Win_TalentChangeNameView), s_popWin, kTouchClose);
    public static readonly UIInfo s_itemExchange =
        new("UI_Win_ItemExchange", typeof(UI_Win_ItemExchangeView), s_popWin, kTouchClose, uiId: 3002);
    public static readonly UIInfo s_useItem = new("UI_Win_UseItem", typeof(UI_Win_UseItemView), s_popWin, kTouchClose);
    public static readonly UIInfo s_exchageActionPoint =
        new("UI_Win_ExChangeActionPoint", typeof(UI_Win_ExChangeActionPointView), s_popWin, kTouchClose);
    public static readonly UIInfo s_createAnmy = new("UI_Win_CreateArmy", typeof(UI_Win_CreateArmyView), s_popWin, kTouchClose, uiId: 2001);
    public static readonly UIInfo s_trainArmy =
        new("UI_Win_TrainArmy", typeof(TrainArmyView), s_popWin, kTouchClose, uiInfos: s_PlayerRes, uiId: 1008);
    public static readonly UIInfo s_PlayerInfo = new("UI_Win_PlayerData", typeof(PlayerDataView), s_popWin, kTouchClose, uiId: 12000);
    public static readonly UIInfo s_OtherPlayerInfo =
        new("UI_Win_OtherPlayerData", typeof(UI_Win_OtherPlayerDataView), s_popWin, kTouchClose);
    public static readonly UIInfo s_VipPointDayReward =
        new("UI_IF_VipPointDayReward", typeof(UI_IF_VipPointDayRewardView), s_popWin, kTouchClose);
    public static readonly UIInfo s_VipUpGrade = new("UI_IF_VipUpGrade", typeof(UI_IF_VipUpGradeView), s_popWin, kTouchClose);
    public static readonly UIInfo s_Material = new("UI_Win_Material", typeof(UI_Win_MaterialView), s_popWin, kTouchClose);
    public static readonly UIInfo s_EquipSuccess = new("UI_IF_EquipSuccess", typeof(UI_IF_EquipSuccessView), s_popWin, kTouchClose);
    public static readonly UIInfo s_mailContactList = new("UI_Win_MailContact", typeof(UI_Win_MailContactView), s_popWin, kTouchClose);
    public static readonly UIInfo s_ArmyDetail = new("UI_Win_ArmyDetails", typeof(ArmyDetailsView), s_popWin, kTouchClose);
    public static readonly UIInfo s_ArmyPlunderDetail =
        new("UI_Win_ArmyPlunderDetails", typeof(UI_Win_ArmyPlunderDetailsView), s_popWin, kTouchClose);
    public static readonly UIInfo s_ArmyBuff = new("UI_Win_ArmyBuff", typeof(ArmyBuffView), s_popWin, kTouchClose);
    public static readonly UIInfo s_ResShort = new("UI_Win_ResShort", typeof(ResShortView), s_popWin, kTouchClose);
    public static readonly UIInfo s_resShortSpecial =
        new("UI_Win_ResShortSpecial", typeof(UI_Win_ResShortSpecialView), s_popWin, kTouchClose);
    public static readonly UIInfo s_AddRes = new("UI_Win_AddRes", typeof(AddResView), s_popWin, kTouchClose);
    public static readonly UIInfo s_buildingDesc = new("UI_Win_BuildingDesc", typeof(BuildingDescView), s_popWin, kTouchClose);
    public static readonly UIInfo s_hospitalInfo =
        new("UI_Win_Hospital", typeof(HospitalView), s_popWin, kTouchClose, uiInfos: s_PlayerRes);
    public static readonly UIInfo s_WinArmyShow = new("UI_Win_ArmyShow", typeof(UI_Win_ArmyShowView), s_popWin, kTouchClose);
    public static readonly UIInfo s_WinArmyConst = new("UI_Win_ArmyConst", typeof(UI_Win_ArmyConstView), s_popWin, kTouchClose);
    public static readonly UIInfo s_scoutWin =
        new("UI_Win_Scout", typeof(UI_Win_ScoutView), s_popWin, kTouchClose, uiInfos: s_PlayerRes, uiId: 1022);
    public static readonly UIInfo s_MapMarker = new("UI_Win_Book", typeof(UI_Win_BookView), s_popWin, kTouchClose);
    public static readonly UIInfo s_AllianceGift =
        new("UI_Win_GuildGift", typeof(UI_Win_GuildGiftView), s_popWin, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceMsg =
        new("UI_GuildMessageBoard", typeof(UI_GuildMessageBoardView), s_popWin, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceRanking =
        new("UI_Win_GuildRanking", typeof(UI_Win_GuildRankingView), s_popWin, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceMember =
        new("UI_Win_GuildMember", typeof(UI_Win_GuildMemberView), s_popWin, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_choseChat = new("UI_Win_ChoseChat", typeof(UI_Win_ChoseChatView), s_popWin, kTouchClose);
    public static readonly UIInfo s_chatMailFightReport =
        new("UI_Win_MailFightReport", typeof(UI_Win_MailFightReportView), s_popWin, kTouchClose);
    public static readonly UIInfo s_FightVictory = new("UI_Pop_FightVictory", typeof(UI_Pop_FightVictoryView), s_popWin, kTouchClose);
    public static readonly UIInfo s_noticeBoard = new("UI_Win_NoticeBoard", typeof(UI_Win_NoticeBoardView), s_popWin, kTouchClose);
    public static readonly UIInfo s_assitRes =
        new("UI_Win_AssitRes", typeof(UI_Win_AssitResView), s_popWin, kTouchClose, uiInfos: s_PlayerRes);
    public static readonly UIInfo s_warWarning = new("UI_Win_Warn", typeof(UI_Win_WarnView), s_popWin, kTouchClose);
    public static readonly UIInfo s_expeditionStore =
        new("UI_Win_ExpeditionStore", typeof(UI_Win_ExpeditionStoreView), s_popWin, kTouchClose);

    // Windows that a tap beside them closes
    public static readonly UIInfo s_iF_SearchRes =
        new("UI_IF_SearchRes", typeof(UI_IF_SearchResView), s_popWin, kTouchCloseAlpha, uiId: 4001)
        {
            OwnCloseSound = "window_search_close",
        };
    /// <summary>
    /// An invisible mask is not enough for GlobalViewMgrMediator to take a still picture: it does
    /// so for kOnlyShow and kTouchClose. The map therefore goes on moving behind this menu,
    /// although a tap beside the menu closes it.
    /// </summary>
    public static readonly UIInfo s_scoutSelectMenu =
        new("UI_Pop_ScoutSelect", typeof(UI_Pop_ScoutSelectView), s_popWin, kTouchCloseAlpha, uiId: 4003);

    // Windows that block the touches beside them
    public static readonly UIInfo s_openFogShow = new("UI_Win_OpenFogShow", typeof(UI_Win_OpenFogShowView), s_popWin, kNoMaskNoTouch);
    /// <summary>
    /// Neither a touch beside this window nor the back key closes it: the mask swallows the one,
    /// and canAndroidBack false uses up the other. It goes only when code closes it, so each path
    /// through its view has to end in a close. The same holds for the three windows below.
    /// </summary>
    public static readonly UIInfo s_captainStarUp =
        new("UI_Win_CaptainStarUp", typeof(UI_Win_CaptainStarUpView), s_popWin, kNoMaskNoTouch, canAndroidBack: false);
    public static readonly UIInfo s_captainSkillUp =
        new("UI_Win_CaptainSkillUp", typeof(UI_Win_CaptainSkillUpView), s_popWin, kNoMaskNoTouch, canAndroidBack: false);
    public static readonly UIInfo s_captainTalent =
        new("UI_Win_CaptainTalent", typeof(UI_Win_CaptainTalentView), s_popWin, kNoMaskNoTouch, canAndroidBack: false);
    public static readonly UIInfo s_captainStory =
        new("UI_Win_CaptainStroy", typeof(UI_Win_CaptainStroyView), s_popWin, kNoMaskNoTouch, canAndroidBack: false);

    // Above the windows
    public static readonly UIInfo s_LoginView = new("LoginView", typeof(LoginView), s_windowMenu) { CoversWorld = true };

    // Pop-ups without a mask
    public static readonly UIInfo s_captainSummon = new("UI_IF_CaptainSummon", typeof(CaptainSummonView), s_popWinPop, uiId: 3001);
    public static readonly UIInfo s_quickUseItem =
        new("UI_Win_QuickUseItem", typeof(UI_Win_QuickUseItemView), s_popWinPop, isCheckPop: false);
    /// <summary>
    /// Belongs to an object on the map and has no mask, so the map stays live and can be touched
    /// beside it. The windows marked isClosePopView are all of this kind; giving one a mask would
    /// also make its opening close the map's pop-ups.
    /// </summary>
    public static readonly UIInfo s_Pop_WorldInfo =
        new("UI_Pop_WorldObjectInfo", typeof(UI_Pop_WorldObjectInfoView), s_popWinPop, isClosePopView: true);
    public static readonly UIInfo s_Pop_WorldObjectVillageCave =
        new("UI_Pop_WorldObjectVillageCave", typeof(UI_Pop_WorldObjectVillageCaveView), s_popWinPop, isClosePopView: true);
    public static readonly UIInfo s_Pop_WorldObjectVillageCaveFinish =
        new("UI_Pop_WorldObjectVillageCaveFinish", typeof(UI_Pop_WorldObjectVillageCaveFinishView), s_popWinPop, isClosePopView: true);
    public static readonly UIInfo s_Pop_WorldObjectOpening =
        new("UI_Pop_WorldObjectOpening", typeof(UI_Pop_WorldObjectOpeningView), s_popWinPop, isClosePopView: true);
    public static readonly UIInfo s_helpTip = new("UI_Pop_HelpTip", typeof(HelpTipView), s_popWinPop);
    public static readonly UIInfo s_NPCDialog = new("UI_Win_NPCDialog", typeof(NPCDialogView), s_popWinPop);
    public static readonly UIInfo s_pop_WorldMonster =
        new("UI_Pop_WorldObjectMonster", typeof(UI_Pop_WorldObjectMonsterView), s_popWinPop, uiId: 4005, isClosePopView: true);
    public static readonly UIInfo s_pop_WorldObjectPlayer =
        new("UI_Pop_WorldObjectPlayer", typeof(UI_Pop_WorldObjectPlayerView), s_popWinPop, isClosePopView: true);
    /// <summary>
    /// Lies in WindowPopLayer and not in GuideLayer, so BackKey counts it as a window: when it is
    /// the newest and its view does not keep the key, the press closes it and nothing beneath.
    /// </summary>
    public static readonly UIInfo s_fingerInfo = new("UI_Win_Finger", typeof(FingerView), s_popWinPop) { IsPointer = true };
    /// <summary>
    /// The group reaches across layers: this pop-up lies in WindowPopLayer and s_AllianceMain in
    /// WindowLayer. CloseGroupUI is meant for both, while CloseLayerUI for either layer alone
    /// leaves the other open.
    /// </summary>
    public static readonly UIInfo s_AllianceCreateBuildRes =
        new("UI_Pop_GuildBuildRes", typeof(UI_Pop_GuildBuildResView), s_popWinPop, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceCreateBuildPopup =
        new("UI_Pop_GuildBuild", typeof(UI_Pop_GuildBuildView), s_popWinPop, group: ALLIANCE_GRPOP);
    /// <summary>
    /// Marked as a pop-up of the map and not as part of the alliance's group, so closing that group
    /// does not take it away.
    /// </summary>
    public static readonly UIInfo s_AllianceBuildInfoTip =
        new("UI_Pop_GuildMapBuildTip", typeof(UI_Pop_GuildMapBuildTipView), s_popWinPop, isClosePopView: true);
    public static readonly UIInfo s_WorldObjectInfoBuild =
        new("UI_Pop_WorldObjectInfoBuild", typeof(UI_Pop_WorldObjectInfoBuildView), s_popWinPop, isClosePopView: true);
    public static readonly UIInfo s_longDragTip = new("UI_Common_DownTips", typeof(UI_Common_DownTipsView), s_popWinPop);
    /// <summary>
    /// Shares its view class with s_AlianceReinforce, which adds a dark mask. While this one is
    /// open, a request for the other is carried out on this one, so no mask appears. Ask
    /// OpenWindows or the view's info, not one fixed field, whether the window is there.
    /// </summary>
    public static readonly UIInfo s_warDetial = new("UI_Win_WarDetial", typeof(UI_Win_WarDetialView), s_popWinPop);
    public static readonly UIInfo s_Charge = new("UI_IF_Charge", typeof(UI_IF_ChargeView), s_popWinPop);

    // Pop-ups over a dark mask
    public static readonly UIInfo s_EmailEnclosure = new("UI_Win_EmailEnclosure", typeof(EmailEnclosureView), s_popWinPop, kOnlyShow);
    /// <summary>
    /// Example with the mail window: s_Email takes the picture of the world and is the first entry
    /// in m_halfViews. This window becomes the second, and the picture is kept, as the background
    /// is already enabled. When either closes, one entry remains and the picture stays; it is
    /// destroyed with the last entry. A new one is taken in between only if the screen's size has
    /// changed.
    /// </summary>
    public static readonly UIInfo s_writeAMail = new("UI_Win_WriteAMail", typeof(UI_Win_WriteAMailView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_emailBattleLog = new("UI_Win_BattleLog", typeof(UI_Win_BattleLogView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_Pop_LanguageSet = new("UI_Win_Language", typeof(LanguageSetView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_MapMarkerOperation = new("UI_Win_BookAdd", typeof(UI_Win_BookAddView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_AllianceInvite =
        new("UI_Win_GuildInvite", typeof(UI_Win_GuildInviteView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceHelp =
        new("UI_Win_GuildHelp", typeof(UI_Win_GuildHelpView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceDepot =
        new("UI_Win_GuildDepot", typeof(UI_Win_GuildDepotView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceTerrtroy =
        new("UI_Win_GuildTerrtroy", typeof(UI_Win_GuildTerrtroyView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceHoly =
        new("UI_Win_GuildHoly", typeof(UI_Win_GuildHolyView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceBuild =
        new("UI_Win_GuildBuild", typeof(UI_Win_GuildBuildView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    /// <summary>
    /// Belongs to the alliance's group despite its name, so it goes when that group is closed.
    /// </summary>
    public static readonly UIInfo s_WorldObjectInfoBuildInfo =
        new("UI_Win_WorldObjectInfoBuildInfo", typeof(UI_Win_WorldObjectInfoBuildInfoView), s_popWinPop, kOnlyShow, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_activityRankPop =
        new("UI_Pop_EventTypeRankView", typeof(UI_Pop_EventTypeRankViewView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_activityInfoPop =
        new("UI_Win_EventTypeStartServer", typeof(UI_Win_EventTypeStartServerView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_AlianceWar = new("UI_Win_War", typeof(UI_Win_WarView), s_popWinPop, kOnlyShow);
    /// <summary>
    /// The masked twin of s_warDetial. OpenWindows.Has compares the open window with the one asked
    /// about, so it is false for this field while the other has the window open, although the same
    /// view is on the screen.
    /// </summary>
    public static readonly UIInfo s_AlianceReinforce = new("UI_Win_WarDetial", typeof(UI_Win_WarDetialView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_reinforcements =
        new("UI_Win_Reinforcements", typeof(UI_Win_ReinforcementsView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_expeditionFightWin =
        new("UI_IF_ExpeditionFightWin", typeof(UI_IF_ExpeditionFightWinView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_expeditionFightFail =
        new("UI_IF_ExpeditionFightFail", typeof(UI_IF_ExpeditionFightFailView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_expeditionFightReady =
        new("UI_IF_ExpeditionFightReady", typeof(UI_IF_ExpeditionFightReadyView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_GiftLimit = new("UI_Win_GiftLimitedTime", typeof(UI_Win_GiftLimitedTimeView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_PurchaseDetail = new("UI_win_Purchase", typeof(UI_win_PurchaseView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_AccountSwitch = new("UI_Win_AccountChange", typeof(UI_Win_AccountChangeView), s_popWinPop, kOnlyShow);
    public static readonly UIInfo s_AccountCenter = new("UI_Win_AccountMgr", typeof(UI_Win_AccountMgrView), s_popWinPop, kOnlyShow);

    // Pop-ups that a tap on the dark mask closes
    public static readonly UIInfo s_ranking = new("UI_Win_Ranking", typeof(UI_Win_RankingView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_playerTroopDetail =
        new("UI_Win_PlayerTroops", typeof(UI_Win_PlayerTroopsView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_chatGroup = new("UI_Win_GroupChat", typeof(UI_Win_GroupChatView), s_popWinPop, kTouchClose);
    /// <summary>
    /// A pop-up with its own number and the shared bar. It can lie over s_buildingUpdate, which
    /// links the same bar: a close of either has to leave the bar right for the one that remains,
    /// so try both orders after a change here.
    /// </summary>
    public static readonly UIInfo s_speedUp =
        new("UI_Win_AddSpeed", typeof(AddSpeedView), s_popWinPop, kTouchClose, uiInfos: s_PlayerRes, uiId: 1035);
    public static readonly UIInfo s_quickUseProps =
        new("UI_Win_QuickUse", typeof(UI_Win_QuickUseView), s_popWinPop, kTouchClose, uiInfos: s_PlayerRes, uiId: 1037);
    public static readonly UIInfo s_trainDissolve = new("UI_Win_TrainDissolve", typeof(TrainDissolveView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_Setting = new("UI_Win_Setting", typeof(PlayerSettingView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_PlayerChangeName = new("UI_Win_ChangeName", typeof(ChangeNameView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_community = new("UI_Win_Community", typeof(UI_Win_CommunityView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_ChangeCivilization =
        new("UI_Win_CivilizationChange", typeof(UI_Win_CivilizationChangeView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_NoticeSetting = new("UI_Win_SettingNotice", typeof(UI_Win_SettingNoticeView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_searchPerformer =
        new("UI_Win_SearchPerformer", typeof(UI_Win_SearchPerformerView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_giftBag = new("UI_Win_GiftBag", typeof(UI_Win_GiftBagView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_GemShort = new("UI_Win_GemShort", typeof(GemShortView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_PlayerPower = new("UI_PlayerPowerView", typeof(PlayerPowerViewView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_generalSetting = new("UI_Win_GeneralSetting", typeof(GeneralSettingView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_AllianceResearchMain =
        new("UI_Win_GuildResearch", typeof(UI_Win_GuildResearchView), s_popWinPop, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceResearchUpdate =
        new("UI_Win_GuildResearchUpate", typeof(UI_Win_GuildResearchUpateView), s_popWinPop, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_AllianceStore =
        new("UI_Win_GuildStore", typeof(UI_Win_GuildStoreView), s_popWinPop, kTouchClose, group: ALLIANCE_GRPOP);
    public static readonly UIInfo s_playerHeadPic = new("UI_Win_PlayerHeadPic", typeof(UI_Win_PlayerHeadPicView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_mysteryStoreGone =
        new("UI_Win_MysteryStoreGone", typeof(UI_Win_MysteryStoreGoneView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_helper = new("UI_Win_Helper", typeof(UI_Win_HelperView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_expeditionRule =
        new("UI_Win_ExpeditionRule", typeof(UI_Win_ExpeditionRuleView), s_popWinPop, kTouchClose);
    public static readonly UIInfo s_ChargePop = new("UI_Win_ChargePop", typeof(UI_Win_ChargePopView), s_popWinPop, kTouchClose);

    // Pop-ups that a tap beside them closes
    public static readonly UIInfo s_worldPosSearch =
        new("UI_Pop_WorldPosSearch", typeof(WorldPosSearchView), s_popWinPop, kTouchCloseAlpha);
    /// <summary>
    /// Opened over a window with a dark mask, this one changes nothing about the world: it joins
    /// neither list of GlobalViewMgrMediator, and the picture stays for as long as the window
    /// beneath needs it.
    /// </summary>
    public static readonly UIInfo s_mailWarTips = new("UI_Pop_MailWarTips", typeof(UI_Pop_MailWarTipsView), s_popWinPop, kTouchCloseAlpha);
    public static readonly UIInfo s_talkTip = new("UI_Pop_TalkTip", typeof(TalkTipView), s_popWinPop, kTouchCloseAlpha);
    public static readonly UIInfo s_pop_WorldTunes =
        new("UI_Pop_WorldObjectInfoTypeRunes", typeof(UI_Pop_WorldObjectInfoTypeRunesView), s_popWinPop, kTouchCloseAlpha);
    public static readonly UIInfo s_scoutSearchMenuu =
        new("UI_Pop_ExploreMist", typeof(UI_Pop_ExploreMistView), s_popWinPop, kTouchCloseAlpha, uiId: 4002);
    public static readonly UIInfo s_buffList = new("UI_Pop_BuffList", typeof(UI_Pop_BuffListView), s_popWinPop, kTouchCloseAlpha);
    public static readonly UIInfo s_battleTroopsTips =
        new("UI_Pop_BattleTroopsTips", typeof(UI_Pop_BattleTroopsTipsView), s_popWinPop, kTouchCloseAlpha);

    // Pop-ups that only close those of the map
    public static readonly UIInfo s_AllianceInviteTip =
        new("UI_Win_GuildInviteMsg", typeof(UI_Win_GuildInviteMsgView), s_popWinPop, KNoMaskTouchScale,
            group: ALLIANCE_GRPOP, isCheckPop: false);

    // Above the pop-ups
    public static readonly UIInfo s_guideInfo = new("UI_Win_Guide", typeof(GuideView), s_guide) { StaysHidden = true, TakesNewData = true };
    /// <summary>
    /// Lies in GuideLayer, so the back key passes it by and goes to the window beneath, unless its
    /// view takes the key or an owner has switched the guide status on, which makes BackKey ignore
    /// the press.
    /// </summary>
    public static readonly UIInfo s_funcGuide =
        new("UI_Win_FuncGuide", typeof(FuncGuideView), s_guide, isCheckPop: false) { StaysHidden = true, TakesNewData = true };
    public static readonly UIInfo s_selfDefineGuide =
        new("UI_Win_SelfDefineGuide", typeof(UI_Win_SelfDefineGuideView), s_guide, isCheckPop: false);
    /// <summary>
    /// Linked and not stacked by its add mode, like the resource bar, but in TipLayer. It has a
    /// preset of its own, so a change to the bar's preset does not reach it.
    /// </summary>
    public static readonly UIInfo s_scrollMessage =
        new("UI_Common_ScrollMessage", typeof(UI_Common_ScrollMessageView), s_scrollViewInfo, isCheckPop: false);
    /// <summary>
    /// BackKey.Answer asks for this very field and ignores the key while it is open, also while it
    /// is still loading. A second UIInfo with ReConnectView would get past that check, as Has
    /// compares the two. The flag canAndroidBack covers callers that use PopLastWindow directly,
    /// without going through Answer.
    /// </summary>
    public static readonly UIInfo s_reConnecting = new("UI_Common_Spin", typeof(ReConnectView), s_loading, canAndroidBack: false);

    // Web pages and developer tools
    public static readonly UIInfo s_gameTool = new("UI_Win_GameTool", typeof(GameToolView), s_browserViewInfo);
    /// <summary>
    /// Has the same preset as s_gameTool, so opening it replaces the tool window instead of
    /// covering it, and closing it does not bring that window back by itself.
    /// </summary>
    public static readonly UIInfo s_gameToolViewSetting =
        new("UI_Win_GameToolViewSetting", typeof(UI_Win_GameToolViewSettingView), s_browserViewInfo);
    public static readonly UIInfo s_gameToolViewParticleDebug =
        new("UI_Win_GameToolViewParticleDebug", typeof(UI_Win_GameToolViewParticleDebugView), s_browserViewInfo);
    public static readonly UIInfo s_gameGM = new("UI_Win_GM", typeof(UI_Win_GMView), s_browserViewInfo);
    /// <summary>
    /// Uses Replace, so it can be put out by another window of BrowserLayer without a closing
    /// event. GlobalViewMgrMediator still drops it from m_halfViews, because Update removes windows
    /// whose view is gone, and the world is drawn again.
    /// </summary>
    public static readonly UIInfo s_WebFullView = new("UI_Win_Hyperlinks", typeof(UI_Win_HyperlinksView), s_browserViewInfo, kOnlyShow);
    /// <summary>
    /// Has the same mask as s_WebFullView but is stacked, so it can open over another page of the
    /// layer and leaves that page in place when it closes.
    /// </summary>
    public static readonly UIInfo s_WebView = new("UI_Win_WebView", typeof(UI_Win_WebViewView), s_backCloseBrowserViewInfo, kOnlyShow);
}
