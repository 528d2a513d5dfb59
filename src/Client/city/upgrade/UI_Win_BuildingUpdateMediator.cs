/*
 * Runs the window that raises one building by a level. BindUIData finds the building, and Refresh
 * looks up the record of its next level, on which the costs, the time and the gem price all rest;
 * where that record is null, the window leaves. Events about currency and items redraw the costs,
 * while those about levels and city data read the building again. The ordinary order checks
 * resources, then a builder, then a warning, and closes with its reply. The gem order keeps the
 * window open and moves it on to the following level.
 */
using Protomsg;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>Raises a building by a level, with a builder or at once for gems. Its second page is the table of all levels.</summary>
public sealed class UI_Win_BuildingUpdateMediator(SceneObject go) : WindowMediator<UI_Win_BuildingUpdateView>(go)
{
    private const int TitleText = 180519, LevelText = 180306, NextLevelText = 1952046, LoseMoveText = 180533, WarningTitle = 610021;
    private const int TablePage = 1, AgeGuide = 11;
    private const string LevelUpEffect = "UI_10015", ShowClip = "Show";

    /// <summary>
    /// Indexed by the age's number less one, so age 2 takes 180506.
    /// </summary>
    private static readonly int[] s_ageTexts = [180505, 180506, 180507, 180508, 180509, 180532];

    private CityBuildingInfo m_buildingInfo = null!;
    private BuildingStatistics m_statistics = null!;
    private BuildingLevelTable m_levelTable = null!;
    /// <summary>
    /// Set the first time that no requirement is unmet, whether or not that level starts an age, so
    /// the guide is considered once per window.
    /// </summary>
    private bool m_isCheckGuide;

    /// <summary>Null where there is nothing to upgrade; the window then shows nothing and goes.</summary>
    private CityBuildingLevelDefine? m_nexbuildingLevelData;

    private UI_Item_BuildingUpgrade_SubView Offer => view.m_UI_Item_BuildingUpgrade;

    /// <summary>
    /// Looked up anew at each read, so methods that need several of its parts keep it in a local.
    /// </summary>
    private RequireResourcesData Cost => City.GetBuildingLevelData(m_nexbuildingLevelData);

    /// <summary>
    /// Needs a next level: callers must have passed the null check on the record first.
    /// </summary>
    private long Seconds => City.GetBuildingNeedTime(m_nexbuildingLevelData!.time);

    /// <summary>
    /// Judged by the level to be reached: a town center at level 4 asks about level 5.
    /// </summary>
    private bool StartsAnAge => m_buildingInfo.type == TownCenter && City.NewAgeByLevel(m_buildingInfo.level + 1);

    /// <summary>For the time, and for what the player lacks.</summary>
    private long GemPrice
    {
        get
        {
            var cost = Cost;
            return Proxy<CurrencyProxy>().CaculateImmediatelyFinishPrice(EnumSpeedUpType.buiding, Seconds, cost.food, cost.wood,
                cost.stone, cost.coin, [new RequireItemParam { ItemId = cost.itemType1, Num = cost.itemCnt }]);
        }
    }

    protected override void Listen()
    {
        // The guide's state is read inside the callback, so it counts as it is at the redraw and
        // not as it was when the window began to listen.
        On(CmdConstant.UpdateCurrency, () => Redraw(() => ShowCosts(isPaused: GuideLimits.RulesScreen)));
        On(CmdConstant.ItemInfoChange, () => Redraw(() => ShowCosts()));
        On(CmdConstant.CityBuildingBeginUpdate, OnBegun);
        On(CmdConstant.CityBuildingUpdateImmediately, UpGradeBuilding);

        // What is required can be finished while the window is open.
        On([CmdConstant.CityBuildingLevelUP, CmdConstant.CityInfoInitFinish], Reread);
    }

    protected override void BindUIData()
    {
        // The opener may pass a whole wish, with a page, or just the building's index.
        var wish = view.data as UpGradeData ?? new UpGradeData(OpenData(0L));
        if (City.GetBuildingInfoByindex(wish.buildingIndex) is not { } building)
        {
            Log.Error("buildingIndex is null");
            Leave();
            return;
        }

        (m_buildingInfo, m_statistics) = (building, new BuildingStatistics(building.type));
        m_levelTable = new BuildingLevelTable(m_statistics, view.m_pl_tilte, view.m_sv_levelData_ListView);
        view.m_btn_BuildLevelInfo_GameButton.SetVisible(m_statistics.HasTable);
        // The table opens only if Refresh found a next level; otherwise the window is already
        // leaving.
        if (Refresh() && wish.page == TablePage)
            OnBuildLevelInfo();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_Window_Type1.setBackHandle(OnBack);
        view.m_btn_BuildLevelInfo_GameButton.OnClick(OnBuildLevelInfo);
        Offer.m_UI_Model_DoubleLineButton_Blue.OnOrder(Upgrade);
        Offer.m_UI_Model_DoubleLineButton_Yellow.OnOrder(UpgradeAtOnce);
        // The building is still null here if BindUIData found none, in spite of the field's type.
        OneOf([Offer.m_UI_Model_DoubleLineButton_Blue.gameObject, Offer.m_UI_Model_DoubleLineButton_Yellow.gameObject], m_buildingInfo?.buildingIndex);
    }

