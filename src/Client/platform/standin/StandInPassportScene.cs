namespace Client;

/// <summary>Login and binding by name and password. A new name is registered with the password that comes with it.</summary>
internal sealed class StandInPassportScene(StandInSdk sdk, StandInGuideline guideline) : ISdkObject
{
    public SdkConstant? Behavior { get; set; }

    public void CheckCandidate(ISdkObject? activity, SdkListener listener) => sdk.Prompt.Ask(entry =>
        sdk.Answer(SdkRequest.CheckCandidate, listener, "onComplete", () =>
        {
            var identity = Verify(entry);
            var owner = sdk.Accounts.FindOwner(identity);
            return new CheckResult(owner != null, owner?.Id, new StandInLoginSteps(sdk, () => StillTheSame(identity)));
        }));

    public void Bind(ISdkObject? activity, SdkListener listener) => sdk.Prompt.Ask(entry => guideline.Bind(() => Verify(entry), listener));

    private StoredBinding Verify(PassportEntry? entry)
    {
        if (entry == null)
            throw new SdkRefusal(SdkError.Cancelled);

        if (sdk.Store.State.FindPassport(entry.Key) is { } known)
            return known.Password?.Matches(entry.Password) == true ? known : throw new SdkRefusal(SdkError.WrongPassword);
        if (entry.Key.Length is 0 or > PassportPrompt.LongestName
            || TessivSDKUtils.FindPasswordFault(entry.Password, entry.Password) != null)
            throw new SdkRefusal(SdkError.InvalidInput);
        return new StoredBinding
        {
            Platform = ThirdAccountPlatformType.TESSIVACCOUNT,
            Key = entry.Key,
            DisplayName = entry.Name.Trim(),
            Password = PasswordHash.Of(entry.Password),
        };
    }

    // A name that was free at the check may have been registered since, with another password.
    private StoredBinding StillTheSame(StoredBinding identity) =>
        sdk.Store.State.FindPassport(identity.Key)?.Password is { } stored && !stored.Hash.SequenceEqual(identity.Password!.Hash)
            ? throw new SdkRefusal(SdkError.WrongPassword)
            : identity;

    private sealed record CheckResult(bool IsHasBound, string? TessivId, ISdkObject Context) : ISdkObject;
}
