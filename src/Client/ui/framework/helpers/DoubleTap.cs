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

    /// <summary>The tap whose order is being carried out only now.</summary>
    private static (double Time, Vector2 Place)? s_kept;

    static DoubleTap()
    {
        GameLoop.Resetting += Forget;
        Forget();
    }

    private static (double Time, Vector2 Place) Tap => s_kept ?? (Time.UnscaledNow, Input.PointerPosition);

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
    public static void Note() => s_last = Tap;

    /// <summary>For an order that waits its turn: it still belongs to the tap of now.</summary>
    public static Action Keep(Action order)
    {
        var tap = Tap;
        return () =>
        {
            s_kept = tap;
            try
            {
                order();
            }
            finally
            {
                s_kept = null;
            }
        };
    }

    /// <summary>For what comes up with a tap: the answer tells whether a tap on it is only the second half of that one.</summary>
    public static Func<bool> Since()
    {
        var tap = (Time.UnscaledNow, Input.PointerPosition);
        return () => IsSecondHalfOf(tap);
    }

    // What waits its turn may follow the order of a later tap.
    private static bool IsSecondHalfOf((double Time, Vector2 Place) tap) =>
        Math.Abs(Tap.Time - tap.Time) < PointerEvent.DoubleClickSeconds && Vector2.Distance(Tap.Place, tap.Place) < Reach;

    private static void Forget() => (s_last, s_kept) = ((double.NegativeInfinity, default), null);
}
