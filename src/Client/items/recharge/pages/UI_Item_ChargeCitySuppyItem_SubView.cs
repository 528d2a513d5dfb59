/*
 * Shows one supply card in the state that its end time and today's claim put it in. RefreshUI
 * describes the card, chooses between the claim and buy buttons, and leaves the time line to
 * ShowTime, whose countdown calls RefreshUI again when the card runs out. InitDataForHalfCard uses
 * the same two helpers but hides both buttons.
 */
namespace Client;

/// <summary>A supply card: on sale, running with a package to claim, or running and to be extended.</summary>
public partial class UI_Item_ChargeCitySuppyItem_SubView
{
    private const int GemsText = 800070, LastsText = 800103, TimeLeftText = 790372, DaysText = 800104, ExtendText = 800108;

    public RechargeSupplyDefine? SupplyDefine { get; private set; }

    public void RefreshUI(RechargeSupplyDefine row)
    {
        Describe(row);
        var malls = Proxy<RechargeProxy>();
        // A discount needs both a rate in the table and at least one discount item in the bag.
        var isDiscount = row.discount >= 1 && Proxy<BagProxy>().GetItemNum(row.discount_item) >= 1;
        var price = isDiscount ? row.discount_price : row.price;
        m_img_discount_PolygonImage.SetVisible(isDiscount);
        // The table holds the share still to be paid: a discount of 70 reads "-30%".
        m_lbl_discount_LanguageText.text = $"-{100 - row.discount}%";

        var entry = malls.GetSupplyInfoById(row.id);
        // A card never bought has no entry and gets end 0, which the code below treats like one
        // that has run out.
        var end = (long)(entry?.EndTime ?? 0);
        // An end in the future implies an entry, hence the entry is not checked for null again.
        var isDue = end > ServerNow && !entry!.IsReceived;
        m_btn_get.SetVisible(isDue);
        m_btn_buy.SetVisible(!isDue);
        // A running card whose package has been claimed offers an extension instead of showing its
        // price.
        m_btn_buy.SetText(end > ServerNow ? Text(ExtendText) : malls.GetPriceString(price));
        m_btn_buy.ShowLineTwo(isDiscount);
        m_btn_buy.SetNum(malls.GetPriceString(row.price));
        // Buys at the price chosen in this refresh, discounted or not; a change in the bag counts
        // only after the next one.
        m_btn_buy.m_btn_languageButton_GameButton.OnClick(() => Proxy<RechargeProxy>().Buy(price));
        ShowTime(row, end);
    }

    /// <summary>The card without its buttons, for another window.</summary>
    public void InitDataForHalfCard(int id)
    {
        if (Data.Find<RechargeSupplyDefine>(id) is not { } row)
            return;

        Describe(row);
        // End 0 makes ShowTime give the card's full length in days rather than a countdown.
        ShowTime(row, end: 0);
        m_btn_get.SetVisible(false);
        m_btn_buy.SetVisible(false);
    }

    public void AddTipClickListener(Action callback) => m_btn_tips_GameButton.OnClick(callback);

    private void Describe(RechargeSupplyDefine row)
    {
        SupplyDefine = row;
        ClientUtils.LoadSprite(m_img_card_PolygonImage, row.background);
        m_lbl_name_LanguageText.Set(row.l_nameID);
        m_lbl_get_LanguageText.Set(GemsText, ClientUtils.FormatComma(row.give_gem));
        m_lbl_dec_LanguageText.Set(row.l_desID, ClientUtils.FormatComma(row.desData));
    }

    private void ShowTime(RechargeSupplyDefine row, long end)
    {
        var time = m_lbl_time_01_LanguageText;
        m_lbl_time_LanguageText.Set(end > ServerNow ? TimeLeftText : LastsText);
        if (end <= ServerNow)
        {
            // The label may still be counting from an earlier refresh, which would overwrite the
            // text set next.
            time.StopCountdown();
            time.Set(DaysText, row.continue_days);
            time.Color = ColorHelper.ColorOf(ColorEnumType.CitySupplyYellow);
            return;
        }

        time.CountDownTo(end, () => RefreshUI(row), left =>
        {
            // Exactly one day left, 86400 seconds, is already red; 86401 is still green.
            time.Color = ColorHelper.ColorOf(left > TimeSpan.SecondsPerDay ? ColorEnumType.CitySupplyGreen : ColorEnumType.CitySupplyRed);
            return UI_Item_MainIFEventBtn_SubView.FormatTime(left);
        });
    }
}
