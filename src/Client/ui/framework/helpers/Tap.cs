using Engine.UI;

namespace Client;

/// <summary>
/// What the player means by a tap, from the press to the reply. Questions and other orders can come between it and what it does, which is still
/// carried out as of this tap. Whether a press is a tap at all has been decided before, by the engine's resting pointer.
/// </summary>
internal sealed record Tap
{
    private static Tap? s_current;

    private Handle m_control = new(EventDispatcher.Clicked);

    private Tap()
    {
    }

    /// <summary>The one whose order is being carried out. What the game does by itself has no <see cref="Control"/>.</summary>
    public static Tap Current => s_current ?? new();

    /// <summary>It is the second half of a double click on one thing.</summary>
    public bool IsSecondHalf { get; } = EventDispatcher.IsSecondHalf;

    /// <summary>What he has tapped. For what he agrees to in a question that is the control which has brought the question up.</summary>
    public SceneObject? Control
    {
        get => IsAside ? null : m_control.As<SceneObject>() ?? EventDispatcher.Clicked;
        init => m_control = new Handle(value);
    }

    /// <summary>The game asks by itself, and he does not wait for it.</summary>
    public bool IsAside { get; private init; }

    /// <summary>He has agreed to it in a question.</summary>
    public bool IsAnswer { get; private init; }

    /// <summary>What he spends gems on.</summary>
    public GemSpending? Payment { get; init; }

    /// <summary>
    /// For what is paid or deleted without a question: a double click does it once, even when the answer to the first half is there before the
    /// second. Single taps each count, however quick.
    /// </summary>
    public static void Once(Action? action)
    {
        if (!Current.IsSecondHalf)
            action?.Invoke();
    }

    /// <summary>For what is done at another control than the tapped one, which goes: that control shows the wait.</summary>
    public static void ShowAt(SceneObject control, Action order) => (Current with { Control = control }).Do(order);

    /// <summary>For what the game asks by itself while he taps something: no control shows a wait.</summary>
    public static void Aside(Action order) => new Tap { IsAside = true }.Do(order);

    /// <summary>The tap that answers the question which this one has brought up.</summary>
    public Tap Answer() => new() { m_control = m_control, Payment = Payment, IsAnswer = true };

    /// <summary>For what waits: it is still done as of this tap.</summary>
    public Action Keep(Action order) => () => Do(order);

    /// <returns>False if it is not done, since its price has risen: then the player is asked anew.</returns>
    public bool Do(Action order)
    {
        var outer = s_current;
        s_current = this with { Payment = null };
        try
        {
            if (Payment?.IsAgreed() == false)
                return false;

            s_current = this;
            order();
            return true;
        }
        finally
        {
            s_current = outer;
        }
    }
}
