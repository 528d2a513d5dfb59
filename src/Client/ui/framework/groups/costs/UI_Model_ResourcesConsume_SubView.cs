namespace Client;

/// <summary>An icon with an amount: a cost, a gain or loss, a currency or a reward.</summary>
public partial class UI_Model_ResourcesConsume_SubView
{
    private const string _minusSign = "-";

    /// <summary>A cost, in red if the player is short of it.</summary>
    public virtual void SetResourcesConsume(string? icon, long value, bool isEnough)
    {
        Show(icon, HotfixUtil.CurrencyFormatByLanguage(value));
        m_lbl_languageText_LanguageText.ShowPrice(isEnough, Color.Parse(RS.ResourcesConsumeDefaultColor));
    }

    public void AddClickEvent(Action? action) => m_btn_btn_GameButton.Clicked.AddListener(action);

    /// <summary>A gain or, with a negative sign, a loss; nothing is a dash.</summary>
    public void SetRes(long num, int sign) => m_lbl_languageText_LanguageText.text =
        num == 0 ? _minusSign : (sign < 0 ? _minusSign : "") + HotfixUtil.CurrencyFormatByLanguage(num);

    public void SetRes(EnumCurrencyType id, long num) =>
        Show(CoreUtils.dataService.QueryRecord<CurrencyDefine>((int)id)?.iconID, HotfixUtil.CurrencyFormatByLanguage(num));

    /// <summary>A reward. A tap on an item or a troop tells its name.</summary>
    public void SetResourcesConsumeReward(RewardGroupData reward)
    {
        Show(GetIconfromItemPackageShow(reward), ClientUtils.FormatComma(reward.number));
        switch ((EnumRewardType)reward.RewardType)
        {
            case EnumRewardType.Currency:
                m_btn_btn_GameButton.Enabled = false;
                break;
            case EnumRewardType.Item:
                ExplainOnTap(() => LanguageUtils.getTextFormat(reward.ItemData?.l_nameID));
                break;
            case EnumRewardType.Soldier:
                var troop = CoreUtils.dataService.QueryRecord<TroopDefine>(reward.SoldierData?.ID ?? 0);
                ExplainOnTap(() => troop == null ? null : Text(troop.name));
                break;
        }
    }

    public string GetIconfromItemPackageShow(RewardGroupData reward) => (EnumRewardType)reward.RewardType switch
    {
        EnumRewardType.Currency => reward.CurrencyData?.iconID,
        EnumRewardType.Item => reward.ItemData?.itemIcon,
        EnumRewardType.Soldier => reward.SoldierData?.icon,
        _ => null,
    } ?? "";

    protected void Show(string? icon, string amount)
    {
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);
        m_lbl_languageText_LanguageText.text = amount;
    }

    private void ExplainOnTap(Func<string?> explanation)
    {
        var icon = m_img_icon_PolygonImage;
        m_btn_btn_GameButton.Enabled = true;
        m_btn_btn_GameButton.Clicked.RemoveAllListeners();
        AddClickEvent(() =>
        {
            if (explanation() is { Length: > 0 } text)
                HelpTip.CreateTip(text, icon.Object).SetStyle(HelpTipData.Style.arrowDown).SetOffset(icon.RectTransform.Height / 4).Show();
        });
    }
}