    /// <summary>A window cannot close while it is being opened.</summary>
    private void Leave()
    {
        view.m_pl_content_Animator.SetVisible(false);
        After(0, Close);
    }

    /// <summary>A reconnect replaces the records.</summary>
    private void Reread()
    {
        if (m_nexbuildingLevelData == null)
            return;

        // The index outlives the record, so it serves to find the new one; if none is found, the
        // old record stays.
        m_buildingInfo = City.GetBuildingInfoByindex(m_buildingInfo.buildingIndex) ?? m_buildingInfo;
        Refresh();
    }

    /// <summary>False at the highest level.</summary>
    private bool Refresh()
    {
        var (type, level) = (m_buildingInfo.type, m_buildingInfo.level);
        // Must be set before the calls below, since costs, time and requirements are all read from
        // it.
        m_nexbuildingLevelData = City.BuildingLevelDataBylevel(type, level + 1);
        if (m_nexbuildingLevelData == null)
        {
            Leave();
            return false;
        }

        view.m_UI_Model_Window_Type1.setWindowTitle(Text(TitleText, Text(Data.Get<CityBuildingDefine>((int)type).l_nameId), level + 1));
        Offer.m_UI_Model_DoubleLineButton_Yellow.StandsFor = m_nexbuildingLevelData;
        Loadleft();
        RefreshDescAttr();
        ShowCosts();
        ShowRequirements();
        return true;
    }

    private void Loadleft()
    {
        var (type, age) = (m_buildingInfo.type, City.GetAgeType(m_buildingInfo.level + 1));
        // Only a level that starts an age shows the picture of the coming age; any other keeps the
        // present one.
        BuildingPicture.Show(view.m_pl_buildImg.Object, StartsAnAge ? City.GetImgIdByType(type, age) : City.GetImgIdByType(type));
        view.m_img_titleflag_PolygonImage.SetVisible(StartsAnAge);
        view.m_lbl_languageText_left_LanguageText.text = StartsAnAge ? Text(s_ageTexts[(int)age - 1]) : "";
    }

    private void RefreshDescAttr()
    {
        var (header, rows) = (view.m_UI_Item_Buildinglevelup, m_statistics.AttrDataProcess(m_buildingInfo.level));
        header.m_lbl_before_LanguageText.Set(LevelText, m_buildingInfo.level);
        header.m_lbl_after_LanguageText.Set(NextLevelText, m_buildingInfo.level + 1);
        view.m_pl_attr_PolygonImage.SetVisible(rows.Count > 0);
        view.m_UI_Model_AttrItem.Repeat(rows.Count, (row, i) =>
        {
            (row.m_lbl_name_LanguageText.text, row.m_lbl_crrVaule_LanguageText.text) = (rows[i].Name, rows[i].Shown);
            // A line separates two rows, so the last row has none.
            row.m_pl_line_PolygonImage.SetVisible(i < rows.Count - 1);
        });
    }

    /// <summary>The price in gems follows what the player holds, as it does on the server.</summary>
    private void ShowCosts(bool isPaused = false)
    {
        // Events can still arrive between Leave and the actual close, when there is no next level
        // to price.
        if (isPaused || m_nexbuildingLevelData == null)
            return;

        Offer.ShowCosts(BuildingCosts.Cells(Cost));
        Offer.ShowPrices(Seconds, GemPrice);
    }

    private void ShowRequirements()
    {
        // The highest building of the type counts: if level 5 is needed, a 4 is listed and a 5 is
        // not. No list of needs means that nothing is unmet.
        var unmet = (Cost.ReqBuilds ?? []).Select(need => (Type: (EnumCityBuildingType)need.Key, Level: need.Value))
            .Where(need => City.GetMaxLevelofType(need.Type) < need.Level).ToList();
        Offer.ShowRequirements(unmet, GoTo);
        if (unmet.Count > 0 || m_isCheckGuide)
            return;

        m_isCheckGuide = true;
        if (StartsAnAge)
            Notify(CmdConstant.FuncGuideTrigger, AgeGuide);
    }

