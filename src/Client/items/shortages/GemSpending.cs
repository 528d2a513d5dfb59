namespace Client;

/// <summary>What comes before gems are spent. Nobody pays more than he has agreed to, however long the payment has waited.</summary>
public static class GemSpending
{
    /// <summary>
    /// Says that gems are lacking, or asks whether to spend them, unless the player has turned that question off. If the price has risen by
    /// the time that the request goes out, he is asked in any case.
    /// </summary>
    /// <param name="price">The gems that it costs now; null once it is no longer to be had.</param>
    /// <param name="spend">Sends the request.</param>
    /// <param name="seen">The price that the player has tapped, where it can have risen since.</param>
    public static void Ask(Func<long?> price, Action spend, long seen = long.MaxValue) =>
        new Payment(price, spend, Tap.Current.Control?.GetInParents<ViewBinder>()?.Object.FindDescendant("lbl_title")?.Get<LanguageText>()?.text)
            .Ask(seen);
}
