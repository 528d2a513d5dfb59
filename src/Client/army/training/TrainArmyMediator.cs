namespace Client;

/// <summary>The window of a barracks: its five ranks, and beside the chosen one the order, the running batch or a side panel.</summary>
public sealed partial class TrainArmyMediator(SceneObject go) : WindowMediator<TrainArmyView>(go)
{
    private const int PromotionText = 192029;

    private static readonly int[] s_titles = [192014, 192016, 192015, 192017];

    private BarracksRoster m_barracks = null!;
    private int m_selectIndex;
    private UI_SubView? m_sidePanel;

    private TroopDefine Selected => m_barracks.Kinds[m_selectIndex];

    private UI_Model_ArmyTrainHead_SubView[] Heads => field ??=
    [
        view.m_UI_Model_ArmyTrainHead_1, view.m_UI_Model_ArmyTrainHead_2, view.m_UI_Model_ArmyTrainHead_3, view.m_UI_Model_ArmyTrainHead_4,
        view.m_UI_Model_ArmyTrainHead_5,
    ];

    public override void OnRegister()
    {
        var city = Proxy<CityBuildingProxy>();
        var building = view.data is FunctionJumpData jump
            ? city.GetBuildingInfoByType((EnumCityBuildingType)jump.OpenUiConfig.UIType)
            : city.GetBuildingInfoByindex(OpenData(0L));
        if (building == null || SoldierRules.TypeTrainedIn((int)building.type) == 0)
        {
            Log.Error(view.data == null ? "参数为空" : $"建筑类型异常:{building?.type}");
            After(0, Close);
            return;
        }

        m_barracks = new BarracksRoster(building);
        TrainProxy.OpenTrainViewType = (int)building.type;
        base.OnRegister();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        TrainProxy.OpenTrainViewType = 0;
    }

    public override bool onMenuBackCallback()
    {
        if (m_sidePanel == null)
            return false;

        OnDetailReturn();
        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.armyQueueChange, () => IfSetUp(TrainQueueChange));
        On([CmdConstant.InSoldierInfoChange, CmdConstant.technologyChange], () => IfSetUp(Refresh));
        On(CmdConstant.UpdateCurrency, () => IfSetUp(ResNumChangeNotice));
        On(CmdConstant.AddTroopsCapacityChange, () => IfSetUp(() => ClickHead(m_selectIndex)));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_Window_Type2.setBackHandle(OnDetailReturn);
        view.m_btn_detail_GameButton.OnClick(OnDetail);
        view.m_btn_up_GameButton.OnClick(OpenAmryUpView);
        for (var i = 0; i < Heads.Length; i++)
        {
            Heads[i].SetIndex(i);
            Heads[i].AddClickListener(ClickHead);
        }

        BindOrders();
        BindBatch();
        InitRefresh();
    }

    private void InitRefresh()
    {
        ClientUtils.LoadSprite(view.m_img_army_type_icon_PolygonImage, RS.ArmyTypeIcon[m_barracks.SoldierType - 1]);
        OnDetailReturn();
        ClickHead(BatchKind?.rank - 1 ?? m_barracks.HighestUnlocked);
    }

    private void IfSetUp(Action refresh)
    {
        if (m_barracks != null)
            refresh();
    }

    private void ClickHead(int index)
    {
        m_selectIndex = index;
        InitWaitTrainData();
        Refresh();
    }

    /// <summary>A batch that was cancelled or bought leaves the barracks idle, with a new order to give.</summary>
    private void TrainQueueChange()
    {
        if (view.m_pl_time_cost.Object.Active && m_barracks.Batch == null)
            InitWaitTrainData();
        Refresh();
    }

    private void Refresh()
    {
        RefreshLeft();
        RefreshHead();
        SwitchRefresh();
    }

    private void SwitchRefresh()
    {
        view.m_pl_res_cost.SetVisible(m_barracks.Batch == null);
        view.m_pl_time_cost.SetVisible(m_barracks.Batch != null);
        RefreshRight();
        RefreshTrainingContent();
    }

    private void RefreshLeft()
    {
        view.m_btn_up_GameButton.SetVisible(m_barracks.IsShowUpStatus(m_selectIndex));
        RefreshSpine();
        RefreshDesc();
    }

    private void RefreshSpine() => ClientUtils.LoadSprite(view.m_img_Army_PolygonImage, SoldierProxy.GetArmyPicture(Selected));

    private void RefreshDesc()
    {
        view.m_lbl_desc_name_LanguageText.Set(Selected.name);
        view.m_lbl_desc_content_LanguageText.Set(Selected.desc);
    }

    private void RefreshHead()
    {
        for (var i = 0; i < Heads.Length; i++)
        {
            Heads[i].SetHead(SoldierProxy.GetArmyHeadIcon(m_barracks.Kinds[i]));
            Heads[i].SetNum(ClientUtils.FormatComma(m_barracks.AtHome(i)));
            Heads[i].SetUp(m_barracks.IsShowUpStatus(i));
            Heads[i].SetGray(!Proxy<SoldierProxy>().IsUnlock(m_barracks.Kinds[i]));
            Heads[i].SetSelectStatus(i == m_selectIndex);
        }
    }

    private void OnDetail()
    {
        ShowSidePanel(view.m_UI_Item_TrainSoldierDetail);
        view.m_UI_Item_TrainSoldierDetail.ShowAttrDetail(Selected);
    }

    private void OpenAmryUpView()
    {
        ShowSidePanel(view.m_UI_Item_TrainUp);
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(PromotionText));
        var most = (int)Math.Min(m_barracks.AtHome(m_selectIndex), m_barracks.Capacity);
        view.m_UI_Item_TrainUp.ShowUpView(Selected, m_barracks.Kinds[m_barracks.HighestUnlocked], most);
    }

    private void OnDetailReturn() => ShowSidePanel(null);

    private void ShowSidePanel(UI_SubView? panel)
    {
        m_sidePanel?.SetVisible(false);
        (m_sidePanel = panel)?.SetVisible(true);
        view.m_pl_right.SetVisible(panel == null);
        view.m_pl_detailUp.SetVisible(panel == null);
        view.m_UI_Model_Window_Type2.m_btn_back_GameButton.SetVisible(panel != null);
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(s_titles[m_barracks.SoldierType - 1]));
    }

    private void ImmediatelyCompletedProcess(int errorCode, uint soldierId, ulong count)
    {
        const int ReadyText = 192007;
        if (Refused(errorCode) || Data.Find<TroopDefine>((int)soldierId) is not { } kind)
            return;

        Notify(CmdConstant.ArmyTrainEnd, m_barracks.Index);
        TrainSounds.PlayTrainSound(kind.type, isComplete: true);
        Tip.CreateTip(ReadyText, Text(kind.name), ClientUtils.FormatComma(count)).Show();
        OnDetailReturn();
        Orders.OnPowerUpShow(kind.id, view.m_UI_btn_complete);
    }
}
