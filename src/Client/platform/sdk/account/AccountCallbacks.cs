namespace Client;

/// <summary>The end of a login or switch. Both are null when an outside service gave no token; a failed check gives no session.</summary>
public delegate void LoginCallback(TessivException? error, TessivSession? session);

/// <summary>The end of a binding; with an error, the user who has that identity already. Both are null when no token came.</summary>
public delegate void BindCallback(TessivException? error, string? userId);

/// <summary>Whether an identity has an account, and which.</summary>
public delegate void CandidateCallback(TessivException error, bool hasBound, string userId);

/// <summary>Asks whether a login may go on. If the reply is false or never comes, the login's callback is not called.</summary>
public delegate void CheckStateBox(string userId, AccountState state, TessivLoginType loginType, CheckStateReturn reply);

/// <summary>The answer to a <see cref="CheckStateBox"/>.</summary>
public delegate void CheckStateReturn(bool bSure);

/// <summary>Any of the scenes' listener interfaces: all of them have the one method "onComplete".</summary>
internal sealed class SceneListener(string interfaceName, Delegate? callback)
    : SdkListener($"com.tessiv.sdk.accountmanagementguideline.{interfaceName}", ("onComplete", callback));
