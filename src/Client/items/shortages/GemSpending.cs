namespace Client;

/// <summary>The two steps before gems are spent.</summary>
public static class GemSpending
{
    /// <summary>Says that gems are lacking, or asks whether to spend them, unless the player has turned that question off.</summary>
    public static void Ask(long price, Action spend)
    {
        if (!Proxy<CurrencyProxy>().ShortOfDenar(price))
            UIHelper.DenarCostRemain(price, spend);
    }
}
