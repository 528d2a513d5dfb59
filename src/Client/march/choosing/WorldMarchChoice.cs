using static Client.ArmyStatus;

namespace Client;

/// <summary>Chooses who goes to a target of the world map: marches that are out, or a new one from the city.</summary>
public sealed class WorldMarchChoice(UI_Pop_ArmySelectView view, OpenPanelData target) : MarchChoice<TroopMainCreateData>(view, target)
{
    private const int InRally = 200089, AlreadyThere = 170005, RallyTakesOne = 730278, CostHelp = 200117, GroupCostHelp = 200126;
    private const int GuideSeconds = 5, RallyTimesRow = 1;

    private readonly TroopMainCreate m_mainTroopData = new();
    private readonly ChosenOrder m_order = new(target);

    protected override int Limit => GuideLimits.MarchSlots;

    /// <summary>Caravans take slots too, but go nowhere from here.</summary>
    protected override int Taken => IsStaged ? Offered.Count : Marches.GetAllTroopCount();

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private static bool IsStaged => GuideManager.Instance.IsGuideFightSecondBarbarian;

    private bool HasFreeSlot => Taken < Limit;

    private bool IsNewChosen => !IsMultMode && ShownId == 0;

    public static bool IsRallyTroop(ArmyLandObjData army) =>
        TroopHelp.IsHaveAnyState(army.armyStatus, RALLY_WAIT | RALLY_JOIN_MARCH | RALLY_BATTLE)
        || Proxy<RallyTroopsProxy>().GetRallyTroopStatus(army.objectId)
            is Protomsg.GuildMarchStatus.KGuildMarchStatusMoving or Protomsg.GuildMarchStatus.KGuildMarchStatusBattle;

    public override void Open()
    {
        View.m_UI_Item_ArmyQueueNew.m_img_normal_GameButton.OnClick(OnCreateTroopClick);
        View.m_UI_Model_StandardButton_Blue.OnClick(OnCreateClick);
        View.m_btn_ApQuestion_GameButton.OnClick(OnApQuestIonClick);
        SetBuildUpGoData();
        m_mainTroopData.Init([TroopMainCreateDataType.Troop]);
        base.OnRefreshView();
        ShownId = HasFreeSlot || Target.type == OpenPanelType.CreateRally ? 0 : Offered.FirstOrDefault()?.objectId ?? 0;
        Notify(CmdConstant.OnAddTroopIconShow, m_mainTroopData);
        Show();
    }

    /// <summary>If the chosen march has come home, its slot is free and takes its place.</summary>
    public override void OnRefreshView()
    {
        var before = Chosen.Count;
        base.OnRefreshView();
        if (!IsMultMode && Shown == null)
            ShownId = 0;

        View.m_UI_Item_ArmyQueueNew.SetVisible(HasFreeSlot);
        if (Chosen.Count == before)
            UpdateTimer();
        else
            Show();
    }

    public override void OnSelectAll(bool isOn)
    {
        if (Target.type == OpenPanelType.JoinRally)
        {
            Tip.CreateTip(RallyTakesOne).Show();
            SetMultMode(false);
            return;
        }

        base.OnSelectAll(isOn);
    }

    public override void UpdateTimer()
    {
        base.UpdateTimer();
        Panel.PointAt(View.m_pl_NewArmy_Animator, View.m_UI_Item_ArmyQueueNew.m_root_RectTransform);
        Panel.PointAt(View.m_UI_Pop_BuildUpGo.m_root_RectTransform, View.m_UI_Item_ArmyQueueNew.m_root_RectTransform);
        if (IsMultMode)
            Global<PVPGlobalMediator>().SetMultMoveLinePathsPos(m_order.Place);
        else if (Target.type != OpenPanelType.CreateRally)
            Notify(CmdConstant.MapDrawLineToTarget, m_order.Place);
    }

    public override void Go()
    {
        if (IsStaged)
        {
            UI.s_createMainTroops.Close();
            Notify(CmdConstant.GuideSecondMarch);
        }
        else if (Chosen is [_, ..] chosen && m_order.Give(chosen.ConvertAll(ArmyOf)))
        {
            UI.s_createMainTroops.Close();
        }
    }

    public override void Leave()
    {
        Notify(CmdConstant.OnRemoveMultMoveLine, true);
        Notify(CmdConstant.MapRemoveDrawLine);
        Notify(CmdConstant.OnUnSelectTroop, null);
        Notify(CmdConstant.OnRemoveTroopIconShow);
        Marches.ClearMultiSelectTroopList();
    }

    protected override List<TroopMainCreateData> Offer()
    {
        m_mainTroopData.Update();
        m_mainTroopData.SetGray(Target.type == OpenPanelType.CreateRally);
        if (IsStaged)
            return m_mainTroopData.CreateGuildFadeData() is { } staged ? [staged] : [];

        return [.. Enumerable.Range(0, m_mainTroopData.GetDataCount()).Select(index => m_mainTroopData.GetData(index)!)];
    }

    protected override long IdOf(TroopMainCreateData march) => march.objectId;

    protected override bool CanJoinGroup(TroopMainCreateData march) =>
        !TroopHelp.IsHaveState(march.armyStatus, FAILED_MARCH) && !IsRallyTroop(ArmyOf(march));

    protected override int SecondsFor(TroopMainCreateData march) => IsStaged ? GuideSeconds : m_order.SecondsFor(ArmyOf(march));

    protected override void ShowHead(UI_Item_ArmyQueueHeadView head, TroopMainCreateData march) =>
        head.Show(march.hero, march.armyStatus, march.soldiersNum, march.isGray);

