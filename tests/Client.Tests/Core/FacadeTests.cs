/*
 * Pins down how a notification is delivered: the order of the receivers, what happens when they
 * change or throw during it, who holds a mediator's name and how a body is converted. Receivers
 * write into _calls, so the order of its entries is the order of the delivery. The last tests do
 * the same for mediators in the GlobalBehaviourManger host, whose OnUpdate is driven by Step.
 */
namespace Client.Tests;

public sealed class FacadeTests : ClientTest
{
    private readonly List<string> _calls = [];

    [Fact]
    public void TheCommandRunsFirstThenMediatorsInOrderThenSubViewsNewestFirst()
    {
        // The registrations run against the expected order, sub views first and the command last,
        // so the result can't come from the order of registration between the kinds.
        SubViewManager.Instance.AddListener(["Ping"], new SceneObject("old"), _ => _calls.Add("old view"));
        SubViewManager.Instance.AddListener(["Ping"], new SceneObject("new"), _ => _calls.Add("new view"));
        Facade.RegisterMediator(Noting("A"));
        Facade.RegisterMediator(Noting("B"));
        Facade.RegisterCommand("Ping", () => new NotingCommand(_calls));

        Facade.SendNotification("Ping");

        Assert.Equal(["command", "A", "B", "new view", "old view"], _calls);
    }

    [Fact]
    public void ChangesDuringADeliveryCountFromTheNextNotification()
    {
        // In the first delivery B is still called although A has just removed it, and C is not
        // called yet. In the second, A registers another C, which is refused because the name is
        // taken, so C is noted only once.
        Facade.RegisterMediator(new TestMediator("A", _ =>
        {
            Facade.RemoveMediator("B");
            Facade.RegisterMediator(Noting("C"));
        }, "Ping"));
        Facade.RegisterMediator(Noting("B"));

        Facade.SendNotification("Ping");
        Facade.SendNotification("Ping");

        Assert.Equal(["B", "C"], _calls);
    }

    [Fact]
    public void AnErrorReachesTheSenderAndEndsTheDelivery()
    {
        // The exception passes through SendNotification to the caller, and B, which comes after A,
        // is not reached.
        Facade.RegisterMediator(new TestMediator("A", _ => throw new TimeoutException(), "Ping"));
        Facade.RegisterMediator(Noting("B"));

        Assert.Throws<TimeoutException>(() => Facade.SendNotification("Ping"));
        Assert.Empty(_calls);
    }

    [Fact]
    public void ASecondViewOfOneClassNeitherTakesNorRemovesTheFirstOnesMediator()
    {
        var (first, second) = (Noting("Window"), Noting("Window"));
        var firstView = ViewBinder.Create(new SceneObject("first"));
        var secondView = ViewBinder.Create(new SceneObject("second"));
        // ViewComponent ties each mediator to its own view. Removing a view has to compare it,
        // because the name "Window" alone would lead to the first view's mediator.
        first.ViewComponent = firstView.Object;
        second.ViewComponent = secondView.Object;
        Facade.RegisterMediator(first);
        Facade.RegisterMediator(second);

        Facade.RemoveView(secondView);
        Assert.Same(first, Facade.RetrieveMediator("Window"));
        // The refused mediator never had its registration called.
        Assert.Equal(0, second.Registrations);

        Facade.RemoveView(firstView);
        Assert.False(Facade.HasMediator("Window"));
        Assert.Equal(1, first.Removals);
    }

    [Fact]
    public void ASubViewIsSilentWhileParkedAndOnceDestroyed()
    {
        var row = new SceneObject("row");
        // The listener is bound to the row object, so parking or destroying the row silences it
        // without an explicit removal.
        SubViewManager.Instance.AddListener(["Ping"], row, notification => _calls.Add(notification.BodyAs<string>()));

        row.Park(null);
        // A notification missed while parked is lost, not delivered after Unpark.
        Facade.SendNotification("Ping", "parked");
        row.Unpark();
        Facade.SendNotification("Ping", "back");
        row.Destroy();
        Facade.SendNotification("Ping", "destroyed");

        Assert.Equal(["back"], _calls);
    }

    [Fact]
    public void ABodyIsReadAsAnyIntegerOrEnumThatHoldsItsValue()
    {
        Assert.Equal(7L, new Notification("n", 7).BodyAs<long>());
        Assert.Equal(70, new Notification("n", LoadingProcessEvent.SwitchMainCity).BodyAs<int>());
        Assert.Equal(LoadingProcessEvent.Complete, new Notification("n", 100UL).BodyAs<LoadingProcessEvent>());
        // 2 to the power of 40 does not fit an int and must throw instead of being cut. The 1.5
        // below is refused because it is no integer, and a missing body makes TryGetBody return
        // false.
        Assert.Throws<InvalidCastException>(() => new Notification("n", 1L << 40).BodyAs<int>());
        Assert.Throws<InvalidCastException>(() => new Notification("n", 1.5).BodyAs<int>());
        Assert.False(new Notification("n").TryGetBody<int>(out _));
    }

    [Fact]
    public void AFailingGlobalMediatorSkipsThoseAfterItForThatFrameOnly()
    {
        var host = GlobalBehaviourManger.Instance;
        var failures = 1;
        // The first call throws while the argument is evaluated, so nothing is added. From the
        // second call on, failures is no longer above zero and "A" is noted.
        void FailOnce() => _calls.Add(failures-- > 0 ? throw new TimeoutException() : "A");
        host.AddGlobalMeditor(new TestMediator("A") { OnUpdate = FailOnce }, true);
        host.AddGlobalMeditor(new TestMediator("B") { OnUpdate = () => _calls.Add("B") }, true);
        // With false the mediator is held by the host but its OnUpdate is not called per frame, so
        // "C" must not appear.
        host.AddGlobalMeditor(new TestMediator("C") { OnUpdate = () => _calls.Add("C") }, false);

        // In the first frame A throws and B is skipped, in the second both run, which gives one
        // "A" and one "B".
        Step(2);

        Assert.Equal(["A", "B"], _calls);
        Assert.Contains("TimeoutException", Assert.Single(TakeExceptions()));
    }

    [Fact]
    public void TheHostRefusesASecondMediatorOfANameAndRemovesEachOnce()
    {
        var host = GlobalBehaviourManger.Instance;
        var first = host.AddGlobalMeditor(new TestMediator("A") { OnUpdate = () => _calls.Add("first") }, true);
        var second = new TestMediator("A") { OnUpdate = () => _calls.Add("second") };
        // The refusal must leave the first mediator in place, as the next step shows.
        Assert.Throws<InvalidOperationException>(() => host.AddGlobalMeditor(second, true));

        Step();
        host.RemoveAllGlobalMediator();
        // A step after the removal would add a second "first" if the host still updated the
        // mediator.
        Step();

        Assert.Equal(["first"], _calls);
        Assert.Equal(1, first.Removals);
        Assert.False(Facade.HasMediator("A"));
    }

    private TestMediator Noting(string name) => new(name, _ => _calls.Add(name), "Ping");

    private sealed class NotingCommand(List<string> calls) : GameCmd
    {
        public override void Execute(Notification notification) => calls.Add("command");
    }
}
