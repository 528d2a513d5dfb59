using Engine.UI;
using Google.Protobuf;
using Protocol;

namespace Client;

/// <summary>
/// Lets one order be under way at a time. What else the player orders meanwhile waits its turn, and a second tap on the same thing counts
/// once.
/// </summary>
public sealed class RequestLock
{
    public const double TimeOutSeconds = 10;

    private const int NotCarriedOutText = 1930041;

    private PendingOrder? m_underWay;

    /// <summary>What is under way was ordered in the window before this one. It comes first, as if it had been ordered here.</summary>
    private bool m_isFromBefore;

    private List<PendingOrder> m_next = [];

    /// <summary>What is being done in its turn right now.</summary>
    private PendingOrder? m_turn;

    private bool m_hasLeft;

    /// <param name="before">That of the window before this one.</param>
    public RequestLock(RequestLock? before = null)
    {
        m_underWay = before?.m_underWay;
        m_underWay?.Ended += Follow;
        m_isFromBefore = m_underWay != null;
    }

    /// <summary>A wait has begun or ended.</summary>
    public event Action? Changed;

    /// <summary>Something that was ordered here is not done yet.</summary>
    public bool IsHeld => m_underWay != null && (!m_isFromBefore || HasNext);

    /// <summary>Something else is ordered too, and waits its turn.</summary>
    public bool HasNext => m_next.Count > 0;

    /// <summary>Sends the request, in its turn. False for a second tap on what is ordered already.</summary>
    /// <param name="request">Its reply is the message with the next id.</param>
    /// <param name="released">Runs when the wait is over, however it ends.</param>
    public bool Send(IMessage request, Action? released = null) => Start(() => Shortcuts.Send(request), null, null, released);

    /// <summary>The same for what an action sends, which is answered when its first request is.</summary>
    public bool Send(Action send) => Start(send, null, null, null);

    /// <summary>
    /// Sends the request, in its turn. False for a second tap on what is ordered already. The models have seen the reply when the caller
    /// gets it.
    /// </summary>
    /// <param name="request">What to send.</param>
    /// <param name="replied">Gets the reply, a refusal too.</param>
    /// <param name="released">Runs when the wait is over, however it ends.</param>
    /// <param name="missed">
    /// Runs in place of the others after <see cref="Leave"/>, unless the server has refused: tells the player what the reply has brought.
    /// </param>
    public bool Send<TReply>(
        IMessage request, Action<TReply> replied, Action? released = null, Action<TReply>? missed = null) where TReply : IMessage =>
        Send(() => Shortcuts.Send(request), replied, released, missed);

    /// <summary>
    /// For a request that a proxy builds and sends: <paramref name="send"/> runs now, and what it sends goes out in its turn. False for a
    /// second tap on what is ordered already, and if nothing is sent. One that also notes what it has asked for belongs into
    /// <see cref="InTurn"/>: it runs for a second tap too.
    /// </summary>
    public bool Send<TReply>(
        Action send, Action<TReply>? replied = null, Action? released = null, Action<TReply>? missed = null) where TReply : IMessage =>
        Start(send, typeof(TReply).Name, reply => replied?.Invoke((TReply)reply), released,
            missed: reply => missed?.Invoke((TReply)reply));

    /// <summary>For a reply that is also sent to others who have asked: it goes on waiting for its own.</summary>
    public bool SendAmongOthers<TReply>(IMessage request, Predicate<TReply> isOwn, Action<TReply> replied) where TReply : IMessage =>
        Start(() => Shortcuts.Send(request), typeof(TReply).Name, reply => replied((TReply)reply), null,
            isOwn: reply => isOwn((TReply)reply));

