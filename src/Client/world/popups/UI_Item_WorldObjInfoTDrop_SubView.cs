/*
 * Puts the possible drops into six fixed slots and binds the help tip of the expiry time. Index i
 * means the same drop in num, currencyDefine and itemDefine, so the three lists must stay aligned.
 */
namespace Client;

/// <summary>What a monster can drop, and for how long it stays.</summary>
public partial class UI_Item_WorldObjInfoTDrop_SubView
{
    private const int ExpiryHelp = 3010;

    public void Show(MonsterDataUIData? drops)
    {
        UI_Item_ItemSize65_SubView[] slots =
            [m_UI_Item_item1, m_UI_Item_item2, m_UI_Item_Item3, m_UI_Item_Item4, m_UI_Item_Item5, m_UI_Item_Item6];
        // Missing drop data counts as no drops.
        slots.Fill(drops?.num.Count ?? 0, (slot, i) =>
        {
            var cell = slot.m_UI_Model_Item;
            // An entry without a currency row is an item. The currency overload of Refresh takes
            // no tip style, so its tip is bound by hand below.
            if (drops!.currencyDefine[i] is not { } currency)
            {
                cell.Refresh(drops.itemDefine[i], drops.num[i], HelpTipData.Style.arrowDown);
                return;
            }

            cell.Refresh(currency, drops.num[i]);
            cell.AddBtnListener(() => HelpTip.CreateTip(Text(currency.l_desID), cell.gameObject).SetStyle(HelpTipData.Style.arrowDown)
                .SetOffset(cell.m_root_RectTransform.Height / 4).Show());
        });
    }

    protected override void BindEvent() => m_btn_time_GameButton.OnClick(
        () => HelpTip.CreateTip(ExpiryHelp, m_btn_time_GameButton.Object).SetStyle(HelpTipData.Style.arrowDown).Show());
}
