/*
 * Shows the action points against their limit with the price of the next exchange, and sends the
 * exchange once the player agrees to that price. The price follows from the number of exchanges
 * made that day, so it is computed anew wherever it is needed. The static methods also serve the
 * window that uses items, which has its own way to the same exchange.
 */
using Protomsg;

namespace Client;

/// <summary>Sells action points for gems, at a price that rises with each purchase of a day.</summary>
public sealed class UI_Win_ExChangeActionPointMediator(SceneObject go)
    : WindowMediator<UI_Win_ExChangeActionPointView>(go, sibling: typeof(UI_Win_UseItemView))
{
    private const int MeterText = 300001, QuestionText = 100713, ReceivedText = 100712;

    /// <summary>The gems that the next exchange costs.</summary>
    public static int GetExchangeDenarNum() => ActionPointRules.Price(Data, Proxy<PlayerProxy>().ActionPowerInfo.DailyGemToApCount);

    /// <summary>
    /// A reply with an error code shows nothing here.
    /// </summary>
    public static void Announce(MsgGS2CLGemToApReply reply)
    {
        if (reply.ErrorCode == 0)
            Tell(reply.AddAp);
    }

    public static void Tell(long points) => Tip.CreateTip(Text(ReceivedText, points)).Show();

    protected override void Listen() =>
        On([CmdConstant.ActionPowerChanged, CmdConstant.ActionPowerInfoChanged, CmdConstant.UpdateCurrency], BindUIData);

    protected override void BindUIData()
    {
        var player = Proxy<PlayerProxy>();
        var (points, limit) = (player.ActionPower, player.GetActionPowerUpperLimit());
        view.m_lbl_item_name1_LanguageText.Set(Proxy<CurrencyProxy>().GetNameidByType(EnumCurrencyType.denar));
        view.m_UI_Model_Item1.m_lbl_count_LanguageText.text = $"{GetExchangeDenarNum()}";
        view.m_UI_Model_Item1.m_lbl_count_LanguageText.Color =
            Proxy<CurrencyProxy>().Gem < GetExchangeDenarNum() ? Color.Red : Color.White;
        view.m_UI_Model_Item2.m_lbl_count_LanguageText.text = $"{Data.Config.denarChangeEnery2}";
        // The comparison comes first so that points above the limit give a full bar and a limit of
        // 0 is not divided by. The cast keeps the fraction: 50 of 200 gives 0.25, not 0.
        view.m_pb_rogressBar_GameSlider.Value = points >= limit ? 1 : (float)points / limit;
        view.m_lbl_name_LanguageText.Set(MeterText, ClientUtils.FormatComma(points), ClientUtils.FormatComma(limit));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_btn_sure.OnOrder(InTurn(nameof(Ask), Ask));
        OneOf([view.m_btn_sure.gameObject]);
    }

    private void Ask()
    {
        var price = GetExchangeDenarNum();
        if (Proxy<CurrencyProxy>().ShortOfDenar(price))
            return;

        Alert.CreateAlert(Text(QuestionText, price)).SetLeftButton().SetRightButton(Buy).Show();

        void Buy()
        {
            // The price may have risen while the question was open. Then the player is asked again
            // with the new price, after another check of his gems; an equal or lower price goes
            // through.
            if (GetExchangeDenarNum() > price)
                Ask();
            else
                Request<MsgGS2CLGemToApReply>(Proxy<PlayerProxy>().SendActionPowerExchang, Announce, missed: Announce);
        }
    }
}
