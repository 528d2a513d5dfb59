namespace Client;

/// <summary>What the player spends gems on, and how many he has agreed to.</summary>
/// <param name="Price">As <see cref="GemSpending.Ask"/> gets it.</param>
/// <param name="Spend">Sends the request.</param>
/// <param name="Window">The title of the window in which he has tapped. It says what he is asked about, should that have gone meanwhile.</param>
internal sealed record Payment(Func<long?> Price, Action Spend, string? Window)
{
    private long Agreed { get; init; }

    /// <param name="seen">The price that he knows.</param>
    public void Ask(long seen)
    {
        if (Price() is not { } price || Proxy<CurrencyProxy>().ShortOfDenar(price))
            return;

        var agreed = this with { Agreed = price };
        if (price == 0)
            Pay();
        else
            UIHelper.DenarCostRemain(price, Pay, price > seen, Window);

        void Pay() => (Tap.Current with { Payment = agreed }).Do(Spend);
    }

    /// <summary>Whether it is still to be had at that price. If it has become dearer, the player is asked anew.</summary>
    public bool IsAgreed()
    {
        var price = Price();
        if (price > Agreed)
            Ask(Agreed);
        return price <= Agreed;
    }
}
