namespace Client;

/// <summary>How much of each resource is missing, with the two ways to get it: the bag's items at one tap, or the list of packs.</summary>
public partial class UI_Model_ResShort_SubView
{
    private const int EnoughText = 300057;

    private long[] m_needed = [];
    private QuickSupplyResData? m_asked;

    public bool IsCovered => !Needs.Any(need => need.Missing > 0);

    private UI_Item_ShowResShort_SubView[] Rows => [m_UI_Item_Food, m_UI_Item_Wood, m_UI_Item_Stone, m_UI_Item_Gold];

    private IEnumerable<(EnumCurrencyType Currency, long Missing)> Needs =>
        ResourcePack.Currencies.Zip(m_needed, (currency, needed) => (currency, needed - Proxy<CurrencyProxy>().AmountOf(currency)));

    /// <summary>Shows the rows of what is missing now. One that is covered later stays, and says so.</summary>
    /// <param name="needed">Begins with the totals of food, wood, stone and gold.</param>
    public void Show(long[] needed)
    {
        m_needed = needed;
        foreach (var (row, need) in Rows.Zip(Needs))
            row.SetVisible(need.Missing > 0);
        Refresh();
    }

    public void Refresh()
    {
        foreach (var (row, need) in Rows.Zip(Needs))
            row.m_lbl_count_LanguageText.text = need.Missing > 0 ? ClientUtils.FormatComma(need.Missing) : Text(EnoughText);

        var plan = QuickSupplyResData.For(Needs);
        m_UI_Model_use.SetVisible(plan.QuickUseResAnswer.Count > 0);
        if (m_asked == null)
            return;

        m_asked = plan;
        if (plan.QuickUseResAnswer.Count > 0)
            FindMediator<UI_Win_QuickUseMediator>()?.UpdateQuickUseSupplyRes(plan);
        else
            UI.s_quickUseProps.Close();
    }

    protected override void BindEvent()
    {
        m_UI_Model_btn.OnClick(OfferResources);
        m_UI_Model_use.OnClick(() =>
            UI_Win_QuickUseMediator.Ask(m_asked = QuickSupplyResData.For(Needs), UsePlan, () => m_asked = null));
    }

    private void UsePlan()
    {
        if (m_asked is not { } plan)
            return;

        m_asked = null;
        Proxy<BagProxy>().QuickUseMultiResProps(plan.QuickUseResAnswer);
        if (plan.IsEnough.ContainsValue(false))
            OfferResources();
    }

    private void OfferResources() => UI.s_AddRes.Show(Needs.Zip(m_needed, (need, total) => need.Missing > 0 ? total : 0).ToArray());
}
