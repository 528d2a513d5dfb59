/*
 * Starts the payment SDK each time the screen is shown and turns the items it reports into rows.
 * onShow hands OnGameItemLoad over as the callback, which adds one button per item under mContent.
 * Pressing a button runs Buy, whose outcome is only logged.
 */
using Engine.UI;
using static Client.DemoKit;

namespace Client;

/// <summary>The demo's list of the platform's game items, each with a button that buys it.</summary>
public sealed class TessivSDKShopUI : TessivSDKBaseUITemplate<TessivSDKShopUI>
{
    public SceneObject mContent = null!;
    public Button mItemTemplate = null!;

    private bool m_loadItem;

    protected override void onShow()
    {
        Log.Info("TessivPayment.shareInstance().initialize");
        TessivPayment.shareInstance().initialize(OnGameItemLoad);
    }

    private static void Buy(TessivGameItem item)
    {
        if (!TessivPayment.shareInstance().buyItem(item, (error, cancelled) => Log.Info($"OnItemBuy:{error} UserCalcel:{cancelled}")))
            Toast("pay do not ready!");
    }

    private void OnGameItemLoad(List<TessivGameItem> items)
    {
        Log.Info($"OnGameItemLoad: {items.Count}");
        if (m_loadItem)
            return;

        // An empty list leaves the flag false, so a later callback can still fill the screen; once
        // rows exist, the check above returns and no row is added twice.
        m_loadItem = items.Count > 0;
        foreach (var item in items)
        {
            var purchase = item.getPurchase();
            purchase.setCurrency(TessivSDKConstant.Currency.USD);
            var label = $"{item.getTitle()}({purchase.getFormattedPrice()} {purchase.getCurrencyDisplay()})";
            AddItem(mItemTemplate, mContent, label, () => Buy(item));
        }
    }
}
