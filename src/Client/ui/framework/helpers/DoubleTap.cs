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

    public static void Once(Action? action)
    {
        // What waits its turn may follow the order of a later tap, and one tap may come by here twice.
        if (Tap != s_last && Math.Abs(Tap.Time - s_last.Time) < PointerEvent.DoubleClickSeconds
            && Vector2.Distance(Tap.Place, s_last.Place) < Reach)
            return;

        Note();
        action?.Invoke();
    }

    /// <summary>For what the player has just agreed to: the price that was below the question may get the next tap.</summary>
    public static void Note() => s_last = Tap.Time > s_last.Time ? Tap : s_last;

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

    private static void Forget() => (s_last, s_kept) = ((double.NegativeInfinity, default), null);
}
