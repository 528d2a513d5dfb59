/*
 * Handles withdrawal in two requests on one SDK controller. requestAssignedAgreements brings the
 * signed file and the alert texts to show to the player, and terminate then carries out the
 * withdrawal. The code does not enforce this order, so asking the player first is up to the
 * caller.
 */
namespace Client;

/// <summary>Lets the player take a signature back.</summary>
public sealed class TessivAgreementTerminationController(ISdkObject? handle) : TessivObject(handle)
{
    private const string Listeners = TessivAgreementSigning.Listeners;

    /// <summary>
    /// The callback's parameters follow the order of the SDK's answer: error, signed file, alert.
    /// </summary>
    public void requestAssignedAgreements(Action<TessivException, TessivAgreementSignedFile, TessivAgreementTerminationAlert>? callback) =>
        mObject.Call("requestAssignedAgreements", new TessivAssignedAgreementsRequestForTerminationListener(callback));

    /// <summary>
    /// Takes neither the file nor the alert; the SDK controller alone determines what is
    /// terminated.
    /// </summary>
    public void terminate(Action<TessivException>? callback) => mObject.Call("terminate", new TessivTerminateRequestListener(callback));

    private sealed class TessivAssignedAgreementsRequestForTerminationListener(Delegate? callback)
        : SdkListener($"{Listeners}.TessivAssignedAgreementsRequestForTerminationListener", ("onResponse", callback));

    /// <summary>
    /// Both listeners answer to onResponse, so the interface name is what tells them apart.
    /// </summary>
    private sealed class TessivTerminateRequestListener(Delegate? callback)
        : SdkListener($"{Listeners}.TessivTerminateRequestListener", ("onResponse", callback));
}

/// <summary>The texts of the question that comes before a termination.</summary>
public sealed class TessivAgreementTerminationAlert(ISdkObject? handle) : TessivObject(handle)
{
    public string getLocalizedActionDismiss() => CallText("getLocalizedActionDismiss");

    public string getLocalizedActionTerminate() => CallText("getLocalizedActionTerminate");

    public string getLocalizedCaption() => CallText("getLocalizedCaption");

    public string getLocalizedTitle() => CallText("getLocalizedTitle");

    /// <summary>
    /// Fetches the four texts from the SDK again on each call.
    /// </summary>
    public override string ToString() =>
        $"TessivAgreementTerminationAlert: dismiss: {getLocalizedActionDismiss()}\n"
        + $"TessivAgreementTerminationAlert: terminate: {getLocalizedActionTerminate()}\n"
        + $"TessivAgreementTerminationAlert: caption: {getLocalizedCaption()}\n"
        + $"TessivAgreementTerminationAlert: title: {getLocalizedTitle()}\n";
}
