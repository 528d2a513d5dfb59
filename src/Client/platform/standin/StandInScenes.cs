using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>The steps of a login, for an identity that is verified anew in each of them.</summary>
internal class StandInLoginSteps(StandInSdk sdk, Func<StoredBinding> verify) : ISdkObject
{
    public void CheckCandidate(SdkListener listener)
    {
        var (error, owner) = sdk.Serve(SdkRequest.CheckCandidate, () => sdk.Accounts.FindOwner(verify()));
        listener.Receive("onComplete", error, owner != null, owner?.Id);
    }

    public void Login(SdkListener listener) =>
        sdk.Answer(SdkRequest.Login, listener, "onComplete", () => sdk.Accounts.Login(verify(), create: false));

    public void CreateAndLogin(SdkListener listener) =>
        sdk.Answer(SdkRequest.Login, listener, "onComplete", () => sdk.Accounts.Login(verify(), create: true));
}

/// <summary>The login as the guest of this device.</summary>
internal sealed class StandInGuestScene(StandInSdk sdk) : StandInLoginSteps(sdk, () => sdk.Accounts.Guest);

/// <summary>Login and binding by a token of an outside service. The only good token is that of the switches.</summary>
internal sealed class StandInExternalScene(StandInSdk sdk, StandInGuideline guideline) : ISdkObject
{
    public void CheckCandidate(SdkAuthorization profile, SdkListener listener) => Steps(profile).CheckCandidate(listener);

    public void Login(SdkAuthorization profile, SdkListener listener) => Steps(profile).Login(listener);

    public void CreateAndLogin(SdkAuthorization profile, SdkListener listener) => Steps(profile).CreateAndLogin(listener);

    public void Bind(SdkAuthorization profile, SdkListener listener) => guideline.Bind(() => Verify(profile), listener);

    private StandInLoginSteps Steps(SdkAuthorization profile) => new(sdk, () => Verify(profile));

    private StoredBinding Verify(SdkAuthorization profile)
    {
        if (profile.Platform.Length == 0 || profile.Token.Length == 0 || profile.Token != sdk.Switches.ExternalToken)
            throw new SdkRefusal(SdkError.NotAvailable);

        var key = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(profile.Token)))[..16];
        return new StoredBinding { Platform = profile.Platform, Key = key, DisplayName = profile.Platform };
    }
}
