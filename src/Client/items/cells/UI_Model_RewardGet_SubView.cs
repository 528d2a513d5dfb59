/*
 * Fills one reward cell from a table row, a RewardData or a RewardGroupData, and decides what a
 * tap on it does. Each fill that draws something passes through ShowOnly, which reveals a single
 * panel and clears ItemData2 and the tap handler, so whatever a fill stores or wires must come
 * after that call. RefreshByGroup lets the simpler fills draw, then puts the group in ItemData2
 * and, in most cases, installs its own tap handler. FlyReward acts only on a group left there,
 * while ResetBtnListener needs the ItemDefine that RefreshItem leaves.
 */
using Engine.UI;

namespace Client;

/// <summary>One reward of any kind: its picture, its amount, its name if wanted, and a tip at a tap.</summary>
public partial class UI_Model_RewardGet_SubView : IRewardCell
{
    private const int ShortName = 1, FullName = 2;

    /// <summary>The source type of the last <see cref="RefreshByGroup"/>.</summary>
    public int ItemData1;

    /// <summary>The item or the reward that is shown.</summary>
    public object? ItemData2;

    /// <summary>The cell's index in a paged list.</summary>
    public object? ItemData3;

    /// <summary>Runs after the tip of a cell that <see cref="RefreshByGroup"/> has filled.</summary>
    public Action<UI_Model_RewardGet_SubView>? BtnClickListener;

    /// <summary>
    /// Stays as it is when the cell is refilled, since only SetScale writes it.
    /// </summary>
    private float m_scale = 1;

    public void Refresh(CurrencyDefine currency, long amount, bool isShowName = false, bool currencyFormat = false)
    {
        // The short format is for positive amounts only; zero goes through CountText even when
        // currencyFormat is set.
        var count = currencyFormat && amount > 0 ? HotfixUtil.CurrencyFormatByLanguage(amount) : ItemTips.CountText(amount);
        ShowPanel(m_pl_cur, m_img_curicon_PolygonImage, currency.iconID, m_lbl_curcount_LanguageText, count);
        ShowName(isShowName, Text(currency.l_desID));
        // Without a matching tip row the cell keeps the null handler that ShowPanel has just set.
        // RefreshByGroup repeats this lookup to learn whether a handler was installed here.
        if (Data.Find<HelpTipsDefine>(currency.tips) is { } tip)
            m_btn_animButton_GameButton.OnClick(() => ShowTip(LanguageUtils.getTextFormat(tip.l_data1)));
    }

    public void RefreshSoldier(TroopDefine troop, long amount, bool isShowName = false)
    {
        ShowPanel(m_pl_soldier, m_img_soldiericon_PolygonImage, troop.icon, m_lbl_soldiercount_LanguageText, ItemTips.CountText(amount));
        ShowName(isShowName, Text(troop.name));
        m_btn_animButton_GameButton.OnClick(() => ShowTip(Text(troop.name)));
    }

    public void RefreshItem(ItemDefine item, long amount, bool isShowName = false)
    {
        ShowOnly(m_UI_Model_Item.m_root_RectTransform);
        m_UI_Model_Item.Refresh(item, amount);
        ShowName(isShowName, ItemTips.NameOf(item));
        // Has to stand between ShowOnly, which nulls the field, and ResetBtnListener, which builds
        // the tip from it.
        ItemData2 = item;
        ResetBtnListener();
    }

    public void RefreshStudy(ScienceDefine study, long amount, bool isShowName = false)
    {
        ShowPanel(m_pl_research, m_img_researchicon_PolygonImage, study.icon, m_lbl_researchcount_LanguageText, ItemTips.CountText(amount));
        ShowName(isShowName, Text(study.name));
        m_btn_animButton_GameButton.OnClick(() => ShowTip(Text(study.name)));
    }

