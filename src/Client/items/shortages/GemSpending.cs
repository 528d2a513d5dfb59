namespace Client;

/// <summary>What the player spends gems on. He pays no more than he has agreed to, however long the payment has waited.</summary>
/// <param name="price">As <see cref="Ask(Func{long?}, Action, long)"/> gets it, as is <paramref name="spend"/>.</param>
/// <param name="window">The title of the window in which he has tapped. It says what he is asked about, should that have gone meanwhile.</param>
internal sealed class GemSpending(Func<long?> price, Action spend, string? window, long agreed)
{
    /// <summary>
    /// Says that gems are lacking, or asks whether to spend them, unless the player has turned that question off. If the price has risen by
    /// the time that the request goes out, he is asked in any case.
    /// </summary>
    /// <param name="price">The gems that it costs now; null once it is no longer to be had.</param>
    /// <param name="spend">Sends the request.</param>
    /// <param name="seen">The price that the player has tapped, where it can have risen since.</param>
    public static void Ask(Func<long?> price, Action spend, long seen = long.MaxValue) => Ask(
        price, spend, Tap.Current.Control?.GetInParents<ViewBinder>()?.Object.FindDescendant("lbl_title")?.Get<LanguageText>()?.text, seen);

    /// <summary>Whether it is still to be had at that price. If it has become dearer, the player is asked anew.</summary>
    public bool IsAgreed()
    {
        var now = price();
        if (now > agreed)
            Ask(price, spend, window, agreed);
        return now <= agreed;
    }

    private static void Ask(Func<long?> price, Action spend, string? window, long seen)
    {
        if (price() is not { } agreed || Proxy<CurrencyProxy>().ShortOfDenar(agreed))
            return;

        if (agreed == 0)
            Pay();
        else
            UIHelper.DenarCostRemain(agreed, Pay, agreed > seen, window);

        void Pay()
        {
            // What he was asked about can have ended by itself meanwhile.
            if (price() == null)
                RequestLock.TellOfDropped();
            else
                (Tap.Current with { Payment = new GemSpending(price, spend, window, agreed) }).Do(spend);
        }
    }
}
