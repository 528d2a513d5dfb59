using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>What comes before gems are spent. Nobody pays more than he has agreed to, however long the payment has waited.</summary>
public static class GemSpending
{
    /// <summary>What is being paid for right now.</summary>
    private static Payment? s_payment;

    public static bool IsPaying => s_payment != null;

    /// <summary>
    /// Says that gems are lacking, or asks whether to spend them, unless the player has turned that question off. If the price has risen by
    /// the time that the request goes out, he is asked in any case.
    /// </summary>
    /// <param name="price">The gems that it costs now; null once it is no longer to be had.</param>
    /// <param name="spend">Sends the request.</param>
    /// <param name="seen">The price that the player has tapped, where it can have risen since.</param>
    public static void Ask(Func<long?> price, Action spend, long seen = long.MaxValue)
    {
        if (price() is not { } agreed || Proxy<CurrencyProxy>().ShortOfDenar(agreed))
            return;

        var payment = new Payment(price, agreed, spend);
        if (agreed == 0)
            payment.Make(spend);
        else
            UIHelper.DenarCostRemain(agreed, () => payment.Make(spend), isNews: agreed > seen);
    }

    /// <summary>For an order that waits its turn: it is paid for only then.</summary>
    [return: NotNullIfNotNull(nameof(order))]
    public static Action? Keep(Action? order) => order != null && s_payment is { } payment ? () => payment.Make(order) : order;

    private sealed record Payment(Func<long?> Price, long Agreed, Action Spend)
    {
        public void Make(Action order)
        {
            var price = Price();
            if (price > Agreed)
            {
                Ask(Price, Spend, Agreed);
                return;
            }

            if (price == null)
                return;

            s_payment = this;
            try
            {
                order();
            }
            finally
            {
                s_payment = null;
            }
        }
    }
}