    /// <summary>
    /// An icon alone: the amount is 0, the name is hidden and emptied, and no tap handler is set.
    /// </summary>
    public void GuildGift(string icon) => ShowPackage(icon, 0, isShowName: false, "");

    public void Refresh(RewardAllianceGift gift, long amount, bool isShowName = false) =>
        ShowPackage(gift.iconImg, amount, isShowName, Text(gift.l_desc));

    /// <param name="item">What was received.</param>
    /// <param name="amount">How many.</param>
    /// <param name="nameType">1 for the item's short name, 2 for its full one; with any other the label stays.</param>
    public void RefreshReward(ItemDefine item, long amount, int nameType)
    {
        // Read before RefreshItem overwrites the label. With a nameType of 3, say, the text of the
        // previous fill returns, and it becomes visible even if that fill had hidden it.
        var before = m_lbl_name_LanguageText.text;
        RefreshItem(item, amount, isShowName: true);
        if (nameType != FullName)
            m_lbl_name_LanguageText.text = nameType == ShortName ? LanguageUtils.getTextFormat(item.l_tipsID) : before;
    }

    public void RefreshReward(CurrencyDefine currency, long amount) => Refresh(currency, amount, isShowName: true);

    public void RefreshReward(TroopDefine troop, long amount) => RefreshSoldier(troop, amount, isShowName: true);

    /// <summary>
    /// Unlike the soldier and item overloads, this leaves the cell without a tap handler, because
    /// ShowPackage sets none.
    /// </summary>
    public void RefreshReward(HeroDefine hero, long amount) => ShowPackage(hero.heroIcon, amount, isShowName: true, Text(hero.l_nameID));

    /// <summary>Something that the tables lack changes nothing.</summary>
    public void RefreshReward(RewardData reward)
    {
        // The row lookup is part of each case's guard, so a missing row or another reward type
        // matches nothing, and the cell keeps its earlier picture, data and handler.
        switch (reward.RewardType)
        {
            case EnumRewardType.Soldier when Data.Find<TroopDefine>(reward.Id) is { } troop:
                RefreshSoldier(troop, reward.Number);
                break;
            case EnumRewardType.Item when Data.Find<ItemDefine>(reward.Id) is { } item:
                RefreshItem(item, reward.Number);
                break;
            case EnumRewardType.Currency when Data.Find<CurrencyDefine>(reward.Id) is { } currency:
                Refresh(currency, reward.Number);
                break;
        }
    }

    /// <param name="data">A currency, items, soldiers or an alliance's gift.</param>
    /// <param name="sourceType">A value of <see cref="RewardSource"/>.</param>
    /// <param name="isShowName">Shows the name below.</param>
    public void RefreshByGroup(RewardGroupData data, int sourceType, bool isShowName = false)
    {
        // Source types other than the two counted ones pass 0 on, whatever number the group holds.
        var amount = sourceType is RewardSource.Counted or RewardSource.CountedShort ? data.number : 0;
        // The first kind whose define is present wins, so a group carrying both a currency and an
        // item is drawn as the currency.
        switch (data)
        {
            case { CurrencyData.currencyDefine: { } currency }:
                Refresh(currency, amount, isShowName, currencyFormat: sourceType == RewardSource.CountedShort);
                break;
            case { ItemData.itemDefine: { } item }:
                RefreshItem(item, amount, isShowName);
                break;
            case { SoldierData.armsDefine: { } troop }:
                RefreshSoldier(troop, amount, isShowName);
                break;
            case { AllianceGiftData: { } gift }:
                Refresh(gift, amount, isShowName);
                break;
            case { HeroData.HeroDefine: { } hero }:
                ShowPackage(hero.heroIcon, amount, isShowName, Text(hero.l_nameID));
                break;
            default:
                // Nothing is drawn here, so the panels of the last fill stay, yet the data and the
                // tap below still change to this group.
                ItemTips.LogUnknownKind();
                break;
        }

        (ItemData1, ItemData2) = (sourceType, data);
        // A currency with its own help tip keeps the handler from Refresh, which does not call
        // BtnClickListener. Groups without a currency define are looked up under id 0 and go on if
        // no such row exists.
        if (Data.Find<HelpTipsDefine>(data.CurrencyData?.currencyDefine?.tips ?? 0) != null)
            return;

        // Replaces the handler that RefreshItem or RefreshSoldier set. BtnClickListener is read at
        // the tap, so it may be assigned after the fill, as UI_Model_LC_RewardGet_SubView.Refresh2
        // does.
        m_btn_animButton_GameButton.OnClick(() =>
        {
            ShowTip(data.HeroData != null ? LanguageUtils.getTextFormat(data.name) : ItemTips.Of(data));
            BtnClickListener?.Invoke(this);
        });
    }

