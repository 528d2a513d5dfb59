using Engine.UI;

namespace Client;

/// <summary>The square cell of an item, a troop or a currency. Every fill redraws all of it, so a reused cell keeps nothing.</summary>
public partial class UI_Model_Item_SubView
{
    private const int PlainQuality = 2;
    private const int MinutesText = 128002, HoursText = 128003, DaysText = 128004;

    private const float CloseTipOffset = 10;

    /// <summary>The source type of the last <see cref="RefreshByGroup"/>, or what the owner has put here.</summary>
    public int ItemData1;

    /// <summary>The reward or the item whose tip a tap shows.</summary>
    public object? ItemData2;

    /// <summary>For the owner.</summary>
    public RewardGroupData? rewardData;

    /// <summary>Gets the taps after <see cref="AddBtnListener()"/>.</summary>
    public Action<UI_Model_Item_SubView>? BtnClickListener;

    public MakeChildrenGray m_makeChildrenGray => gameObject.GetOrAdd<MakeChildrenGray>();

    private float IconHeight => m_img_icon_PolygonImage.Object.Rect()!.Height;

    /// <summary>A quality that has no frame gets the nearest.</summary>
    public static string GetQualityImg(int quality) => RS.ItemQualityBg[Math.Clamp(quality, 1, RS.ItemQualityBg.Length) - 1];

    /// <param name="item">Without one the cell stays as it is.</param>
    /// <param name="count">Not shown below 1.</param>
    /// <param name="isSelect">Shows the mark of selection.</param>
    /// <param name="isRegisterListener">Makes the item's tip the only thing that a tap does.</param>
    /// <param name="isShowRedPoint">Shows the red dot.</param>
    /// <param name="callback">Runs when the icon is there.</param>
    public void Refresh(
        ItemDefine? item, long count = 0, bool isSelect = false, bool isRegisterListener = false, bool isShowRedPoint = false,
        Action? callback = null) => Refresh(item, ItemTips.CountText(count), isSelect, isRegisterListener, isShowRedPoint, callback);

    /// <summary>Always with the item's tip.</summary>
    public void Refresh(
        ItemDefine? item, long count, HelpTipData.Style style, bool isSelect = false, bool isShowRedPoint = false,
        Action? callback = null) =>
        Refresh(item, ItemTips.CountText(count), isSelect, isRegisterListener: true, isShowRedPoint, callback, style);

    public void Refresh(
        ItemDefine? item, string count, bool isSelect = false, bool isRegisterListener = false, bool isShowRedPoint = false,
        Action? callback = null, HelpTipData.Style style = HelpTipData.Style.arrowDown)
    {
        if (item == null)
            return;

        Draw(item.level, item.icon, count, isSelect, callback);
        RefreshTopText(item);
        m_img_redpoint_PolygonImage.SetVisible(isShowRedPoint);
        if (!isRegisterListener)
            return;

        ItemData2 = item;
        OnTap(() => ItemTips.Show(ItemTips.Of(item), m_img_icon_PolygonImage, IconHeight / 2, style));
    }

    public void Refresh(TroopDefine troop, long count, bool isSelect = false)
    {
        Draw(PlainQuality, troop.icon, ItemTips.CountText(count), isSelect);
        ShowTopText(Text(troop.name));
    }

    public void Refresh(CurrencyDefine currency, long count, bool isSelect = false)
    {
        Draw(PlainQuality, currency.iconID, ItemTips.CountText(count), isSelect);
        ShowTopText(Text(currency.l_desID));
    }

    /// <summary>The bare icon.</summary>
    public void Refresh(CurrencyDefine currency) => Draw(null, currency.iconID);

    public void SetGuildGift(string icon) => Draw(null, icon);

    public void RefreshTopText(ItemDefine item) => ShowTopText(item.icon_time_show switch
    {
        < 1 => null,
        1 => ClientUtils.FormatComma(item.icon_time_show_value),
        2 => Text(MinutesText, item.icon_time_show_value),
        3 => Text(HoursText, item.icon_time_show_value),
        4 => Text(DaysText, item.icon_time_show_value),
        _ => "",
    });

