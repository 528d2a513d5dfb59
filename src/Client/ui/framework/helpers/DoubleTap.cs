using Engine.UI;

namespace Client;

/// <summary>
/// For what a tap does without a question and nobody can take back, as a payment. A double tap does it once, even when the answer to the
/// first half is there before the second. Quick single taps each count.
/// </summary>
internal static class DoubleTap
{
    /// <summary>How far a finger strays between two taps, in pixels.</summary>
    private const float Reach = 24;

    private static (double Time, Vector2 Place) s_last;

    static DoubleTap()
    {
        GameLoop.Resetting += Forget;
        Forget();
    }

    /// <summary>The tap belongs to the one before.</summary>
    public static bool IsSecondHalf => IsSecondHalfOf(s_last);

    public static void Once(Action? action)
    {
        if (IsSecondHalf)
            return;

        Note();
        action?.Invoke();
    }

    /// <summary>For what the player has just agreed to: the price that was below the question may get the next tap.</summary>
    public static void Note() => s_last = (Time.UnscaledNow, Input.PointerPosition);

    private static bool IsSecondHalfOf((double Time, Vector2 Place) tap) =>
        Time.UnscaledNow - tap.Time < PointerEvent.DoubleClickSeconds && Vector2.Distance(Input.PointerPosition, tap.Place) < Reach;

    private static void Forget() => s_last = (double.NegativeInfinity, default);
}
