namespace Client;

/// <summary>What the player is asked and told: before an account is made or changed, when a session expires, and about a ban.</summary>
internal static class AccountQuestions
{
    public static TessivSDKUtils Boxes => TessivSDKUtils.shareInstance();

    public static void TellSessionExpired(Action then) => Inform(Text(100072), then);

    public static void Inform(string text, Action then) =>
        Boxes.ShowMsgBox(text, Alert.DefaultTitle(), Alert.DefaultRightText(), _ => then());

    public static void Ask(string text, Action<bool> answer) =>
        Boxes.ShowMsgBox(text, Alert.DefaultTitle(), Alert.DefaultRightText(), Alert.DefaultLeftText(), answer);

    public static void Toast(string text)
    {
        if (text.Length > 0)
            Boxes.ShowToast(text);
    }

    public static void ConfirmLogin(string? userId, AccountState state, TessivLoginType type, CheckStateReturn reply)
    {
        if (state == AccountState.ChangeAccount)
            reply(true);
        else if (state == AccountState.CreateAccount)
            Ask(Text(type == TessivLoginType.GUEST ? 100074 : 100075), reply.Invoke);
    }

    /// <summary>Whoever leaves an account leaves the name of its lord, by which he will know it again.</summary>
    public static void ConfirmSwitch(string? userId, AccountState state, TessivLoginType type, CheckStateReturn reply)
    {
        const string Lord = "LordOf_";
        var current = TessivSession.currentSession;
        if (current.isValid() && Proxy<PlayerProxy>().PlayerName is { Length: > 0 } name)
            Preferences.SetString(Lord + current.getTessivId(), name);
        if (state != AccountState.ChangeAccount || !current.isValid())
            ConfirmLogin(userId, state, type, reply);
        else if (current.getLoginType() == type && current.getTessivId() == userId)
            Toast(Text(100120));
        else
            Ask(Text(100078, Preferences.GetString(Lord + userId) is { Length: > 0 } lord ? $"{lord} ({userId})" : userId), reply.Invoke);
    }

    private static void AskAboutBan(int confirmText, Action<bool> answer) => Boxes.ShowMsgBox(
        Text(100049), Alert.DefaultTitle(), Text(confirmText), Text(100146), answer);

    public static void OnExpiredInGame(TessivSession session)
    {
        Preferences.SetInt(LoginCommand.SessionExpiredKey, 1);
        TellSessionExpired(LoginCommand.Reload);
    }

    public static void ShowBan(LoginKind kind)
    {
        if (kind == LoginKind.Switch)
        {
            AskAboutBan(100036, confirmed =>
            {
                if (!confirmed)
                    CustomerService.Open();
            });
            return;
        }

        AskAboutBan(100111, confirmed =>
        {
            if (confirmed)
                LeaveBannedAccount(kind);
            else
                CustomerService.Open(_ => LeaveBannedAccount(kind));
        });
    }

    private static void LeaveBannedAccount(LoginKind kind)
    {
        if (kind == LoginKind.Login)
            LoginCommand.OpenLoginWindow(TessivSession.currentSession);
        else
            Notify(CmdConstant.ClearErrorAndReload);
    }
}
