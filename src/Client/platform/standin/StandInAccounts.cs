namespace Client;

/// <summary>The accounts of this installation and the current session. What cannot be done throws an <see cref="SdkRefusal"/>.</summary>
internal sealed class StandInAccounts(StandInSdk sdk) : StandInService
{
    public SdkSession? CurrentSession { get; private set; }

    public SdkListener? LoginDelegate { get; set; }

    /// <summary>The account of the current session, as it is stored now.</summary>
    public StoredAccount CurrentAccount =>
        sdk.Store.State.FindAccount(CurrentSession?.TessivId) ?? throw new SdkRefusal(SdkError.NoSession);

    /// <summary>The identity of this device.</summary>
    public StoredBinding Guest => sdk.Store.DeviceId is { Length: > 0 } id
        ? new StoredBinding { Platform = ThirdAccountPlatformType.GUEST, Key = id }
        : throw new SdkRefusal(new SdkError(TessivSDKConstant.ErrorCode.StorageFailed, $"{sdk.Store.FilePath} cannot be used"));

    /// <summary>The automatic login: the last session, or else the guest of this device, who is created if need be.</summary>
    public void Start(SdkListener listener) => sdk.Answer(SdkRequest.AutoLogin, listener, "onLoginFinished", () =>
    {
        var state = sdk.Store.State;
        TellOfDamage();
        if (state.Session is not { } last || state.FindAccount(last.UserId) is not { } account)
            return Login(Guest, create: true);

        CurrentSession = new SdkSession(account, last.Platform) { IsSessionExpired = last.IsExpired };
        RefuseBanned(account);
        RefuseExpired(LoginDelegate);
        return CurrentSession;
    });

    public void InvalidateCurrentSession()
    {
        CurrentSession?.IsSessionExpired = true;
        try
        {
            sdk.Store.Change(state => state.Session?.IsExpired = true);
        }
        catch (SdkRefusal refusal)
        {
            Log.Warning($"The end of the session was not stored: {refusal.Message}");
        }
    }

    public StoredAccount? FindOwner(StoredBinding identity) => sdk.Store.State.FindOwner(identity.Platform, identity.Key);

    /// <summary>Opens a session for an identity that the caller has verified.</summary>
    public SdkSession Login(StoredBinding identity, bool create)
    {
        StoredAccount? account = null;
        sdk.Store.Change(state =>
        {
            account = state.FindOwner(identity.Platform, identity.Key);
            if (account == null)
            {
                account = create ? StoredAccount.Create(identity) : throw new SdkRefusal(SdkError.InvalidInput);
                state.Accounts.Add(account);
            }

            RefuseBanned(account);
            state.Session = new StoredSession { UserId = account.Id, Platform = identity.Platform };
        });
        return CurrentSession = new SdkSession(account!, identity.Platform);
    }

    /// <summary>An account has one identity on each platform, and an identity one account.</summary>
    public void Bind(StoredBinding identity) => ChangeCurrent(account =>
    {
        if (FindOwner(identity) != null || account.FindBinding(identity.Platform) != null)
            throw new SdkRefusal(SdkError.AlreadyBound);
        account.Bindings.Add(identity);
    });

    public void ChangeCurrent(Action<StoredAccount> change)
    {
        sdk.Store.Change(state => change(state.FindAccount(CurrentSession?.TessivId) ?? throw new SdkRefusal(SdkError.NoSession)));
        CurrentSession!.Account = CurrentAccount;
    }

    /// <summary>An expired session is reported to the delegate; the request itself then ends as cancelled.</summary>
    public void RefuseExpired(SdkListener? sessionDelegate)
    {
        if (CurrentSession is not { IsSessionExpired: true })
            return;

        sessionDelegate?.Receive("onSessionExpired", CurrentSession);
        throw new SdkRefusal(SdkError.Cancelled);
    }

    // Without a word the player would take the new account for the loss of all progress.
    private void TellOfDamage()
    {
        if (sdk.Store.SetAside is not { } kept)
            return;

        sdk.Store.SetAside = null;
        var message = Text(1906021, kept);
        TessivSDKUtils.shareInstance().ShowMsgBox(message, Alert.DefaultTitle(), Alert.DefaultRightText());
    }

    private void RefuseBanned(StoredAccount account)
    {
        if (sdk.Switches.Banned.Overlaps(["*", account.Id]))
            throw new SdkRefusal(SdkError.Banned);
    }
}

/// <summary>The SDK's session object.</summary>
internal sealed class SdkSession(StoredAccount account, string platform) : ISdkObject
{
    public StoredAccount Account { get; set; } = account;

    public string Platform => platform;

    public string TessivId => Account.Id;

    public string Accesskey => Account.AccessKey;

    public SdkConstant LoginType => SdkConstant.Of(ThirdAccountPlatformType.ToLoginType(platform));

    public bool IsHasBind => Account.Bindings.Exists(binding => binding.Platform != ThirdAccountPlatformType.GUEST);

    public string? ThirdPlatformId => platform == ThirdAccountPlatformType.GUEST ? null : Account.FindBinding(platform)?.Key;

    public string ThirdPlatformAccessKey => "";

    public bool IsSessionExpired { get; set; }
}
