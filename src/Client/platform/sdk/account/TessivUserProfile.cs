namespace Client;

/// <summary>A user and the routes that are bound to the account.</summary>
public sealed class TessivUserProfile(ISdkObject? handle) : TessivObject(handle)
{
    private List<TessivUserBindingProfile>? m_users;

    public string getTessivID() => CallText("getTessivID");

    /// <summary>A platform name.</summary>
    public string getLoginType() => CallText("getLoginType");

    public TessivLoginType getLoginTypeEnum() => ThirdAccountPlatformType.ToLoginType(getLoginType());

    /// <summary>Refills one and the same list with every call.</summary>
    public List<TessivUserBindingProfile> getBindingProfiles()
    {
        m_users ??= [];
        m_users.Clear();
        m_users.AddRange(Elements(CallObject("getBindingProfiles")).Select(binding => new TessivUserBindingProfile(binding)));
        return m_users;
    }

    /// <summary>Looks in the list as it was last filled.</summary>
    public TessivUserBindingProfile? getBindingProfile(TessivLoginType type) =>
        (m_users ?? getBindingProfiles()).Find(binding => binding.getTypeEnum() == type);

    public GuestBindState getDeviceBindState() => TessivSDK.shareInstance().GetGuestBindState(this);
}

/// <summary>One route of an account.</summary>
public sealed class TessivUserBindingProfile(ISdkObject? handle) : TessivObject(handle)
{
    public string getType() => CallText("getType");

    public TessivLoginType getTypeEnum() => ThirdAccountPlatformType.ToLoginType(getType());

    /// <summary>Who the user is on that route; for a guest, the device id.</summary>
    public string getKey() => CallText("getKey");

    public bool isHasBound() => mObject.Call<bool>("isHasBound");

    public string getDisplayName() => CallText("getDisplayName");

    public override string ToString() => $"type:{getType()} name:{getDisplayName()} bind:{isHasBound()} key:{getKey()}";
}
