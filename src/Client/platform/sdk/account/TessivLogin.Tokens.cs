/*
 * Gets a token from Facebook or Google Play and then spends it on a login or a binding. The public
 * Switch and Bind methods differ only in the listener and the flag they pass to LoginFacebook or
 * LoginGooglePlay. When a token arrives, UseToken sends it to SwitchByThirdAccount or
 * BindByThirdAccount; a failed fetch ends with nulls to the listeners.
 */
namespace Client;

// The routes that first fetch a token from an outside service.
public sealed partial class TessivLogin
{
    private static readonly string[] s_facebookPermissions = ["public_profile", "email", "user_friends"];

    public void SwitchToFacebook(LoginCallback? callback) => LoginFacebook(callback, null, false);

    public void BindToFacebook(BindCallback? callback) => LoginFacebook(null, callback, true);

    public void SwitchToGooglePlay(LoginCallback? callback) => LoginGooglePlay(callback, null, false);

    public void BindToGooglePlay(BindCallback? callback) => LoginGooglePlay(null, callback, true);

    public void LoginFacebook(LoginCallback? loginListener, BindCallback? bindListener, bool bBind)
    {
        IFacebook facebook = StandInSdk.Current.Outside;
        if (!facebook.IsInitialized)
        {
            // Initialization is asynchronous in form: the same call is repeated with the same
            // arguments from its callback and then passes the check above.
            facebook.Initialize(() => LoginFacebook(loginListener, bindListener, bBind));
            return;
        }

        facebook.LogOut();
        facebook.LogIn(s_facebookPermissions, result =>
        {
            if (FacebookWarning(result) is { } warning)
            {
                Log.Warning(warning);
                // Both listeners are told, but the Switch and Bind methods pass only one, so the
                // other call does nothing.
                loginListener?.Invoke(null, null);
                bindListener?.Invoke(null, null);
                return;
            }

            Log.Info($"LoginFacebook Success Response:\n{result!.MaskedRawResult}");
            // A null result has already produced a warning and returned, so the result can be read
            // here.
            UseToken(TessivLoginType.FACEBOOK, result.AccessToken, loginListener, bindListener, bBind);
        });
    }

    public void LoginGooglePlay(LoginCallback? loginListener, BindCallback? bindListener, bool bBind) =>
        TessivSDKUtils.shareInstance().FetchGooglePlayToken((succeeded, token) =>
        {
            if (succeeded)
            {
                UseToken(TessivLoginType.GOOGLE_PLAY, token, loginListener, bindListener, bBind);
                return;
            }

            Log.Warning("LoginGooglePlay Empty Response\n");
            bindListener?.Invoke(null, null);
            loginListener?.Invoke(null, null);
        });

    /// <summary>
    /// The arms are tried from the top: a result that has both an error text and Cancelled set is
    /// reported by its error.
    /// </summary>
    private static string? FacebookWarning(FacebookLoginResult? result) => result switch
    {
        null => "LoginFacebook Null Response\n",
        { Error.Length: > 0 } => $"LoginFacebook Error Response:\n{result.Error}",
        { Cancelled: true } => $"LoginFacebook Error Response:\n{result.MaskedRawResult}",
        { RawResult.Length: 0 } => "LoginFacebook Empty Response\n",
        _ => null,
    };

    private void UseToken(TessivLoginType type, string token, LoginCallback? loginListener, BindCallback? bindListener, bool bBind)
    {
        if (bBind)
            BindByThirdAccount(type, token, bindListener);
        else
            SwitchByThirdAccount(type, token, loginListener);
    }
}
