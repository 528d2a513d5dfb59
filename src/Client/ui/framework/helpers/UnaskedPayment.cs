namespace Client;

/// <summary>What is paid at a tap, without a question. A double tap pays once, even when the answer to the first is there before it.</summary>
internal static class UnaskedPayment
{
    private const double QuickSeconds = 0.5;

    private static double s_lastTime;

    static UnaskedPayment()
    {
        GameLoop.Resetting += Forget;
        Forget();
    }

    public static void Make(Action? pay)
    {
        var isQuick = Time.UnscaledNow - s_lastTime < QuickSeconds;
        Note();
        if (!isQuick)
            pay?.Invoke();
    }

    /// <summary>For a payment that the player has just agreed to: the price that was below the question may get the next tap.</summary>
    public static void Note() => s_lastTime = Time.UnscaledNow;

    private static void Forget() => s_lastTime = double.NegativeInfinity;
}
