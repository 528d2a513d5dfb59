using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>Opens, fills and closes the menu over a building. <see cref="BuildingCommands"/> is what its buttons do.</summary>
public sealed class GlobalCityMenuHudMediator : GameMediator
{
    private const int ConfirmPlacingMenu = 2, AtWorkText = 180537;
    private const int SpeedUpGuide = 10, SpeedUpGuideHallLevel = 2, FingerFromAbove = 6;

    /// <summary>How often an open menu looks whether its building offers something else.</summary>
    private const double CheckSeconds = 0.5;

    private static readonly UIInfo[] s_windowsOverMenu =
    [
        UI.s_guideInfo, UI.s_fingerInfo, UI.s_funcGuide, UI.s_NPCDialog, UI.s_resShortSpecial, UI.s_ResShort, UI.s_playerResUI,
        UI.s_AddRes, UI.s_quickUseProps, UI.s_helpTip, UI.s_gameTool, UI.s_gameGM, UI.s_selfDefineGuide, UI.s_AllianceInviteTip,
        UI.s_scrollMessage,
    ];

    /// <summary>These can open by themselves, and must not take a new building out of the player's hand.</summary>
    private static readonly UIInfo[] s_windowsOverNewBuilding = [UI.s_AllianceMain, UI.s_strongerWipeout, UI.s_FightVictory];

    private HUDUI? m_curHud;
    private CityBuildingInfo? m_curBuildingInfo;
    private UI_Model_CommandBtnView? m_createBuildBtn;
    private List<int> m_menuIds = [];

    /// <summary>The command at whose button a guide wants a finger.</summary>
    private string? m_menuItem;

    public bool IsOpen => Menu != null;

    private HUDUI? Menu => m_curHud is { bDispose: false } ? m_curHud : null;

    /// <summary>Closes the menu, if one is open.</summary>
    public void Close(bool isAtOnce = false)
    {
        var menu = m_curHud;
        (m_curHud, m_curBuildingInfo, m_createBuildBtn, m_menuItem) = (null, null, null, null);
        menu?.Close(isAtOnce);
    }

    /// <summary>Shows the open menu again, for a building whose buttons have changed.</summary>
    public void Refresh()
    {
        if (m_curBuildingInfo is { } building && BuildingAnchor.Of(building.buildingIndex) is { } target)
            ShowBuildingMenu(building, target, isRefresh: true);
    }

    protected override void Listen()
    {
        On(CmdConstant.ShowBuildingHudMenu, OnTapped);
        On(CmdConstant.ShowBuildingMenuAndFinger, OpenWithFinger);
        On(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, building => OpenWithFinger(new GOScrptGuide(
            EnumTaskType.None, (int)building.buildingIndex, menuItemName: CommandBtnFunction.openBuildingUpdata)));
        On(CmdConstant.CityBuildingBeginUpdate, OnWorkBegun);
        On(CmdConstant.OnShowUI, OnWindowShown);
        On(CmdConstant.CloseBuildingHudMenu, OnDeselected);
        On(CmdConstant.CityAgeChange, () => Close());
        On(CmdConstant.CityBuildingLevelUP, OnLevelReached);
        On(CmdConstant.HideBuildingHudMenu, isHidden => Menu?.uiObj.OrNull()?.SetActive(!isHidden));
        On(CmdConstant.CreateTempBuildEnable, ShowPlaceBlocked);
    }

    private void OnTapped(string? body)
    {
        if (body?.Split('|') is not [var name, .. var parts] || BuildingSelection.BuildingNamed(name, "") is not { } building
            || City.GetBuildObjByID(building.buildingIndex) is not { } model
            || BuildingAnchor.Tapped(model, building.type, parts.FirstOrDefault("")) is not { } target)
            return;

        if (building.type < EnumCityBuildingType.Road)
            AudioManager.Instance.Play3DSound(AudioEvent.UIBuildingClick, target);
        ShowBuildingMenu(building, target, isRefresh: Equals(Menu?.data, building.buildingIndex));
    }

    private void OpenWithFinger(GOScrptGuide guide)
    {
        if (City.GetBuildingInfoByindex(guide.param1) is not { } building)
            return;

        // An open menu, which goes with the choice of this building, would forget the item.
        Close();
        m_menuItem = guide.menuItemName;
        Notify(CmdConstant.ShowBuildingMenu, building);
        if (guide.menuItemName == CommandBtnFunction.openBuildingUpdata)
            ExplainMissingUpgrade(building);
    }

    /// <summary>The player has been sent here to upgrade it, and finds no arrow in its menu.</summary>
    private static void ExplainMissingUpgrade(CityBuildingInfo building)
    {
        if (City.IsStudding(building.buildingIndex) && !City.IsUpgrading(building.buildingIndex))
            Tip.CreateTip(AtWorkText).Show();
    }

    /// <summary>A member of an alliance gets the bubble that asks for help instead, except in the guide to speed-ups.</summary>
    private void OnWorkBegun(long? index)
    {
        if (index is not { } id || BuildingAnchor.Of(id) is not { } target
            || City.GetBuildingInfoByindex(id) is not { buildingStatus: not BuildingStatus.KBuildingStatusNormal } building)
            return;

        var isGuided = building is { type: EnumCityBuildingType.TownCenter, level: SpeedUpGuideHallLevel };
        if (isGuided || !Proxy<AllianceProxy>().HasJoinGuild())
        {
            BuildingSelection.MakeRoomForMenu(building, target.Position);
            ShowBuildingMenu(building, target, isRefresh: false);
        }

        if (isGuided)
            Notify(CmdConstant.FuncGuideTrigger, SpeedUpGuide);
    }

