namespace Client;

/// <summary>The routes into an account, in the SDK's order.</summary>
public enum TessivLoginType
{
    NONE,
    GUEST,
    GOOGLE_PLAY,
    Tessiv,
    Email,
    FACEBOOK,
    PHONE_NO,
    WECHAT,
    AMAZON,
    VK,
    TWITTER,
    LINE,
    INSTAGRAM,
    Tessiv_PASSPORT,
    GAMECENTER,
}

/// <summary>Whether an account is the guest account of this device, of another one, or of none.</summary>
public enum GuestBindState
{
    NONE,
    BIND_CURRENT_DEVICE,
    BIND_NO_CURRENT_DEVICE,
}

/// <summary>What going on with a login would do.</summary>
public enum AccountState
{
    CreateAccount,
    ChangeAccount,
}

/// <summary>Whether an identity can still be bound.</summary>
public enum TessivCandidateState
{
    AVALIABLE,
    AVALIABLE_BOUND_IN_OTHER_GAME,
    UNAVAIABLE,
}
