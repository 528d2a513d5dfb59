namespace Client;

/// <summary>
/// Plays the platform SDK inside the process, behind <see cref="SdkBridge"/>. It reaches no network: what it knows is in the player's
/// data folder, and what only a phone has is "not available". It answers every request once, on the calling thread.
/// </summary>
public sealed partial class StandInSdk
{
    private StandInSdk()
    {
        Store = new StandInStore(Path.Combine(AppFolders.Persistent, "platform"));
        Outside = new StandInOutside(this);
        Accounts = new StandInAccounts(this);
        Activity = new StandInActivity();
        Prompt = new PassportPrompt(this);
        m_classes = CreateClasses();
    }

    /// <summary>Made on first use, and again after the engine was reset.</summary>
    public static StandInSdk Current => SdkBridge.Shared(() => new StandInSdk());

    public StandInSwitches Switches
    {
        get => field ??= new StandInSwitches();
        set;
    }

    /// <summary>
    /// The payment gateway: grants the product (second) to the player (first) and says whether it did. Only a server in this process
    /// can be one. Without it every purchase is "not available".
    /// </summary>
    public Func<long, int, bool>? Purchased { get; set; }

    public StandInOutside Outside { get; }

    internal Func<List<PriceDefine>> Prices { get; set; } = () => CoreUtils.dataService.QueryRecords<PriceDefine>();

    internal StandInStore Store { get; }

    internal StandInAccounts Accounts { get; }

    internal StandInActivity Activity { get; }

    internal StandInScreenshots Screenshots { get; } = new();

    internal PassportPrompt Prompt { get; }

    internal StandInPayment.Configuration PaymentConfiguration { get; } = new();

    internal SdkConfiguration? Configuration { get; set; }

    /// <summary>Ends the stored session as the service does after a long absence. The game hears of it with its next request.</summary>
    public void ExpireSession() => Accounts.InvalidateCurrentSession();

    /// <summary>Does the work of a request and turns whatever stops it into the error of the answer.</summary>
    internal (SdkError? Error, T? Result) Serve<T>(SdkRequest request, Func<T?> work) where T : class
    {
        if (Switches.Failures.TryGetValue(request, out var code))
            return (new SdkError(code, $"{request} failed"), null);
        if (Switches.EmptyAnswers.Contains(request))
            return (null, null);

        try
        {
            return (null, work());
        }
        catch (SdkRefusal refusal)
        {
            return (refusal.Error, null);
        }
    }

    /// <summary>Serves a request whose listener takes the error and the result.</summary>
    internal void Answer(SdkRequest request, SdkListener listener, string method, Func<object?> work)
    {
        var (error, result) = Serve(request, work);
        listener.Receive(method, error, result);
    }

    /// <summary>Serves a request whose listener takes only the error.</summary>
    internal void Acknowledge(SdkRequest request, SdkListener listener, string method, Action work)
    {
        var (error, _) = Serve<object>(request, () =>
        {
            work();
            return null;
        });
        listener.Receive(method, error);
    }
}
