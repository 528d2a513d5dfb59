/*
 * Reads single legal agreements from SDK handles; each getter asks the handle again and keeps
 * nothing. ListOf is the shared way to a list, used by the agreement files and by the assigned
 * agreements.
 */
namespace Client;

/// <summary>The kinds of legal agreement.</summary>
public enum TessivAgreementType
{
    /// <summary>
    /// The numbers are the codes that type() returns, so they must not be renumbered. ToString
    /// casts the code: 2 prints as PrivacyPolicy, and a code without a name, such as 7, prints as
    /// the number.
    /// </summary>
    TermsOfService = 1,
    PrivacyPolicy = 2,
    TermsOfSubscription = 3,
    LiquidationOfFunds = 101,
    CommercialTransactionLaw = 102,
}

/// <summary>One legal agreement.</summary>
public sealed class TessivAgreement(ISdkObject? handle) : TessivObject(handle)
{
    public int id() => mObject.Call<int>("getId");

    /// <summary>A <see cref="TessivAgreementType"/>.</summary>
    public int type() => mObject.Call<int>("getType");

    public string title() => CallText("getTitle");

    public string localizedName() => CallText("getLocalizedName");

    public string version() => CallText("getVersion");

    public string innerVersion() => $"{mObject.Call<int>("getInnerVersion")}";

    public string url() => CallText("getUrl");

    public override string ToString() =>
        $"TessivAgreement: id: {id()}\n"
        + $"TessivAgreement: type: {(TessivAgreementType)type()}\n"
        + $"TessivAgreement: title: {title()}\n"
        + $"TessivAgreement: localizedName: {localizedName()}\n"
        + $"TessivAgreement: version: {version()}\n"
        + $"TessivAgreement: innerVersion: {innerVersion()}\n"
        + $"TessivAgreement: url: {url()}\n";

    /// <summary>
    /// Works for a holder whose SDK object has getAgreements, and builds a new list with new
    /// wrappers on each call.
    /// </summary>
    internal static List<TessivAgreement> ListOf(TessivObject holder) =>
        [.. Elements(holder.GetObject().Call<ISdkObject>("getAgreements")).Select(agreement => new TessivAgreement(agreement))];
}
