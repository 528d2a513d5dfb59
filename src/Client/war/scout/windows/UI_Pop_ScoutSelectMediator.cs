/*
 * Opens on a ScoutSelectParam, preselects a scout and ends either in ScoutProxy.SearchPos or in
 * the prompt for missing currency. The choice is held only as m_selectIndex; clicks on the heads,
 * the timer of one second and ScoutQueueUpdate lead to RefreshTipStatus, which redraws from the
 * proxy's present data. BindUIData has to read the parameter and load the line before the first
 * selection, because that selection already draws with both.
 */
namespace Client;

/// <summary>Chooses the scout for a target, the nearest free one at first, and shows its way, its time and its price.</summary>
public sealed class UI_Pop_ScoutSelectMediator(SceneObject go) : WindowMediator<UI_Pop_ScoutSelectView>(go)
{
    private const int PercentText = 180357, BusyText = 181277;
    private const float HeadHeight = 130;
    private const string Line = "troop_line_mine";

    private readonly TroopLineInfo m_selectedScoutTargetLine = new();
    private ScoutSelectParam m_param;
    /// <summary>
    /// Counts from 0, as GetScoutInfo does; a scout's own scoutIndex is one higher.
    /// </summary>
    private int m_selectIndex;

    private static ScoutProxy Scouts => Proxy<ScoutProxy>();

    private UI_Item_ScoutQueueHead_SubView[] Heads =>
        [view.m_UI_Item_ScoutQueueHead1, view.m_UI_Item_ScoutQueueHead2, view.m_UI_Item_ScoutQueueHead3];

    private ScoutProxy.ScoutInfo Scout => Scouts.GetScoutInfo(m_selectIndex)!;

    /// <summary>
    /// Worked out at each use, so the target object's current place counts while the object is
    /// known; otherwise the given point does, as for fog, where targetIndex is 0.
    /// </summary>
    private Vector2 Target =>
        TroopHelp.GetLandObjData(m_param.targetIndex) == null ? m_param.pos : Proxy<RssProxy>().GetV2(m_param.targetIndex);

    public override void OnRemove()
    {
        base.OnRemove();
        m_selectedScoutTargetLine.Destroy();
        // The fog pop-up leaves this highlight standing when its search button leads here, so it
        // has to be removed here.
        FogOfWar.RemoveFadeGroupByType(FogOfWar.FADE_TYPE_CLICK);
    }

    protected override void Listen() => On(CmdConstant.ScoutQueueUpdate, RefreshTipStatus);

    protected override void BindUIData()
    {
        m_param = OpenData<ScoutSelectParam>();
        Scouts.UpdateScoutNumber();
        // Two scouts for three heads take 130 off the height; Max keeps more slots than heads from
        // adding to it.
        view.m_bg.Size -= new Vector2(0, HeadHeight * Math.Max(0, Heads.Length - Scouts.GetScoutNum()));
        m_selectedScoutTargetLine.LoadTroopLine(isFade: false, Line, isAddLinePart: true);
        m_selectedScoutTargetLine.ChangeLineColor(Color.White);
        OnScoutSelected(GetNearestIndex());
        Every(1, RefreshTipStatus);
    }

    protected override void BindUIEvent()
    {
        foreach (var (i, head) in Heads.Index())
            head.OnClick(() => OnScoutSelected(i));
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_UI_Model_StandardButton_Yellow.OnOrder(OnSendClick);
    }

    /// <summary>One who waits out in the fog was left there for this. Of the busy ones an explorer gives up least.</summary>
    private int GetNearestIndex() => Enumerable.Range(0, Math.Min(Scouts.GetScoutNum(), Heads.Length)).Select(i => Scouts.GetScoutInfo(i)!)
        .MinBy(scout => (!scout.IsFree() || Scouts.IsOrdered(scout.scoutIndex), IsInFog(scout) ? 0 : GetMarchTime(scout)))!.scoutIndex - 1;

    /// <summary>
    /// Whole seconds, rounded down: 100 units at 8 a second give 12. GetNearestIndex ranks by the
    /// same figure that the window shows.
    /// </summary>
    private int GetMarchTime(ScoutProxy.ScoutInfo scout)
    {
        var isFirstTrip = m_param.targetIndex == 0 && !Proxy<GuideProxy>().IsHasCompletedRecord((int)EnumNewbieGuide.ExploreFog);
        return (int)(Vector2.Distance(scout.Place(), Target) / (Scouts.GetScoutSpeed() * (isFirstTrip ? ScoutRules.FirstTripHaste : 1)));
    }

