using Google.Protobuf;

namespace Client;

/// <summary>Sends requests and waits for the reply to them. A time-out and a reconnect end the wait too.</summary>
/// <param name="requests">What is sent.</param>
/// <param name="name">The message that answers it.</param>
/// <param name="isOwn">Tells it from replies to others, if those can come too.</param>
/// <param name="isTapped">The player waits for it, and not the game by itself.</param>
/// <param name="ended">Gets the reply, or null if it is lost.</param>
internal sealed class AwaitedReply(
    List<IMessage> requests, string name, Predicate<object>? isOwn, bool isTapped, Action<object?> ended)
    : GameMediator($"{nameof(AwaitedReply)} {++s_count}")
{
    private const int LinkLostText = 1930040;

    private static int s_count;

    private Timer? m_timeOut;

    /// <summary>The requests have gone out.</summary>
    public bool IsSent { get; private set; }

    /// <summary>Nobody waits any longer.</summary>
    public bool IsOver { get; private set; }

    public void Send()
    {
        IsSent = true;
        AppFacade.GetInstance().RegisterMediator(this);
        m_timeOut = Timer.Start(RequestLock.TimeOutSeconds, () => End(null), realTime: true);
        requests.ForEach(Shortcuts.Send);
    }

    public void Stop()
    {
        IsOver = true;
        AppFacade.GetInstance().RemoveMediator(MediatorName);
        m_timeOut?.Cancel();
    }

    // A delivery goes over a snapshot, so it can still arrive after an earlier listener has closed the window.
    public void End(object? reply)
    {
        if (!IsOver)
            ended(reply);
    }

    public override void OnRegister()
    {
    }

    public override void OnRemove()
    {
    }

    protected override void Listen()
    {
        OnRaw(name, reply =>
        {
            if (isOwn?.Invoke(reply.BodyAs<object>()) != false)
                End(reply.Body);
        });
        On(CmdConstant.NetWorkReconnecting, TellOfLoss);
        On([nameof(Protomsg.MsgGS2CLEnterGameReply), CmdConstant.ReloadGame], () => End(null));
    }

    /// <summary>
    /// Whether the server had heard the player before the link broke is seen only by what he has. He is told even if the window or the city,
    /// which heard of the break first, has released the lock.
    /// </summary>
    private void TellOfLoss()
    {
        if (isTapped)
            Tip.CreateTip(LinkLostText).Show();
    }
}
