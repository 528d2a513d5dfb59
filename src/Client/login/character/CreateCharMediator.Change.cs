/*
 * Decides how a change of civilisation is paid for and guards the way to the confirmation window.
 * ShowChangeCost sets the two fields that AskForChange reads later, and draws the button to match.
 */
namespace Client;

// What a later change of the civilisation costs: a token from the bag, or else its price in gems.
public sealed partial class CreateCharMediator
{
    private bool m_bCivilizationItemEnough;
    private long m_itemShopCost;

    private void ShowChangeCost()
    {
        var tokenId = CoreUtils.Config.civilizationAlterItem;
        if (CoreUtils.dataService.QueryRecord<ItemDefine>(tokenId) is not { } token)
            return;

        // Without a bag proxy the comparison with null is false, so the price in gems applies.
        m_bCivilizationItemEnough = FindProxy<BagProxy>()?.GetItemNum(tokenId) > 0;
        m_itemShopCost = token.price_gem;
        var gem = CoreUtils.dataService.QueryRecord<CurrencyDefine>((int)EnumCurrencyType.denar);
        view.m_UI_change.SetIcon(m_bCivilizationItemEnough ? token.icon : gem?.iconID);
        view.m_UI_change.SetLine2TxtAndRebuildLayout(
            m_bCivilizationItemEnough ? Text(145048, 1) : ClientUtils.FormatComma(m_itemShopCost));
    }

    private void AskForChange()
    {
        // While the page turns, m_civilizationSelected still holds the row before, and the
        // confirmation would open for that one.
        if (IsTurningPage)
            return;

        if (m_bCivilizationItemEnough)
            OpenConfirmation();
        else if (FindProxy<CurrencyProxy>()?.ShortOfDenar(m_itemShopCost) == false)
            UIHelper.DenarCostRemain(m_itemShopCost, OpenConfirmation);
    }

    private void OpenConfirmation() => CoreUtils.uiManager.ShowUI(UI.s_ChangeCivilization, data: m_civilizationSelected);
}
