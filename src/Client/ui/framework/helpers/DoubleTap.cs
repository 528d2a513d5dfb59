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

    private static Tap? s_last;

    static DoubleTap() => GameLoop.Resetting += () => s_last = null;

    public static void Once(Action? action)
    {
        // What waits its turn may follow the order of a later tap, and one tap may come by here twice.
        var tap = Tap.Current;
        if (s_last is { } last && tap.Time != last.Time && Math.Abs(tap.Time - last.Time) < PointerEvent.DoubleClickSeconds
            && Vector2.Distance(tap.Place, last.Place) < Reach)
            return;

        Note();
        action?.Invoke();
    }

    /// <summary>For what the player has just agreed to: the price that was below the question may get the next tap.</summary>
    public static void Note()
    {
        if (!(Tap.Current.Time <= s_last?.Time))
            s_last = Tap.Current;
    }
}