    protected override void ClickHead(TroopMainCreateData march)
    {
        if (IsMultMode && IsRallyTroop(ArmyOf(march)))
            Tip.CreateTip(InRally, Tip.TipStyle.Middle).Show();

        base.ClickHead(march);
    }

    protected override void ShowPanel(List<TroopMainCreateData> chosen)
    {
        var armies = chosen.ConvertAll(ArmyOf);
        var figures = armies.ConvertAll(army => TroopDataObject.Of(army.objectId));
        var (soldiers, carried, capacity) =
            (figures.Sum(one => one.GetSoldierNum()), figures.Sum(one => one.GetCollectWeight()), figures.Sum(one => one.GetTotalWeight()));
        if (ActionPointCost.Of(armies, Target) is { } cost)
            Panel.ShowCost(soldiers, cost);
        else
            Panel.ShowLoad(soldiers, carried, capacity);

        Panel.RefreshDifficultTip(m_order.Object, figures.Sum(one => one.GetSoldierPower()));
        Panel.RefreshArmyDetail(IsMultMode ? null : chosen[0].hero,
            armies[0].soldiers.Select(kind => KeyValuePair.Create(kind.Key, (long)kind.Value)));

        var wantsRoom = (m_order.Object is { } place && TroopHelp.IsCollectType(place.objectType))
            || armies.TrueForAll(army => TroopHelp.IsHaveState(army.armyStatus, COLLECTING));
        if (Target.type == OpenPanelType.JoinRally && Target.rallyTroopNum < soldiers)
            Panel.RefuseGo(0);
        else if (m_order.IsReinforcement && armies.TrueForAll(army => m_order.Is(army, GARRISONING)))
            Panel.RefuseGo(AlreadyThere);
        else if (IsRallyTroop(armies[0]))
            Panel.RefuseGo(InRally);
        else
            Panel.OfferGo(IsMultMode ? null : SecondsFor(chosen[0]), soldiers > 0 && (!wantsRoom || carried < capacity));
    }

    protected override void ShowOnMap()
    {
        View.m_UI_Item_ArmyQueueNew.SetVisible(HasFreeSlot);
        View.m_UI_Item_ArmyQueueNew.m_img_select_PolygonImage.SetVisible(IsNewChosen);
        View.m_pl_NewArmy_Animator.SetVisible(IsNewChosen && HasFreeSlot && Target.type != OpenPanelType.CreateRally);
        View.m_UI_Pop_BuildUpGo.SetVisible(IsNewChosen && Target.type == OpenPanelType.CreateRally);

        Notify(CmdConstant.OnRemoveMultMoveLine, true);
        if (IsMultMode)
        {
            Notify(CmdConstant.MapRemoveSelectEffect);
            Notify(CmdConstant.MapRemoveDrawLine);
            foreach (var march in Chosen)
            {
                Notify(CmdConstant.TouchTroopSelect,
                    new TouchTroopSelectParam { armyObjectId = march.objectId, isCameraFollow = false, isMultSelect = true });
            }
        }
        else if (IsNewChosen)
        {
            Notify(CmdConstant.MapDrawLineToTarget, m_order.Place, "createTroop");
            if (Target.type == OpenPanelType.CreateRally)
                Notify(CmdConstant.MapRemoveDrawLine);
            Notify(CmdConstant.OnCreateTroopClick);
        }
        else
        {
            Notify(CmdConstant.SetSelectTroop, new TouchTroopSelectParam { armyObjectId = ShownId, isGuide = IsStaged });
            Notify(CmdConstant.OnTroopIconShowSelect, ShownId);
        }
    }

    private static ArmyLandObjData ArmyOf(TroopMainCreateData march) => march.landNodeData!;

    private void OnCreateTroopClick()
    {
        SetMultMode(false);
        ShownId = 0;
        Show();
    }

    private void OnCreateClick()
    {
        UI.s_createMainTroops.Close();
        FightHelper.Instance.OpenCreateArmyPanel(Target);
    }

    private void OnApQuestIonClick()
    {
        var cost = ActionPointCost.Of(Chosen.ConvertAll(ArmyOf), Target) ?? default;
        var help = IsMultMode ? Text(GroupCostHelp) : Text(CostHelp, Green(cost.Victories), Green(cost.Saved));
        HelpTip.CreateTip(help, View.m_btn_ApQuestion_GameButton.Object).SetOffset(5).SetWidth(500).Show();

        static string Green(long number) => $"<color=green>{number}</color>";
    }

    private void SetBuildUpGoData()
    {
        var panel = View.m_UI_Pop_BuildUpGo;
        panel.m_UI_BuildUp.OnClick(OnCreateClick);
        if (Data.Find<RallyTimesDefine>(RallyTimesRow) is not { } times)
            return;

        Offer(panel.m_UI_Item_BuildUpGoTime0, 1, times.rallyTime1);
        Offer(panel.m_UI_Item_BuildUpGoTime1, 2, times.rallyTime2);
        Offer(panel.m_UI_Item_BuildUpGoTime2, 3, times.rallyTime3);
        Offer(panel.m_UI_Item_BuildUpGoTime3, 4, times.rallyTime4);

        void Offer(UI_Item_BuildUpGoTime_SubView choice, int timesType, int seconds)
        {
            choice.m_lbl_time_LanguageText.text = ClientUtils.FormatTime(seconds);
            choice.m_ck_toogle_GameToggle.SetIsOnWithoutNotify(timesType == Target.timesType);
            choice.m_ck_toogle_GameToggle.OnChosen(() => Target.timesType = timesType);
        }
    }
}
