using Engine.UI;

namespace Client;

/// <summary>How the market and the VIP store tell of a purchase, also when they have closed meanwhile.</summary>
internal static class ShopNews
{
    private const int BoughtText = 300073, NameAndCountText = 200030;

    public static void ShowBought(ItemDefine item, long count, RectTransform from)
    {
        Tip.CreateTip(BoughtText, Text(NameAndCountText, ItemTips.NameOf(item), ClientUtils.FormatComma(count))).Show();
        if (from.Exists())
            FindMediator<GlobalEffectMediator>()?.FlyItemEffect(item.item_id, count, from);
    }
}
