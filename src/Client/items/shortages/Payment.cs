namespace Client;

/// <summary>What the player spends gems on, and how many he has agreed to.</summary>
internal sealed record Payment(Func<long?> Price, long Agreed, Action Spend)
{
    /// <summary>Whether it is still to be had at that price. If it has become dearer, the player is asked anew.</summary>
    public bool IsAgreed()
    {
        var price = Price();
        if (price > Agreed)
            GemSpending.Ask(Price, Spend, Agreed);
        return price <= Agreed;
    }
}
