namespace Client;

/// <summary>Login and binding by name and password. A name that nobody has yet is registered with the password that comes with it.</summary>
internal sealed class StandInPassportScene(StandInSdk sdk, StandInGuideline guideline) : ISdkObject
{
    public const int LongestName = 32;

    private const string Platform = ThirdAccountPlatformType.TESSIVACCOUNT;

    public SdkConstant? Behavior { get; set; }

    public void CheckCandidate(ISdkObject? activity, SdkListener listener) => Ask(entry =>
        sdk.Answer(SdkRequest.CheckCandidate, listener, "onComplete", () =>
        {
            var identity = Verify(entry);
            var owner = sdk.Accounts.FindOwner(identity);
            return new CheckResult(owner != null, owner?.Id, new StandInLoginSteps(sdk, () => StillTheSame(identity)));
        }));

    public void Bind(ISdkObject? activity, SdkListener listener) => Ask(entry => guideline.Bind(() => Verify(entry), listener));

    /// <summary>Gets null if the player gives up.</summary>
    private void Ask(Action<PassportEntry?> onEntry) => onEntry(sdk.Switches.Passport);

    private StoredBinding Verify(PassportEntry? entry)
    {
        if (entry == null)
            throw new SdkRefusal(SdkError.Cancelled);

        var name = entry.Name.Trim();
        var key = name.ToLowerInvariant();
        if (FindRegistered(key) is { } known)
            return known.Password?.Matches(entry.Password) == true ? known : throw new SdkRefusal(SdkError.WrongPassword);
        if (name.Length is 0 or > LongestName || TessivSDKUtils.FindPasswordFault(entry.Password, entry.Password) != null)
            throw new SdkRefusal(SdkError.InvalidInput);
        return new StoredBinding { Platform = Platform, Key = key, DisplayName = name, Password = PasswordHash.Of(entry.Password) };
    }

    // A name that was free at the check may have been registered since, with another password.
    private StoredBinding StillTheSame(StoredBinding identity) =>
        FindRegistered(identity.Key)?.Password is { } stored && !stored.Hash.SequenceEqual(identity.Password!.Hash)
            ? throw new SdkRefusal(SdkError.WrongPassword)
            : identity;

    private StoredBinding? FindRegistered(string key) => sdk.Store.State.FindOwner(Platform, key)?.FindBinding(Platform);

    private sealed record CheckResult(bool IsHasBound, string? TessivId, ISdkObject Context) : ISdkObject;
}
