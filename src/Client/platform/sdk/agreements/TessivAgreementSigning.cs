/*
 * Leads from the agreement entry object to signing, termination and status requests. A request
 * passes a listener to the SDK, and the listener hands the answer to the callback. The usual path
 * asks for a status, through requestStatus or one of the controller's inform methods, takes the
 * file from prepareFileToBeSigned, and gives that file to sign on the entry object.
 */
namespace Client;

/// <summary>Where a player stands with the agreements.</summary>
public enum TessivAgreementSigningStatusValue
{
    /// <summary>
    /// The numbers match what getAgreeType returns and start at 1, so 0 has no name here.
    /// </summary>
    Signed = 1,
    ShouldRenew = 2,
    ShouldRenewButPostponed = 3,
    NotNeedRequest = 4,
}

/// <summary>The answer to a status request.</summary>
public delegate void AgreementStatusCallback(TessivException error, TessivAgreementSigningStatus status);

/// <summary>The entry to the SDK's legal agreements.</summary>
public sealed class TessivAgreementSigning(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>
    /// The package prefix of the listener names; a listener's name must match the SDK's interface.
    /// The termination controller builds its names from it too.
    /// </summary>
    internal const string Listeners = "com.tessiv.sdk.agreementsigning.listener";

    public TessivAgreementSigning() : this(SdkBridge.New("com.tessiv.sdk.agreementsigning.TessivAgreementSigning"))
    {
    }

    public TessivAgreementSigningController signing() => new(CallObject("signing"));

    public TessivAgreementTerminationController termination() => new(CallObject("termination"));

    public void requestStatus(AgreementStatusCallback? callback) =>
        mObject.Call("requestStatus", new TessivStatusRequestListener(callback));

    public void requestAssignedAgreements(Action<TessivException, TessivAssignedAgreements>? callback) =>
        mObject.Call("requestAssignedAgreements", new TessivAssignedAgreementsRequestListener(callback));

    /// <summary>
    /// The SDK gets the file's own handle, not the wrapper, so the file should be one that has a
    /// handle. The callback receives only an error object, with no new status.
    /// </summary>
    public void sign(TessivAgreementSigningFile file, Action<TessivException>? callback) =>
        mObject.Call("sign", file.GetObject(), new TessivSigningListener(callback));

    /// <summary>
    /// Internal, unlike the listeners below, because the signing controller uses it for its three
    /// inform methods.
    /// </summary>
    internal sealed class TessivStatusRequestListener(AgreementStatusCallback? callback)
        : SdkListener($"{Listeners}.TessivStatusRequestListener", ("onResponse", callback))
    {
        /// <summary>
        /// Adds a log line and then lets the base class deliver the answer; without the base call
        /// the callback would never run.
        /// </summary>
        public override void Receive(string method, params object?[] arguments)
        {
            Log.Info("TessivStatusRequestListener.onResponse");
            base.Receive(method, arguments);
        }
    }

    private sealed class TessivAssignedAgreementsRequestListener(Delegate? callback)
        : SdkListener($"{Listeners}.TessivAssignedAgreementsRequestListener", ("onResponse", callback));

    private sealed class TessivSigningListener(Delegate? callback)
        : SdkListener($"{Listeners}.TessivSigningListener", ("onSigned", callback));
}

/// <summary>Decides whether the player must be asked to sign: at once, when convenient, or on a named occasion.</summary>
public sealed class TessivAgreementSigningController(ISdkObject? handle) : TessivObject(handle)
{
    public void informAsap(AgreementStatusCallback? callback) => mObject.Call("informAsap", Listener(callback));

    public void informKindly(AgreementStatusCallback? callback) => mObject.Call("informKindly", Listener(callback));

    public void informMatches(string match, AgreementStatusCallback? callback) => mObject.Call("informMatches", match, Listener(callback));

    /// <summary>
    /// Makes a new listener for each request, so every answer goes to the callback of its own
    /// request.
    /// </summary>
    private static TessivAgreementSigning.TessivStatusRequestListener Listener(AgreementStatusCallback? callback) => new(callback);
}

/// <summary>Whether something is to be signed.</summary>
public sealed class TessivAgreementSigningStatus(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>A <see cref="TessivAgreementSigningStatusValue"/>.</summary>
    public int getAgreeType() => mObject.Call<int>("getTessivAgreementSigningStatusValue");

    /// <summary>
    /// The SDK method takes a list, and a new empty one is passed each time.
    /// </summary>
    public TessivAgreementSigningFile prepareFileToBeSigned() =>
        new(CallObject("prepareFileToBeSigned", SdkBridge.New("java.util.ArrayList")));
}
