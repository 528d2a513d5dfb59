using Engine.UI;
using Google.Protobuf;
using Protocol;

namespace Client;

/// <summary>The base of a window's mediator, which is registered under the name of its class while the window exists.</summary>
/// <param name="viewComponent">The window.</param>
/// <param name="sibling">The view of another window that sells the same: what is under way in either comes first in both.</param>
public abstract class WindowMediator<TView>(SceneObject viewComponent, Type? sibling = null)
    : GameMediator(null, viewComponent) where TView : GameView
{
    /// <summary>Set before <see cref="GameMediator.OnRegister"/>, with its widgets bound and its data in place.</summary>
    public TView view = null!;

    private readonly SceneObject m_root = viewComponent;
    private readonly RequestLock m_lock = new(AppFacade.GetInstance().LeftOrders.GetValueOrDefault(sibling ?? typeof(TView)));

    /// <summary>Whether a <see cref="Request"/> still waits for its reply.</summary>
    protected bool IsWaiting => m_lock.IsHeld;

    /// <summary>Whether the player has ordered something else too, which waits its turn.</summary>
    protected bool HasNextOrder => m_lock.HasNext;

    /// <summary>Whoever no longer sees an order gets nothing more for it.</summary>
    public override void CloseAniStart()
    {
        base.CloseAniStart();
        m_lock.Forget();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        if (CoreUtils.IsClearCore)
        {
            m_lock.Release();
            return;
        }

        m_lock.Forget();
        m_lock.Leave();
        if (m_lock.IsHeld)
            AppFacade.GetInstance().LeftOrders[sibling ?? typeof(TView)] = m_lock;
    }

    /// <summary>Closes this window, whichever of the registry's records has opened it.</summary>
    protected void Close() => view.info?.Close();

    /// <summary>For a button that closes the window and then goes on elsewhere.</summary>
    protected Action AfterClosing(Action action) => () =>
    {
        Close();
        action();
    };

    /// <summary>What the window was opened with. Integers and enums convert as a notification's body does.</summary>
    protected T OpenData<T>() => new Notification(MediatorName, view.data).BodyAs<T>();

    /// <summary>For a window that can be opened without data.</summary>
    protected T OpenData<T>(T fallback) => new Notification(MediatorName, view.data).TryGetBody<T>(out var data) ? data : fallback;

    /// <summary>Runs the action after each period until the window goes.</summary>
    protected Timer Every(double seconds, Action action) => Timer.Start(seconds, action, looped: true, realTime: true, owner: m_root);

    /// <summary>Runs the action once, unless the window goes first.</summary>
    protected Timer After(double seconds, Action action) => Timer.Start(seconds, action, realTime: true, owner: m_root);

    /// <summary>
    /// Draws news as soon as no order waits for its reply: most of it is what the order has changed, and a window that goes with the reply keeps
    /// the face that it had.
    /// </summary>
    protected void Redraw(Action draw)
    {
        if (IsWaiting)
            After(0, () => Redraw(draw));
        else if (view.info?.IsClosing != true)
            draw();
    }

    /// <inheritdoc cref="WidgetExtensions.CountDownTo"/>
    protected void Countdown(Text label, long endTime, Action? done = null, Func<long, string>? format = null) =>
        label.CountDownTo(endTime, done, format);

    /// <summary>For a button that uses one piece of an item at each tap, as long as one is left.</summary>
    /// <param name="itemId">The item.</param>
    /// <param name="use">Uses one.</param>
    /// <param name="isUseful">False once the pieces before it have done all there was to do.</param>
    protected Action PieceByPiece(int itemId, Action use, Func<bool>? isUseful = null) =>
        () => m_lock.InTurn(
            use, isWanted: () => Proxy<BagProxy>().GetItemNum(itemId) > 0 && isUseful?.Invoke() != false, order: itemId, countsEach: true);

    /// <summary>For a button that buys one more of the same, at the same price, with each tap. A double tap is one.</summary>
    /// <param name="thing">What is bought.</param>
    /// <param name="buy">Sends the request.</param>
    /// <param name="count">A number that the player has entered is bought once, also over a slow line.</param>
    protected Action OneMore(object thing, Action buy, long count = 1) => () =>
        Tap.Once(() => m_lock.InTurn(buy, order: thing, countsEach: count == 1));

    /// <summary>
    /// Before <see cref="OneMore"/>, and before any question: whether the window that was open before is still buying this. The tapped control
    /// then shows so.
    /// </summary>
    protected bool ShowLeft(object thing) => m_lock.ShowLeft(thing);

    /// <summary>
    /// For a button whose price, use or question hangs on the orders before it: all that it does is done in its turn. A second tap on the same
    /// thing counts once.
    /// </summary>
    /// <param name="thing">What is ordered, and for what: by this the next window of the kind knows what is still under way.</param>
    /// <param name="order">Asks, or sends the request.</param>
    /// <param name="isWanted">Asked in its turn; false if the orders before it have done this, too.</param>
    protected Action InTurn(object thing, Action order, Func<bool>? isWanted = null) => () => m_lock.InTurn(order, isWanted, thing);

    /// <inheritdoc cref="RequestLock.OneOf"/>
    protected void OneOf(SceneObject[] orders, object? thing = null) => m_lock.OneOf(orders, thing);

    /// <inheritdoc cref="RequestLock.Send(IMessage, Action?)"/>
    protected bool Request(IMessage request, Action? released = null) => m_lock.Send(request, released);

    /// <inheritdoc cref="RequestLock.Send{TReply}(IMessage, Action{TReply}, Action?, Action{TReply}?)"/>
    protected bool Request<TReply>(
        IMessage request, Action<TReply> replied, Action? released = null, Action<TReply>? missed = null) where TReply : IMessage =>
        m_lock.Send(request, replied, released, missed);

    /// <inheritdoc cref="RequestLock.Send{TReply}(Action, Action{TReply}?, Action?, Action{TReply}?)"/>
    protected bool Request<TReply>(Action send, Action<TReply>? replied = null, Action<TReply>? missed = null) where TReply : IMessage =>
        m_lock.Send(send, replied, missed: missed);

    /// <summary>
    /// For the order that the window was opened for. Over a slow line the player sees it wait, and cannot give it twice. If it is refused, the
    /// window stays, with all that has been entered.
    /// </summary>
    protected void RequestAndClose<TReply>(Action send) where TReply : IMessage, IReply
    {
        var isRefused = false;
        m_lock.Send<TReply>(send, reply => isRefused = reply.ErrorCode != 0, () =>
        {
            if (!isRefused)
                Close();
        });
    }
}
