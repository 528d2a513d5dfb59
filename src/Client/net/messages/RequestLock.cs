using Google.Protobuf;
using Protocol;

namespace Client;

/// <summary>
/// Lets one request be under way at a time, so that a double tap pays once. Reply, time-out and reconnect release it. The tapped control
/// shows that it waits.
/// </summary>
public sealed class RequestLock
{
    public const double TimeOutSeconds = 10;

    private const int LinkLostText = 1930040;

    private Waiter? m_waiter;
    private Timer? m_timeOut;
    private WaitingMark? m_mark;
    private Queue<(Action Act, Func<bool>? IsWanted)> m_next = [];

    /// <summary>What is sent now has waited since the tap on its control.</summary>
    private bool m_isInTurn;

    public bool IsHeld => m_waiter != null;

    /// <summary>Sends the request unless an earlier one still waits; false then.</summary>
    /// <param name="request">Its reply is the message with the next id.</param>
    /// <param name="released">Runs when the wait is over, however it ends.</param>
    public bool Send(IMessage request, Action? released = null) =>
        Start(() => Shortcuts.Send(request), ReplyNameOf(request), null, released);

    /// <summary>
    /// Sends the request unless an earlier one still waits; false then. The models have seen the reply when the caller gets it.
    /// </summary>
    /// <param name="request">What to send.</param>
    /// <param name="replied">Gets the reply, a refusal too.</param>
    /// <param name="released">Runs when the wait is over, however it ends.</param>
    public bool Send<TReply>(IMessage request, Action<TReply> replied, Action? released = null) where TReply : IMessage =>
        Send(() => Shortcuts.Send(request), replied, released);

    /// <summary>For a request that a proxy builds and sends: <paramref name="send"/> runs unless an earlier one still waits.</summary>
    public bool Send<TReply>(Action send, Action<TReply>? replied = null, Action? released = null) where TReply : IMessage =>
        Start(send, typeof(TReply).Name, reply => replied?.Invoke((TReply)reply), released);

    /// <summary>For one of several that ask the same at once, each with a lock of its own: it goes on waiting for its own reply.</summary>
    public bool SendAmongOthers<TReply>(IMessage request, Predicate<TReply> isOwn, Action<TReply> replied) where TReply : IMessage =>
        Start(() => Shortcuts.Send(request), typeof(TReply).Name, reply => replied((TReply)reply), null,
            reply => isOwn((TReply)reply));

    /// <summary>
    /// For what may be done as fast as the player taps: runs the action at once, or after the replies to those before it.
    /// </summary>
    /// <param name="action">Sends a request. If it does not, what came after it is dropped: the player has been asked or told something.</param>
    /// <param name="isWanted">Asked in its turn; false passes the action over.</param>
    public void InTurn(Action action, Func<bool>? isWanted = null)
    {
        m_next.Enqueue((action, isWanted));
        TakeTurn();
    }

    /// <summary>Stops waiting, and calls nobody.</summary>
    public void Release()
    {
        if (m_waiter != null)
            AppFacade.GetInstance().RemoveMediator(m_waiter.MediatorName);
        m_timeOut?.Cancel();
        m_mark?.End();
        (m_waiter, m_timeOut, m_mark, m_next) = (null, null, null, []);
    }

    private static string ReplyNameOf(IMessage request) =>
        ProtobufFactory.Instance.GetMessageData(ProtobufFactory.Instance.GetMessageTypeId(request.GetType()) + 1)?.Name
        ?? throw new ArgumentException($"{request.Descriptor.Name} has no reply with the next id.", nameof(request));

    private bool Start(Action send, string replyName, Action<object>? replied, Action? released, Predicate<object>? isOwn = null)
    {
        if (IsHeld)
        {
            // What the player has agreed to is no second tap. Should it be left out, he would believe that it is done.
            if (Alert.IsBeingAnswered)
                m_next.Enqueue((() => Start(send, replyName, replied, released, isOwn), null));
            return Alert.IsBeingAnswered;
        }

        void End(object? reply)
        {
            var next = reply == null ? [] : m_next;
            Release();

            // A window that closes with the reply drops it.
            m_next = next;
            if (reply != null)
                replied?.Invoke(reply);
            released?.Invoke();
            TakeTurn();
        }

        m_mark = WaitingMark.ForTap();
        AppFacade.GetInstance().RegisterMediator(m_waiter = new Waiter(replyName, isOwn, End, isTapped: m_mark != null || m_isInTurn));
        m_timeOut = Timer.Start(TimeOutSeconds, () => End(null), realTime: true);
        send();
        return true;
    }

    private void TakeTurn()
    {
        while (!IsHeld && m_next.TryDequeue(out var next))
        {
            if (next.IsWanted?.Invoke() == false)
                continue;

            m_isInTurn = true;
            next.Act();
            m_isInTurn = false;
            if (!IsHeld)
                m_next.Clear();
        }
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
