namespace Client;

/// <summary>The way to more action points.</summary>
public static class PlayerDataHelp
{
    /// <summary>Opens the items, or the exchange if there are none and the day's rations are taken.</summary>
    /// <param name="nCostAp">What the action in question costs; 0 without one.</param>
    public static void ShowActionUI(int nCostAp)
    {
        if (Proxy<BagProxy>().GetActionPointItemList().Count == 0 && Proxy<PlayerProxy>().ActionPowerInfo.DailyRecvApCount != 0)
            UI.s_exchageActionPoint.Show();
        else
            UI.s_useItem.Show(new UseItemViewData { ItemType = UseItemType.kActionPower, costAp = nCostAp });
    }
}
