namespace Client;

/// <summary>The SDK's account management. It is both hubs of scenes too.</summary>
internal sealed class StandInGuideline(StandInSdk sdk) : StandInService
{
    private Profile? m_profile;

    public SdkListener? AccountManagementGuidelineDelegate { get; set; }

    public ISdkObject? CompatProxy { get; set; }

    /// <summary>Null after another login, whose bindings it would not follow.</summary>
    public ISdkObject? UserProfile => m_profile?.Session == sdk.Accounts.CurrentSession ? m_profile : null;

    public ISdkObject GuestLoginScene => new StandInGuestScene(sdk);

    public ISdkObject ThirdPartyAccountLoginScene => new StandInExternalScene(sdk, this);

    public ISdkObject ThirdPartyAccountBindingScene => ThirdPartyAccountLoginScene;

    public ISdkObject TessivPassportLoginScene => new StandInPassportScene(sdk, this);

    public ISdkObject TessivPassportBindingScene => TessivPassportLoginScene;

    public ISdkObject GetAccountLoginScene(ISdkObject? application) => this;

    public ISdkObject GetAccountBindScene(ISdkObject? application) => this;

    /// <summary>The stand-in's texts are the game's, so the key is a text id.</summary>
    public string LocalStringByKey(ISdkObject? activity, string key) => int.TryParse(key, out var id) ? Text(id) : key;

    public void LoadUser(SdkListener listener) => sdk.Answer(SdkRequest.LoadUser, listener, "onComplete", () =>
    {
        sdk.Accounts.RefuseExpired(AccountManagementGuidelineDelegate);
        return m_profile = new Profile(sdk.Accounts.CurrentSession ?? throw new SdkRefusal(SdkError.NoSession));
    });

    /// <summary>Answers with the error and, if the identity belongs to another account, that account's id.</summary>
    public void Bind(Func<StoredBinding> verify, SdkListener listener)
    {
        string? ownerId = null;
        var (error, _) = sdk.Serve(SdkRequest.Bind, () =>
        {
            sdk.Accounts.RefuseExpired(AccountManagementGuidelineDelegate);
            var identity = verify();
            ownerId = sdk.Accounts.FindOwner(identity)?.Id;
            sdk.Accounts.Bind(identity);
            return identity;
        });
        listener.Receive("onComplete", error, ownerId);
    }

    // It reads through the session, so that a new binding shows without another load.
    private sealed class Profile(SdkSession session) : ISdkObject
    {
        public SdkSession Session => session;

        public string TessivID => session.TessivId;

        public string LoginType => session.Platform;

        public SdkList BindingProfiles =>
            [.. session.Account.Bindings.Select(binding => new Binding(binding.Platform, binding.Key, binding.DisplayName))];
    }

    private sealed record Binding(string Type, string Key, string DisplayName, bool IsHasBound = true) : ISdkObject;
}