    private void OnScoutSelected(int index)
    {
        m_selectIndex = index;
        view.m_pl_Tip.Object.Position = view.m_pl_Tip.Object.Position with { Y = Heads[index].gameObject.Position.Y };
        RefreshTipStatus();
    }

    private void RefreshTipStatus()
    {
        var scout = Scout;
        Heads.Fill(Scouts.GetScoutNum(), (head, i) =>
        {
            head.SetScoutInfo(Scouts.GetScoutInfo(i)!);
            head.m_img_select_PolygonImage.SetVisible(i == m_selectIndex);
        });
        view.m_lbl_name_LanguageText.text = Scouts.GetNameById(scout.scoutIndex);
        view.m_lbl_state_LanguageText.Set(ScoutState.TextOf(IsBoundForCave(scout) ? ArmyStatus.SURVEYING : scout.state));
        view.m_lbl_state_val_LanguageText.text = scout.state switch
        {
            ArmyStatus.STANBY => "",
            ArmyStatus.DISCOVER => Text(PercentText, scout.Explored()),
            _ => scout.TimeLeft(),
        };
        view.m_lbl_time_LanguageText.text = ClientUtils.FormatCountDown(GetMarchTime(scout));
        // Drawn anew at each refresh, since the scout and a target on the map can both have moved.
        m_selectedScoutTargetLine.SetTroopLinePath([scout.Place(), Target]);

        // An explorer's button tells no price.
        var cost = scout.state == ArmyStatus.DISCOVER ? null : Scouts.GetScoutCostDefine(m_param.targetIndex);
        var button = view.m_UI_Model_StandardButton_Yellow;
        button.SetResVisible(cost != null);
        if (cost == null)
            return;

        button.SetResInfo(Data.Get<CurrencyDefine>(cost.currencyId).iconID, cost.number);
        button.m_lbl_line2_LanguageText.Color = CanPay(cost) ? Color.White : ColorHelper.Instance!.GetColor(ColorEnumType.Red);
    }

    /// <summary>
    /// GetNearestIndex counts these as 0 seconds away: a free scout waiting in the fog beats one at
    /// home 10 seconds off, and among the busy an explorer beats a spy 10 seconds off. Being free
    /// and without a pending order is compared first, so distance decides only between equals.
    /// </summary>
    private static bool IsInFog(ScoutProxy.ScoutInfo scout) => scout.state is ArmyStatus.STATIONING or ArmyStatus.DISCOVER;

    /// <summary>
    /// A trip to a cave can carry the same state as spying, so the type of the target decides.
    /// Without a map object for the scout, id 0 is looked up, and a null result counts as no cave.
    /// </summary>
    private static bool IsBoundForCave(ScoutProxy.ScoutInfo scout) => scout.state == ArmyStatus.SCOUNT
        && TroopHelp.GetLandObjData(TroopHelp.GetScoutLandObjData(scout.objectId)?.targetId ?? 0) is CaveLandObjData;

    private static bool CanPay(ScoutProxy.ScoutCost cost) => Proxy<PlayerProxy>().GetResNumByType(cost.currencyId) >= cost.number;

    private void OnSendClick()
    {
        var (scout, cost) = (Scout, Scouts.GetScoutCostDefine(m_param.targetIndex));
        // Checked before Close, so a refusal leaves the window open for another choice. A scout
        // without a map object gives null, which is not true, and passes.
        if (TroopHelp.GetScoutLandObjData(scout.objectId)?.IsInScoutWorking == true)
        {
            Tip.CreateTip(BusyText, Tip.TipStyle.Middle).Show();
            return;
        }

        AudioManager.Instance.PlaySound(AudioEvent.UIScoutGo);
        Close();
        if (cost == null || CanPay(cost))
            Scouts.SearchPos(scout.scoutIndex, m_param.pos.X, m_param.pos.Y, m_param.targetIndex);
        else
            Proxy<CurrencyProxy>().LackOfResources(0, 0, 0, gold: cost.number);
    }
}
