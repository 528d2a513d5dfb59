using Engine.UI;

namespace Client;

/// <summary>
/// For what a tap does without a question and nobody can take back, as a payment. A double tap does it once, even when the answer to the
/// first half is there before the second. Quick single taps each count.
/// </summary>
internal static class DoubleTap
{
    private static double s_lastTime;

    static DoubleTap()
    {
        GameLoop.Resetting += Forget;
        Forget();
    }

    public static void Once(Action? action)
    {
        if (Time.UnscaledNow - s_lastTime < PointerEvent.DoubleClickSeconds)
            return;

        Note();
        action?.Invoke();
    }

    /// <summary>For what the player has just agreed to: the price that was below the question may get the next tap.</summary>
    public static void Note() => s_lastTime = Time.UnscaledNow;

    private static void Forget() => s_lastTime = double.NegativeInfinity;
}
