namespace Client;

// The account's profile and the routes that are bound to it.
public sealed partial class LoginCommand
{
    private const string CancelledTooOftenCode = "111405";

    private void LoadProfile()
    {
        Login.setLoginDelegate(OnExpiredInGame);
        TessivAccountManagementGuideline.shareInstance().loadUserFromServerOrCache((error, _) =>
        {
            if (error.isNone())
                Notify(CmdConstant.LoadAccountProfileFinished);
        });
    }

    private void BindAccount(TessivLoginType type)
    {
        Login.setLoginDelegate(OnExpiredInGame);
        if (type == TessivLoginType.GAMECENTER)
            Login.BindToGameCenter(OnBound);
        else if (type == TessivLoginType.Tessiv_PASSPORT)
            Login.BindToTessivPassport(OnBound);
    }

    private void OnBound(TessivException? error, string? userId)
    {
        if (error == null)
        {
            if (userId == null)
                Toast(Text(100126));
        }
        else if (error.isOccurred())
        {
            ShowBindingFailure(error, userId);
        }
        else if (error.isNone())
        {
            Toast(Text(100110));
            Notify(CmdConstant.BindindAccountFinished);
        }
    }

    /// <param name="error">What the platform has reported.</param>
    /// <param name="owner">The account that the route is bound to already, if that is the reason.</param>
    private static void ShowBindingFailure(TessivException error, string? owner)
    {
        if (!string.IsNullOrEmpty(owner))
        {
            Boxes.ShowMsgBox(Text(100117, owner), Text(100134), Alert.DefaultRightText());
            return;
        }

        CoreUtils.logService.Info($"{error}", Color.Red);
        if (error.getCode() == CancelledTooOftenCode)
            Toast("多次取消登陆，需要到账号中心去登陆GameCenter！");
        if (error.getCode() != CancelledCode)
            Toast(Text(100125, error.getCode()));
    }
}
