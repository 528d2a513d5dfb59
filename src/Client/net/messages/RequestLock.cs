using Google.Protobuf;
using Protocol;

namespace Client;

/// <summary>
/// Lets one request be under way at a time. What else the player orders meanwhile waits its turn, and a second tap on the same thing counts
/// once. Reply, time-out and reconnect end a wait. The tapped control shows that it waits.
/// </summary>
public sealed class RequestLock
{
    public const double TimeOutSeconds = 10;

    private const int LinkLostText = 1930040, NotCarriedOutText = 1930041;

    /// <summary>All that wait for a reply.</summary>
    private static readonly List<RequestLock> s_underWay = [];

    private Waiter? m_waiter;
    private Timer? m_timeOut;
    private WaitingMark? m_mark;

    /// <summary>What is under way, as <see cref="Turn.Order"/>.</summary>
    private object? m_order;

    private List<Turn> m_next = [];

    /// <summary>What is being done in its turn right now.</summary>
    private Turn? m_turn;

    /// <summary>The number of the order that was tapped last among those of <see cref="OneOf"/>, and what they are for.</summary>
    private (int Order, object? Thing) m_choice = (-1, null);

    private bool m_hasLeft;

    /// <summary>Until its reply is there, this lock's orders wait.</summary>
    private RequestLock? m_before;

    static RequestLock() => GameLoop.Resetting += s_underWay.Clear;

    /// <param name="before">What is under way there comes first, as if it had been ordered here.</param>
    public RequestLock(RequestLock? before = null)
    {
        if (before is not { IsHeld: true })
            return;

        m_before = before;
        before.Ended += Follow;
    }

    /// <summary>A wait has begun or ended.</summary>
    public event Action? Changed;

    /// <summary>A wait is over. True if its reply is lost.</summary>
    private event Action<bool>? Ended;

    /// <summary>Something that was ordered here is not done yet.</summary>
    public bool IsHeld => m_waiter != null || (m_before != null && HasNext);

    /// <summary>Something else is ordered too, and waits its turn.</summary>
    public bool HasNext => m_next.Count > 0;

