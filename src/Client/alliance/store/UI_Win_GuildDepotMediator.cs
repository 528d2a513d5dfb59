/*
 * Shows the depot's amounts, limits and yields above the history of its spending. The window asks
 * for the store when it opens and again every 10 seconds; AllianceStore takes in the reply and
 * raises AllianceStoreUpdate, on which BindUIData draws everything anew. A change in the buildings
 * redraws the amounts and yields alone.
 */
using Protomsg;
using static Protomsg.GuildCurrencyType;

namespace Client;

/// <summary>What the alliance's storehouse holds and gains, and what it has paid for.</summary>
public sealed class UI_Win_GuildDepotMediator(SceneObject go) : WindowMediator<UI_Win_GuildDepotView>(go)
{
    private const int AmountText = 181104, YieldText = 732083, ExplanationText = 732053;
    private const double QuerySeconds = 10;

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    /// <summary>
    /// The order pairs each currency with its place in the window.
    /// </summary>
    private (GuildCurrencyType Currency, UI_Item_GuildDepotAmount_SubView Cell)[] Cells => field ??=
    [
        (KGuildCurrencyTypeGuildPoint, view.m_UI_Item_GuildDepotRes1), (KGuildCurrencyTypeFood, view.m_UI_Item_GuildDepotRes2),
        (KGuildCurrencyTypeWood, view.m_UI_Item_GuildDepotRes3), (KGuildCurrencyTypeStone, view.m_UI_Item_GuildDepotRes4),
        (KGuildCurrencyTypeGold, view.m_UI_Item_GuildDepotRes5),
    ];

    protected override void Listen()
    {
        On(CmdConstant.AllianceStoreUpdate, BindUIData);

        // Nothing else tells what has been spent, and what was told before may be long past.
        On<MsgGS2CLGuildQueryStoreReply>(reply =>
            view.m_lbl_empty_LanguageText.SetVisible(reply.ErrorCode == 0 && Alliance.Store.GetStoreHistoryList().Count == 0));
        On(CmdConstant.AllianceBuildUpdate, UpdateTopStoreInfo);
    }

    protected override void InitData()
    {
        Alliance.SendQueryStoreRequest();
        Every(QuerySeconds, Alliance.SendQueryStoreRequest);
    }

    protected override void BindUIData()
    {
        UpdateTopStoreInfo();
        var history = Alliance.Store.GetStoreHistoryList();
        // The list is the store's own, not a copy, and the next good reply clears and refills it.
        // That reply also raises AllianceStoreUpdate, which fills the rows again with the new
        // count. Numbers start at 1, so index 0 is shown as 1.
        view.m_sv_list_ListView.Fill<UI_Item_GuildDepotItemView>(history.Count, (row, index) => row.Show(index + 1, history[index]));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_info_GameButton.OnClick(() =>
            HelpTip.CreateTip(Text(ExplanationText), view.m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp).Show());
    }

    /// <summary>The alliance's funds have no limit and no yield.</summary>
    private void UpdateTopStoreInfo()
    {
        foreach (var (currency, cell) in Cells)
        {
            // A currency that the server has not told of leaves its cell untouched.
            if (Alliance.Store.GetStoreResInfos().GetValueOrDefault(currency) is not { } held)
                continue;

            var (isFunds, amount) = (currency == KGuildCurrencyTypeGuildPoint, HotfixUtil.CurrencyFormatByLanguage((long)held.Value));
            // Wood with 500 held and a limit of 2000 shows both figures through AmountText, while
            // funds of 500 show just the amount.
            cell.m_lbl_num_LanguageText.text =
                isFunds ? amount : Text(AmountText, amount, HotfixUtil.CurrencyFormatByLanguage((long)held.Limit));
            cell.m_lbl_timeNum_LanguageText.text =
                isFunds ? "" : Text(YieldText, ClientUtils.FormatComma(Alliance.Store.GetStoreResProduction(currency)));
        }
    }
}