    /// <summary>
    /// For an order that must be worked out anew when its turn comes, because its price, its use or a question hangs on those before it:
    /// runs the action at once, or after the replies to them.
    /// </summary>
    /// <param name="action">
    /// Sends a request. If it does not, the player has been asked or told something, which answers further taps on the same too.
    /// </param>
    /// <param name="isWanted">Asked in its turn; false passes the action over.</param>
    /// <param name="order">What is ordered, so that a second tap on it counts once.</param>
    /// <param name="countsEach">Each tap on it counts all the same.</param>
    public void InTurn(Action action, Func<bool>? isWanted = null, object? order = null, bool countsEach = false)
    {
        if (Wait(new PendingOrder(order, action) { IsWanted = isWanted }, countsEach))
            TakeTurn();
    }

    /// <summary>
    /// For orders of which only one can be carried out: while one waits, the others cannot be pressed, and look so if that takes a while. If the
    /// lock before this has left one under way for the same thing, that shows from the start.
    /// </summary>
    public void OneOf(SceneObject[] orders, object? thing)
    {
        var left = m_isFromBefore && m_underWay is { Choice: (>= 0, var itsThing) } && Equals(itsThing, thing) ? m_underWay : null;
        var chosen = left?.Choice.Index ?? -1;
        Timer? patience = null;
        Changed += Show;
        if (left != null)
        {
            left.Mark(orders[chosen]);
            Show();
        }

        void Show()
        {
            if (IsHeld && Tap.Current.Control is { } tapped)
                chosen = Array.FindIndex(orders, tapped.IsWithin);
            if (!m_isFromBefore)
                m_underWay?.Choice = (chosen, thing);

            patience?.Cancel();
            if (!IsHeld)
            {
                Grey();
                return;
            }

            // Most answers come at once, and buttons that are grey for a moment would flicker. They only let taps through until then.
            patience = Timer.Start(WaitingMark.PatienceSeconds, Grey, realTime: true, owner: orders[0]);
            foreach (var (i, order) in orders.Index())
                order.GetOrAdd<CanvasGroup>().BlocksRaycasts = !IsLeftOut(i);
        }

        void Grey()
        {
            foreach (var (i, order) in orders.Index())
            {
                order.SetFaded(IsLeftOut(i));
                order.Get<CanvasGroup>()?.BlocksRaycasts = true;
            }
        }

        bool IsLeftOut(int i) => (IsHeld || (left != null && m_underWay == left)) && i != chosen;
    }

    /// <summary>Whether this is still under way from a window that has gone since. The tapped control then shows so.</summary>
    public bool ShowLeft(object order)
    {
        if (m_underWay is not { } left || !(m_isFromBefore || left.IsLeft) || !order.Equals(left.Thing))
            return false;

        left.Mark();
        return true;
    }

    /// <summary>Gives up what still waits its turn, calls nobody, and tells the player. What is under way goes on.</summary>
    public void Forget() => Drop(tellsPlayer: true, tellsCallers: false);

    /// <summary>
    /// For a window that has gone: gives up what still waits its turn. Of what is under way it hears nothing more, but the player does.
    /// </summary>
    public void Leave()
    {
        Drop(tellsPlayer: false, tellsCallers: false);
        m_underWay?.EndMark();
        (m_hasLeft, Changed) = (true, null);
    }

    /// <summary>Stops waiting, and calls nobody.</summary>
    public void Release()
    {
        Drop(tellsPlayer: false, tellsCallers: false);
        EndWait();
    }

    /// <summary>Tells the player that what he has ordered will not be done.</summary>
    internal static void TellOfDropped() => Tip.CreateTip(NotCarriedOutText).Show();

    private static string ReplyNameOf(IMessage request) =>
        ProtobufFactory.Instance.GetMessageData(ProtobufFactory.Instance.GetMessageTypeId(request.GetType()) + 1)?.Name
        ?? throw new ArgumentException($"{request.Descriptor.Name} has no reply with the next id.", nameof(request));