    /// <summary>Sends the request, in its turn. False for a second tap on what is ordered already.</summary>
    /// <param name="request">Its reply is the message with the next id.</param>
    /// <param name="released">Runs when the wait is over, however it ends.</param>
    public bool Send(IMessage request, Action? released = null) =>
        Start(() => Shortcuts.Send(request), ReplyNameOf(request), null, released);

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
        if (Wait(new Turn(DoubleTap.Keep(action), order, isWanted), countsEach))
            TakeTurn();
    }

    /// <summary>
    /// For orders of which only one can be carried out: while one waits, the others cannot be pressed, and look so. If the lock before this has
    /// left one under way for the same thing, that shows from the start.
    /// </summary>
    public void OneOf(SceneObject[] orders, object? thing)
    {
        var left = m_before is { m_choice: (>= 0, var itsThing) } && Equals(itsThing, thing) ? m_before : null;
        m_choice = (left?.m_choice.Order ?? -1, thing);
        Changed += Show;
        if (left != null)
        {
            left.m_mark ??= WaitingMark.On(orders[m_choice.Order]);
            Show();
        }

        void Show()
        {
            if (IsHeld && WaitingMark.Tapped is { } tapped)
                m_choice.Order = Array.FindIndex(orders, tapped.IsWithin);
            foreach (var (i, order) in orders.Index())
                order.SetFaded((IsHeld || (left != null && m_before == left)) && i != m_choice.Order);
        }
    }

    /// <summary>Whether this is still under way from a window that has gone since. The tapped control then shows so.</summary>
    public bool ShowLeft(object order)
    {
        if (order.Equals(m_before?.m_order))
        {
            m_before.m_mark ??= WaitingMark.ForTap();
            return true;
        }

        if (m_mark is not { IsGone: true } || !order.Equals(m_order))
            return false;

        EndMark();
        m_mark = WaitingMark.ForTap();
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
        EndMark();
        (m_hasLeft, Changed) = (true, null);

        // What was under way before may wait on a control of this window.
        m_before?.EndMark();
    }

    /// <summary>Stops waiting, and calls nobody.</summary>
    public void Release()
    {
        Drop(tellsPlayer: false, tellsCallers: false);
        EndWait();
        Ended?.Invoke(false);
    }

    /// <summary>Tells the player that what he has ordered will not be done.</summary>
    internal static void TellOfDropped() => Tip.CreateTip(NotCarriedOutText).Show();

    private static string ReplyNameOf(IMessage request) =>
        ProtobufFactory.Instance.GetMessageData(ProtobufFactory.Instance.GetMessageTypeId(request.GetType()) + 1)?.Name
        ?? throw new ArgumentException($"{request.Descriptor.Name} has no reply with the next id.", nameof(request));

    private bool Start(
        Action send, string replyName, Action<object>? replied, Action? released, Predicate<object>? isOwn = null, Action<object>? missed = null)
    {
        var requests = AppFacade.GetInstance().Compose(send);
        if (requests.Count == 0)
            return false;

        var order = new Requests(requests);
        if (m_waiter != null || m_before != null)
            return Wait(new Turn(Begin, order, Released: released));

        Begin();
        return true;

        void Begin()
        {
            (m_order, m_mark) = (m_turn?.Order ?? order, m_turn == null ? WaitingMark.ForTap() : m_turn.Mark);
            var isTapped = m_mark != null || m_turn != null;
            m_waiter = new Waiter(replyName, isOwn, End, isTapped);
            var last = s_underWay.LastOrDefault();
            s_underWay.Add(this);
            Changed?.Invoke();
            if (last != null && GemSpending.IsPaying)
                PayAfter(last);
            else
                SendAll();
        }

        void SendAll()
        {
            AppFacade.GetInstance().RegisterMediator(m_waiter!);
            m_timeOut = Timer.Start(TimeOutSeconds, () => End(null), realTime: true);
            requests.ForEach(Shortcuts.Send);
        }

        // What is under way elsewhere can take the stores on which the price of this counts.
        void PayAfter(RequestLock other)
        {
            var (waiter, isSent) = (m_waiter, false);
            var pay = Alert.Keep(GemSpending.Keep(() =>
            {
                isSent = true;
                SendAll();
            }));
            other.Ended += Pay;

            void Pay(bool isLost)
            {
                other.Ended -= Pay;
                if (m_waiter != waiter)
                    return;

                if (isLost)
                {
                    TellOfDropped();
                    End(null);
                    return;
                }

                pay();
                if (isSent)
                    return;

                // The new question answers further taps on the same too.
                PassOver(m_order!);
                EndWait();
                Ended?.Invoke(false);
                TakeTurn();
            }
        }

        void End(object? reply)
        {
            EndWait();
            if (reply != null)
                Tell(reply);
            if (!m_hasLeft)
                released?.Invoke();
            if (reply == null)
                Drop(tellsPlayer: true, tellsCallers: true);
            Ended?.Invoke(reply == null);
            TakeTurn();
        }

        void Tell(object reply)
        {
            if (!m_hasLeft)
                replied?.Invoke(reply);
            else if (reply is not IReply { ErrorCode: not 0 })
                missed?.Invoke(reply);
        }
    }

    private void EndWait()
    {
        if (m_waiter == null)
            return;

        AppFacade.GetInstance().RemoveMediator(m_waiter.MediatorName);
        s_underWay.Remove(this);
        m_timeOut?.Cancel();
        EndMark();
        (m_waiter, m_timeOut, m_order) = (null, null, null);
        Changed?.Invoke();
    }

    private void EndMark()
    {
        m_mark?.End();
        m_mark = null;
    }

    private void Follow(bool isLost)
    {
        m_before!.Ended -= Follow;
        m_before = null;
        if (isLost)
            Drop(tellsPlayer: true, tellsCallers: true);
        TakeTurn();
        Changed?.Invoke();
    }

    private bool Wait(Turn turn, bool countsEach = false)
    {
        // What the player has agreed to is no second tap, unless a window that has gone since has left it under way. Should it be left out, he
        // would believe that it is done.
        if (turn.Order != null && !countsEach && (turn.Order.Equals(m_before?.m_order)
            || (!Alert.IsBeingAnswered && m_next.Select(other => other.Order).Append(m_order).Contains(turn.Order))))
        {
            ShowLeft(turn.Order);
            return false;
        }

        turn = turn with { Take = Alert.Keep(GemSpending.Keep(turn.Take)) };
        turn.Mark = WaitingMark.ForTap();
        m_next.Add(turn);
        if (m_before != null)
            Changed?.Invoke();
        return true;
    }

    private void TakeTurn()
    {
        while (m_waiter == null && m_before == null && m_next is [var turn, ..])
        {
            m_next.RemoveAt(0);
            if (turn.IsWanted?.Invoke() == false)
            {
                turn.Mark?.End();
                continue;
            }

            m_turn = turn;
            turn.Take();
            m_turn = null;
            if (m_mark != turn.Mark)
                turn.Mark?.End();
            if (!IsHeld && turn.Order != null)
                PassOver(turn.Order);
        }
    }

    private void PassOver(object order)
    {
        foreach (var turn in m_next.FindAll(turn => order.Equals(turn.Order)))
        {
            m_next.Remove(turn);
            turn.Mark?.End();
        }
    }

    private void Drop(bool tellsPlayer, bool tellsCallers)
    {
        var dropped = m_next;
        m_next = [];
        if (tellsPlayer && dropped.Exists(turn => turn.Mark != null && turn.IsWanted?.Invoke() != false))
            TellOfDropped();
        foreach (var turn in dropped)
        {
            turn.Mark?.End();
            if (tellsCallers)
                turn.Released?.Invoke();
        }
    }

    /// <param name="Take">Sends what was ordered.</param>
    /// <param name="Order">What the player sees as one order.</param>
    /// <param name="IsWanted">Asked in its turn; false passes it over.</param>
    /// <param name="Released">Runs if it is given up.</param>
    private sealed record Turn(Action Take, object? Order, Func<bool>? IsWanted = null, Action? Released = null)
    {
        public WaitingMark? Mark { get; set; }
    }

    /// <summary>What is sent for one tap. The same again is a second tap on the same thing.</summary>
    private sealed class Requests(List<IMessage> all)
    {
        private readonly List<IMessage> m_all = all;

        public override bool Equals(object? other) => other is Requests { m_all: var messages } && messages.SequenceEqual(m_all);

        public override int GetHashCode() => m_all.Count;
    }

    private sealed class Waiter(string replyName, Predicate<object>? isOwn, Action<object?> end, bool isTapped)
        : GameMediator($"{nameof(RequestLock)} {++s_count}")
    {
        private static int s_count;

        private bool m_isRemoved;

        public override void OnRegister()
        {
        }

        public override void OnRemove() => m_isRemoved = true;

        protected override void Listen()
        {
            OnRaw(replyName, reply =>
            {
                if (isOwn?.Invoke(reply.BodyAs<object>()) != false)
                    End(reply.Body);
            });
            On(CmdConstant.NetWorkReconnecting, TellOfLoss);
            On([nameof(Protomsg.MsgGS2CLEnterGameReply), CmdConstant.ReloadGame], () => End(null));
        }

        /// <summary>
        /// Whether the server had heard the player before the link broke is seen only by what he has. He is told even if the window or the
        /// city, which heard of the break first, has released the lock.
        /// </summary>
        private void TellOfLoss()
        {
            if (isTapped)
                Tip.CreateTip(LinkLostText).Show();
        }

        // A delivery goes over a snapshot, so it can still arrive after an earlier listener has closed the window.
        private void End(object? reply)
        {
            if (!m_isRemoved)
                end(reply);
        }
    }
}