    /// <summary>Null hides the label with its plate.</summary>
    public void ShowTopText(string? text)
    {
        m_pl_desc_bg_CanvasGroup.Alpha = text == null ? 0 : 1;
        m_lbl_desc_LanguageText.text = text ?? "";
    }

    /// <summary>Until the next fill.</summary>
    public void SetGray(bool isGray)
    {
        if (isGray)
            m_makeChildrenGray.Gray();
        else
            gameObject.Get<MakeChildrenGray>()?.Normal();
    }

    public void AddBtnListener() => AddBtnListener(() => BtnClickListener?.Invoke(this));

    public void AddBtnListener(Action action) => m_btn_animButton_GameButton.OnClick(action);

    public void RemoveBtnAllListener() => m_btn_animButton_GameButton.RemoveAllClickEvents();

    /// <param name="reward">A currency, items, soldiers or an alliance's gift.</param>
    /// <param name="sourceType">A value of <see cref="RewardSource"/>.</param>
    public void RefreshByGroup(RewardGroupData reward, int sourceType)
    {
        (ItemData1, ItemData2) = (sourceType, reward);
        var count = sourceType == RewardSource.Counted ? reward.number : 0;
        var isBare = sourceType == RewardSource.Bare;
        switch (reward)
        {
            case { ItemData: { } item }:
                Refresh(item.itemDefine, count);
                break;
            case { SoldierData: { } soldiers } when isBare:
                Draw(null, soldiers.icon);
                break;
            case { SoldierData.armsDefine: { } troop }:
                Refresh(troop, count);
                break;
            case { CurrencyData: { } currency } when isBare:
                Draw(null, currency.iconID);
                break;
            case { CurrencyData.currencyDefine: { } currency }:
                Refresh(currency, count);
                break;
            case { AllianceGiftData: { } gift }:
                Draw(null, gift.iconImg, isBare ? "" : ItemTips.CountText(count));
                break;
            default:
                ItemTips.LogUnknownKind();
                break;
        }

        var offset = sourceType == RewardSource.Framed ? CloseTipOffset : IconHeight / 4;
        OnTap(() => ItemTips.Show(ItemTips.Of(reward), m_img_icon_PolygonImage, offset));
    }

    /// <summary>The picture alone, for a row that names and counts the reward beside it.</summary>
    public void Refresh(RewardGroupData reward, bool addClickEvent)
    {
        if ((reward.ItemData?.itemIcon ?? reward.SoldierData?.icon ?? reward.CurrencyData?.iconID ?? reward.HeroData?.iconImg) is { } icon)
        {
            Draw(reward.ItemData?.quality, icon);
        }
        else
        {
            ItemTips.LogUnknownKind();
            ShowTopText(null);
        }

        m_btn_animButton_GameButton.Enabled = false;
        if (addClickEvent)
            AddClickEvent(reward);
    }

    /// <summary>A tap names soldiers and items; a currency takes no taps.</summary>
    public void AddClickEvent(RewardGroupData reward)
    {
        if (reward.SoldierData != null || reward.ItemData != null)
            OnTap(() => ItemTips.Show(LanguageUtils.getTextFormat(reward.name), m_img_icon_PolygonImage, IconHeight / 4));
        else if (reward.CurrencyData != null)
            m_btn_animButton_GameButton.Enabled = false;
    }

    private void OnTap(Action action)
    {
        m_btn_animButton_GameButton.Enabled = true;
        m_btn_animButton_GameButton.OnClick(action);
    }

    /// <summary>Without a quality there is no frame.</summary>
    private void Draw(int? quality, string icon, string count = "", bool isSelect = false, Action? iconLoaded = null)
    {
        SetGray(false);
        m_img_bg_PolygonImage.SetVisible(quality != null);
        m_img_quality_PolygonImage.SetVisible(quality != null);
        if (quality != null)
            ClientUtils.LoadSprite(m_img_quality_PolygonImage, GetQualityImg(quality.Value));
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon, callback: iconLoaded);
        ShowTopText(null);
        m_lbl_count_LanguageText.SetVisible(true);
        m_lbl_count_LanguageText.text = count;
        m_img_select_PolygonImage.SetVisible(isSelect);
        m_img_redpoint_PolygonImage.SetVisible(false);
    }
}