    private bool Start(
        Action send, string? replyName, Action<object>? replied, Action? released, Predicate<object>? isOwn = null, Action<object>? missed = null)
    {
        var requests = AppFacade.GetInstance().Compose(send);
        if (requests.Count == 0)
            return false;

        var thing = string.Concat(requests.Select(request => request.Descriptor.Name + request));
        if (m_underWay != null)
            return Wait(new PendingOrder(thing, Begin) { Released = released });

        Begin();
        return true;

        void Begin()
        {
            var order = m_turn ?? new PendingOrder(thing, Begin);
            order.Thing ??= thing;
            if (m_turn == null)
                order.Mark();
            m_underWay = order;
            Changed?.Invoke();
            var isTapped = !Tap.Current.IsAside && (m_turn != null || order.IsMarked);
            order.Send(new AwaitedReply(requests, replyName ?? ReplyNameOf(requests[0]), isOwn, isTapped, End), Withdraw);
        }

        void End(object? reply)
        {
            EndWait(isLost: reply == null);
            if (reply != null)
                Tell(reply);
            if (!m_hasLeft)
                released?.Invoke();
            GoOn(isLost: reply == null);
        }

        void Tell(object reply)
        {
            if (!m_hasLeft)
                replied?.Invoke(reply);
            else if (reply is not IReply { ErrorCode: not 0 })
                missed?.Invoke(reply);
        }
    }

    /// <summary>The player is asked anew about what is under way, which answers further taps on the same too.</summary>
    private void Withdraw()
    {
        PassOver(m_underWay!.Thing!);
        EndWait();
        GoOn();
    }

    private void EndWait(bool isLost = false)
    {
        if (m_isFromBefore || m_underWay is not { } order)
            return;

        m_underWay = null;
        order.End(isLost);
        Changed?.Invoke();
    }

    private void Follow(bool isLost)
    {
        (m_underWay, m_isFromBefore) = (null, false);
        GoOn(isLost);
        Changed?.Invoke();
    }

    private void GoOn(bool isLost = false)
    {
        if (isLost)
            Drop(tellsPlayer: true, tellsCallers: true);
        TakeTurn();
    }

    private bool Wait(PendingOrder order, bool countsEach = false)
    {
        if (!countsEach && order.Thing is { } thing && IsSecondTap(thing))
        {
            ShowLeft(thing);
            return false;
        }

        order.Mark();
        m_next.Add(order);
        if (m_isFromBefore)
            Changed?.Invoke();
        return true;
    }

    // What the player has agreed to is no second tap, unless a window that has gone since has left it under way. Should it be left out, he would
    // believe that it is done.
    private bool IsSecondTap(object thing)
    {
        var isUnderWay = thing.Equals(m_underWay?.Thing);
        return Tap.Current.IsAnswer ? isUnderWay && m_isFromBefore : isUnderWay || m_next.Exists(order => thing.Equals(order.Thing));
    }

    private void TakeTurn()
    {
        while (m_underWay == null && m_next is [var order, ..])
        {
            m_next.RemoveAt(0);
            if (order.IsWanted?.Invoke() == false)
            {
                order.EndMark();
                continue;
            }

            m_turn = order;
            try
            {
                order.CarryOut();
            }
            finally
            {
                m_turn = null;
                if (m_underWay != order)
                    order.EndMark();
            }

            if (!IsHeld && order.Thing != null)
                PassOver(order.Thing);
        }
    }

    private void PassOver(object thing)
    {
        foreach (var order in m_next.FindAll(order => thing.Equals(order.Thing)))
        {
            m_next.Remove(order);
            order.EndMark();
        }
    }

    private void Drop(bool tellsPlayer, bool tellsCallers)
    {
        var dropped = m_next;
        m_next = [];
        if (tellsPlayer && dropped.Exists(order => order.IsMarked && order.IsWanted?.Invoke() != false))
            TellOfDropped();
        foreach (var order in dropped)
        {
            order.EndMark();
            if (tellsCallers)
                order.Released?.Invoke();
        }
    }
}