    private void GoTo(EnumCityBuildingType required)
    {
        Close();
        // A building that exists is shown with its menu; one not yet built leads to the build
        // window instead.
        if (City.GetBuildingInfoByType(required) is { } building)
        {
            Notify(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, building);
            return;
        }

        Notify(CmdConstant.ClickEnterCity);
        UI.s_buildCity.Show((int)required);
    }

    private void Upgrade()
    {
        if (IsWaiting)
            return;

        var cost = Cost;
        // An item that the player holds in full is passed on as zero, so a count above zero below
        // means that the item is lacking.
        var (item, count) = BuildingCosts.HasItem(cost) ? (0, 0) : (cost.itemType1, cost.itemCnt);
        if (!BuildingCosts.HasResources(cost) || count > 0)
            Proxy<CurrencyProxy>().LackOfResources(cost.food, cost.wood, cost.stone, cost.coin, item, count);
        else if (!City.IsbuildQueueleisur(Seconds))
            UI.s_worker.Show(Seconds);
        else
            WarnOfLostMove(RequestUpgrageBuilding);
    }

    private void UpgradeAtOnce()
    {
        if (IsWaiting)
            return;

        // Remembered so that the price becomes null once the window has moved to another level;
        // until then it is reckoned afresh at each call.
        var level = m_nexbuildingLevelData;
        GemSpending.Ask(
            () => m_nexbuildingLevelData == level ? GemPrice : null, () => WarnOfLostMove(RequestInstantUpgrageBuilding));
    }

    private void WarnOfLostMove(Action upgrade)
    {
        var config = Data.Config;
        // Asks about the level to be reached, and warns only if the player holds the item. The
        // upgrade then runs from the right button alone.
        if (BuildingRules.EndsYouth(config, m_buildingInfo.type, (int)m_buildingInfo.level + 1)
            && Proxy<BagProxy>().GetItemNum(config.cityRemoveItem1) > 0)
            Alert.CreateAlert(Text(LoseMoveText), Text(WarningTitle)).SetLeftButton().SetRightButton(upgrade).Show();
        else
            upgrade();
    }

    private void RequestUpgrageBuilding()
    {
        var request = new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = (uint)m_buildingInfo.buildingIndex };
        var level = m_nexbuildingLevelData;
        // InTurn returns an action, which is called at once. The order counts as wanted only while
        // the window still shows the level for which it was given.
        InTurn(request, () => RequestAndClose<MsgGS2CLCityUpgradeBuidlingReply>(() => Send(request)),
            isWanted: () => m_nexbuildingLevelData == level)();
    }

    /// <summary>
    /// Unlike the ordinary order, this does not close the window; UpGradeBuilding then redraws it
    /// for the next level.
    /// </summary>
    private void RequestInstantUpgrageBuilding() =>
        Request(new MsgCL2GSCityInstantUpgrageBuildingRequest { BuildingId = (uint)m_buildingInfo.buildingIndex });

    /// <summary>The window that has ordered it closes with the reply. If that is gone, this one has nothing more to offer.</summary>
    private void OnBegun(long? index)
    {
        if (!IsWaiting && m_nexbuildingLevelData != null && index == m_buildingInfo.buildingIndex)
            Close();
    }

    private void UpGradeBuilding(long? index)
    {
        // Refresh stands last in the condition, so another building's upgrade redraws nothing. It
        // also puts up the new picture before the effect is added to the same holder, and at the
        // highest level it returns false and no effect is played.
        if (m_nexbuildingLevelData != null && index == m_buildingInfo.buildingIndex && Refresh())
            ClientUtils.UIAddEffect(LevelUpEffect, view.m_pl_buildImg.Object, autoRemove: true, removeTime: 2);
    }

    private void OnBuildLevelInfo()
    {
        // An effect that has not yet removed itself is taken down by its name. The page changes
        // only in the callback, once the table is filled.
        CoreUtils.assetService.Destroy(view.m_pl_buildImg.Object.Find(LevelUpEffect));
        m_levelTable.ShowLevelInfo(m_buildingInfo.level, () => ShowPage(view.m_pl_sv_level_Animator));
    }

    private void OnBack() => ShowPage(view.m_pl_content_Animator);

    private void ShowPage(Animator page)
    {
        var isTable = page == view.m_pl_sv_level_Animator;
        view.m_UI_Model_Window_Type1.m_btn_back_GameButton.SetVisible(isTable);
        view.m_pl_sv_level_Animator.SetVisible(isTable);
        view.m_pl_content_Animator.SetVisible(!isTable);
        // Played from its start each time, after the page has been made visible.
        page.Play(ShowClip, normalizedTime: 0);
    }
}
