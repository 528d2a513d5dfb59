namespace Client;

/// <summary>The account's profile and the routes that are bound to it.</summary>
internal static class AccountBinding
{
    private const string CancelledTooOftenCode = "111405";

    private static TessivLogin Login => TessivLogin.shareInstance();

    public static void LoadProfile()
    {
        Login.setLoginDelegate(AccountQuestions.OnExpiredInGame);
        TessivAccountManagementGuideline.shareInstance().loadUserFromServerOrCache((error, _) =>
        {
            if (error.isNone())
                Notify(CmdConstant.LoadAccountProfileFinished);
        });
    }

    public static void Bind(TessivLoginType type)
    {
        Login.setLoginDelegate(AccountQuestions.OnExpiredInGame);
        if (type == TessivLoginType.GAMECENTER)
            Login.BindToGameCenter(OnBound);
        else if (type == TessivLoginType.Tessiv_PASSPORT)
            Login.BindToTessivPassport(OnBound);
    }

    private static void OnBound(TessivException? error, string? userId)
    {
        if (error == null)
        {
            if (userId == null)
                AccountQuestions.Toast(Text(100126));
        }
        else if (error.isOccurred())
        {
            ShowBindingFailure(error, userId);
        }
        else if (error.isNone())
        {
            AccountQuestions.Toast(Text(100110));
            Notify(CmdConstant.BindindAccountFinished);
        }
    }

    /// <param name="error">What the platform has reported.</param>
    /// <param name="owner">The account that the route is bound to already, if that is the reason.</param>
    private static void ShowBindingFailure(TessivException error, string? owner)
    {
        if (!string.IsNullOrEmpty(owner))
        {
            AccountQuestions.Boxes.ShowMsgBox(Text(100117, owner), Text(100134), Alert.DefaultRightText());
            return;
        }

        CoreUtils.logService.Info($"{error}", Color.Red);
        if (error.getCode() == CancelledTooOftenCode)
            AccountQuestions.Toast("多次取消登陆，需要到账号中心去登陆GameCenter！");
        if (error.getCode() != LoginCommand.CancelledCode)
            AccountQuestions.Toast(Text(100125, error.getCode()));
    }
}