    /// <summary>
    /// Callers through the interface cannot ask for the name, so the label is hidden.
    /// </summary>
    void IRewardCell.RefreshByGroup(RewardGroupData reward, int sourceType) => RefreshByGroup(reward, sourceType);

    /// <summary>Tells the cell at which scale it is shown, for the distance of its tip.</summary>
    public void SetScale(float scale) => m_scale = scale;

    /// <summary>Makes the item's tip the only thing that a tap does.</summary>
    public void ResetBtnListener() =>
        m_btn_animButton_GameButton.OnClick(ItemData2 is ItemDefine item ? () => ShowTip(ItemTips.Of(item)) : null);

    /// <summary>Sends the reward of <see cref="RefreshByGroup"/> to its counter.</summary>
    public void FlyReward()
    {
        // After a direct fill ItemData2 is null or an ItemDefine, and nothing flies.
        if (ItemData2 is not RewardGroupData reward)
            return;

        // A group's own flight data comes first, for soldiers too; soldiers without it do not fly.
        if (reward.IsSetFlyData)
            UIHelper.FlyTemplate(reward.FlyPrefab, m_root_RectTransform, reward.EndPos);
        else if (reward.SoldierData == null)
            UIHelper.FlyRewardEffect(m_root_RectTransform, reward);
    }

    public void UnSpwan() => CoreUtils.assetService.Destroy(gameObject);

    private void ShowPackage(string icon, long amount, bool isShowName, string name)
    {
        ShowPanel(m_pl_package, m_img_packageicon_PolygonImage, icon, m_lbl_packagecount_LanguageText, ItemTips.CountText(amount));
        ShowName(isShowName, name);
    }

    private void ShowPanel(RectTransform panel, PolygonImage picture, string icon, LanguageText label, string count)
    {
        ShowOnly(panel);
        ClientUtils.LoadSprite(picture, icon);
        label.text = count;
    }

    private void ShowOnly(RectTransform shown)
    {
        // A panel missing from this list would never be hidden when the cell is reused for another
        // kind.
        RectTransform[] panels = [m_UI_Model_Item.m_root_RectTransform, m_pl_cur, m_pl_package, m_pl_soldier, m_pl_research];
        foreach (var panel in panels)
            panel.SetVisible(panel == shown);
        // Keeps a reused cell from flying or explaining the reward it showed before.
        ItemData2 = null;
        m_btn_animButton_GameButton.OnClick(null);
    }

    /// <summary>
    /// The text is set even when the label is hidden, so it always belongs to the latest fill.
    /// </summary>
    private void ShowName(bool isShown, string name)
    {
        m_lbl_name_LanguageText.SetVisible(isShown);
        m_lbl_name_LanguageText.text = name;
    }

    /// <summary>
    /// The offset is worked out at the tap, so SetScale may follow the fill. A button 100 high at
    /// scale 0.5 gives 100 / 2 * 0.5 = 25.
    /// </summary>
    private void ShowTip(string? text) =>
        ItemTips.Show(text, m_btn_animButton_GameButton, m_btn_animButton_GameButton.Object.Rect()!.Height / 2 * m_scale);
}
