namespace Client;

/// <summary>
/// What the player has ordered by a tap, until the server has answered. The tapped control shows that it waits, and once its window has gone,
/// another one can.
/// </summary>
/// <param name="thing">What he sees as one order, so that a second tap on it counts once.</param>
/// <param name="carryOut">Sends it, or asks him something.</param>
internal sealed class PendingOrder(object? thing, Action carryOut)
{
    /// <summary>Those of all windows whose turn has come.</summary>
    private static readonly List<PendingOrder> s_underWay = [];

    private readonly Tap m_tap = Tap.Current;
    private WaitingMark? m_mark;
    private AwaitedReply? m_reply;

    static PendingOrder() => GameLoop.Resetting += s_underWay.Clear;

    /// <summary>Its wait is over. True if the reply is lost.</summary>
    public event Action<bool>? Ended;

    public object? Thing { get; set; } = thing;

    /// <summary>Asked in its turn; false passes it over.</summary>
    public Func<bool>? IsWanted { get; init; }

    /// <summary>Runs if it is given up.</summary>
    public Action? Released { get; init; }

    /// <summary>Which one it is of the orders that exclude each other, and what those are for.</summary>
    public (int Index, object? Thing) Choice { get; set; } = (-1, null);

    public bool IsMarked => m_mark != null;

    /// <summary>The control that shows it has gone, as with its window.</summary>
    public bool IsLeft => m_mark is { IsGone: true };

    public static bool IsUnderWay(object thing) => s_underWay.Exists(order => thing.Equals(order.Thing));

    public void CarryOut() => m_tap.Do(carryOut);

    /// <summary>Sends it. A payment waits for all that is under way elsewhere, which can take the stores on which its price counts.</summary>
    /// <param name="reply">Sends the requests.</param>
    /// <param name="withdrawn">Runs if it has become dearer meanwhile, so that the player is asked anew.</param>
    public void Send(AwaitedReply reply, Action withdrawn)
    {
        m_reply = reply;
        var tap = Tap.Current;
        s_underWay.Add(this);
        if (tap.Payment == null || !IsBehindAnother())
            reply.Send();

        bool IsBehindAnother()
        {
            var other = s_underWay.Find(order => order.m_reply!.IsSent);
            other?.Ended += Pay;
            return other != null;
        }

        void Pay(bool isLost)
        {
            if (reply.IsOver)
                return;

            if (isLost)
            {
                RequestLock.TellOfDropped();
                reply.End(null);
            }
            else if (!IsBehindAnother() && !tap.Do(reply.Send))
            {
                withdrawn();
            }
        }
    }

    public void End(bool isLost)
    {
        m_reply?.Stop();
        s_underWay.Remove(this);
        EndMark();
        Ended?.Invoke(isLost);
    }

    /// <summary>Shows that it waits, on the tapped control or on <paramref name="control"/>, unless another one on screen does.</summary>
    public void Mark(SceneObject? control = null)
    {
        if (IsMarked && !IsLeft)
            return;

        EndMark();
        m_mark = control != null ? WaitingMark.On(control) : WaitingMark.ForTap();
    }

    public void EndMark()
    {
        m_mark?.End();
        m_mark = null;
    }
}