    private void OnWindowShown(UIInfo window)
    {
        if (s_windowsOverMenu.Contains(window) || (window == UI.s_reConnecting && GuideLimits.KeepsWorld) || UI.s_worker.IsOpen
            || (s_windowsOverNewBuilding.Contains(window) && Global<CityGlobalMediator>().tempBuildingInfoEntity != null))
            return;

        if (Menu == null)
            Notify(CmdConstant.OnCloseBuildingHudMenu, null);
        else
            Close();
    }

    /// <summary>Roads are laid one after another, so their menu leaves without its clip.</summary>
    private void OnDeselected()
    {
        if (Menu == null)
            return;

        if (City.MyCityObjData?.go is { } city)
            AudioManager.Instance.Play3DSound(AudioEvent.UIBuildingSelect_cancel, city);
        Close(isAtOnce: CityBuildingProxy.IsRoad(m_curBuildingInfo!.type));
    }

    private void OnLevelReached(long index)
    {
        if (m_curBuildingInfo?.buildingIndex == index)
            Close();
    }

    private void Open(HUDUI hud)
    {
        Fill(hud);
        Timer.Start(CheckSeconds, () => FillIfChanged(hud), looped: true, owner: hud.uiObj);
    }

    /// <summary>Work in the building has begun or ended, by the player, the server or the clock.</summary>
    private void FillIfChanged(HUDUI hud)
    {
        if (hud == Menu && m_curBuildingInfo is { } building && City.GetBuildConfig(building.type) is { } type
            && !City.GetCurmenuButtons(building.buildingIndex, type).SequenceEqual(m_menuIds))
            Fill(hud);
    }

    private void ShowPlaceBlocked(bool isBlocked)
    {
        if (m_createBuildBtn != null && m_createBuildBtn.gameObject.Exists())
            BuildingMenuView.Enable(m_createBuildBtn, !isBlocked);
    }

    private void ShowBuildingMenu(CityBuildingInfo building, SceneObject target, bool isRefresh)
    {
        m_curBuildingInfo = building;
        if (isRefresh && Menu?.targetObj == target)
            Fill(Menu);
        else
        {
            // On its way to another part of its building, the menu does not let the building go.
            if (isRefresh)
                Menu?.SetCloseCallback(null);
            Menu?.Close();
            m_curHud = HUDUI.Register(BuildingMenuView.VIEW_NAME, typeof(BuildingMenuView), HUDLayer.citymenu, target)
                .SetData(building.buildingIndex).SetScaleAutoAnchor(true).SetCameraLodDist(0, HUDUI.CityDxf)
                .SetInitCallback(Open).SetCloseCallback(closed => Notify(CmdConstant.OnCloseBuildingHudMenu, closed.data as long?)).Show();
        }

        Notify(CmdConstant.BuidingMenuOpen, building.buildingIndex);
    }

    private void Fill(HUDUI hud)
    {
        if (hud.gameView is not BuildingMenuView view || m_curBuildingInfo is not { } building
            || City.GetBuildConfig(building.type) is not { } type)
            return;

        view.ShowTitle(building, type);
        hud.SetUpdateCallback(view.FitToZoom);
        m_menuIds = City.GetCurmenuButtons(building.buildingIndex, type);
        var buttons = view.ShowButtons(m_menuIds);
        if (buttons.Count == 0)
        {
            Log.Info("not find type ");
            HUDManager.Instance?.CloseAllFromSingleUIInfo(HUDLayer.citymenu);
            return;
        }

        foreach (var (button, id) in buttons.Zip(m_menuIds))
            Offer(button, id, hud, new BuildingCommands(building, type));
        m_createBuildBtn = buttons.ElementAtOrDefault(m_menuIds.IndexOf(ConfirmPlacingMenu));
        ShowPlaceBlocked(Global<CityGlobalMediator>().IsGridUsed);
        m_menuItem = null;
    }

    private void Offer(UI_Model_CommandBtnView button, int menuId, HUDUI hud, BuildingCommands commands)
    {
        if (Data.Find<BuildingMenuDataDefine>(menuId) is not { } menu)
        {
            Log.Error($"not find menu id:{menuId}");
            return;
        }

        BuildingMenuView.Dress(button, menu, isFree: menu.func == CommandBtnFunction.openBuildingSpeedUp && commands.IsSpeedUpFree);
        button.m_btn_noTextButton_GameButton.OnClick(() =>
        {
            if (!hud.bDispose)
                commands.Run(menu);
        });
        button.m_btn_noTextButton_GameButton.IsOrder = menu.func == CommandBtnFunction.buildingCreate;

        // The upgrade that begins an age has a button of its own.
        var isUpgrade = m_menuItem == CommandBtnFunction.openBuildingUpdata && menu.func == CommandBtnFunction.openBuildingUpdataAge;
        if ((m_menuItem == menu.func || isUpgrade) && !GuideLimits.HoldsBackNews)
            UIHelper.ShowFinger(new FingerTargetParam { AreaTarget = button.gameObject, ArrowDirection = FingerFromAbove });
    }
}
