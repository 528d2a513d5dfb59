/*
 * Compares the agreement version in the switches with the version stored on the current account,
 * and answers with a status and, where the player is to be asked, the file to sign. Status
 * requests meet in Inform, which has CurrentStatus choose the case. Signing stores a version and
 * terminating stores 0, both through ChangeCurrent, so they need a session.
 */
namespace Client;

/// <summary>The terms of service and the privacy policy, signed once by each account. It is both of its controllers too.</summary>
internal sealed class StandInAgreements(StandInSdk sdk) : ISdkObject
{
    public ISdkObject Signing => this;

    public ISdkObject Termination => new Terminator(sdk, this);

    private int Version => sdk.Switches.AgreementVersion;

    public void RequestStatus(SdkListener listener) => Inform(listener, mayAsk: true);

    /// <summary>
    /// If the agreement can wait, an outstanding one is answered as ShouldRenewButPostponed and
    /// without a file.
    /// </summary>
    public void InformAsap(SdkListener listener) => Inform(listener, mayAsk: !sdk.Switches.AgreementCanWait);

    public void InformKindly(SdkListener listener) => Inform(listener, mayAsk: true);

    public void InformMatches(string match, SdkListener listener) => Inform(listener, mayAsk: true);

    public void RequestAssignedAgreements(SdkListener listener) =>
        sdk.Answer(SdkRequest.AssignedAgreements, listener, "onResponse", CurrentFile);

    /// <summary>
    /// Stores the version of the file handed in, not the current one, so a file from before a
    /// version change leaves the account due for renewal. A null file ends the change as
    /// InvalidInput.
    /// </summary>
    public void Sign(AgreementFile? file, SdkListener listener) => sdk.Acknowledge(SdkRequest.Sign, listener, "onSigned", () =>
        sdk.Accounts.ChangeCurrent(account =>
            account.SignedAgreementVersion = file?.Version ?? throw new SdkRefusal(SdkError.InvalidInput)));

    private void Inform(SdkListener listener, bool mayAsk)
    {
        // Serve gives no status when the request fails, and only then is its error passed on. A
        // success carries SdkError.None instead of null.
        var (error, status) = sdk.Serve(SdkRequest.AgreementStatus, () => CurrentStatus(mayAsk));
        listener.Receive("onResponse", status == null ? error : SdkError.None, status);
    }

    private Status CurrentStatus(bool mayAsk)
    {
        // The session is checked before CurrentAccount is read, because that property throws
        // NoSession without one. Version 0 means there is nothing to sign.
        if (Version == 0 || sdk.Accounts.CurrentSession == null)
            return new Status(TessivAgreementSigningStatusValue.NotNeedRequest, null);
        // With Version 3, an account that signed 3 is done, while one that signed 2, or holds 0,
        // goes on to the renewal cases.
        if (sdk.Accounts.CurrentAccount.SignedAgreementVersion >= Version)
            return new Status(TessivAgreementSigningStatusValue.Signed, null);
        return mayAsk
            ? new Status(TessivAgreementSigningStatusValue.ShouldRenew, CurrentFile())
            : new Status(TessivAgreementSigningStatusValue.ShouldRenewButPostponed, null);
    }

    private AgreementFile CurrentFile() => new(
        Version,
        [
            Describe(TessivAgreementType.TermsOfService, Text(1906005), LocalPages.Terms),
            Describe(TessivAgreementType.PrivacyPolicy, Text(1906006), LocalPages.Privacy),
        ],
        Text(1906001), Text(1906002), Text(1906003), Text(1906004));

    private Agreement Describe(TessivAgreementType type, string name, string page) =>
        new((int)type, (int)type, name, name, $"{Version}.0", Version, StandInUrls.Page(page));

    internal sealed record AgreementFile(
        int Version, SdkList Agreements, string LocalizedTitle, string LocalizedCaption, string LocalizedActionSign,
        string LocalizedActionRefuse) : ISdkObject;

    private sealed record Agreement(int Id, int Type, string Title, string LocalizedName, string Version, int InnerVersion, string Url)
        : ISdkObject;

    private sealed record TerminationAlert(
        string LocalizedTitle, string LocalizedCaption, string LocalizedActionTerminate, string LocalizedActionDismiss) : ISdkObject;

    private sealed class Status(TessivAgreementSigningStatusValue value, AgreementFile? file) : ISdkObject
    {
        public int TessivAgreementSigningStatusValue => (int)value;

        public AgreementFile? PrepareFileToBeSigned(SdkList excluded) => file;
    }

    private sealed class Terminator(StandInSdk sdk, StandInAgreements agreements) : ISdkObject
    {
        public void RequestAssignedAgreements(SdkListener listener)
        {
            // An account at version 0 yields a null file without an error. The alert follows the
            // file, so the listener gets null for both then, as it does on a failure.
            var (error, file) = sdk.Serve(
                SdkRequest.AssignedAgreements,
                () => sdk.Accounts.CurrentAccount.SignedAgreementVersion > 0 ? agreements.CurrentFile() : null);
            var alert = file == null ? null : new TerminationAlert(Text(1906007), Text(1906008), Text(1906004), Text(1906009));
            listener.Receive("onResponse", error, file, alert);
        }

        /// <summary>
        /// Version 0 is below any positive agreement version, so the next status request finds the
        /// account unsigned again.
        /// </summary>
        public void Terminate(SdkListener listener) => sdk.Acknowledge(SdkRequest.Terminate, listener, "onResponse", () =>
            sdk.Accounts.ChangeCurrent(account => account.SignedAgreementVersion = 0));
    }
}
