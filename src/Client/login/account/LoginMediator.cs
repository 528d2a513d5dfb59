/*
 * Logs a developer in to a server picked from a local list, or hands a recorded file to whoever
 * plays it. InitData fills the name field and the drop-downs; BindUIEvent must come after it,
 * because it looks servers up in the dictionary filled there. A choice of server ends in
 * SelectServer(int), which keeps m_serverIP, the drop-down and the stored index in step. LogIn
 * checks the input, gives it to NetProxy, closes the window and then connects, while PlayRecord
 * closes the window and sends the path instead.
 */
using System.Globalization;
using System.Text.Json;

namespace Client;

/// <summary>The developers' login: any account at any listed server, without the platform; or the replay of recorded messages.</summary>
public sealed class LoginMediator(SceneObject go) : WindowMediator<LoginView>(go)
{
    private const string NameKey = "lastLoginName";
    private const string ServerKey = "serverindex";
    private const string DefaultServer = "dev";

    /// <summary>Each server's address by its name, in the order of the drop-down.</summary>
    private OrderedDictionary<string, string> m_serverNameIP = [];

    /// <summary>
    /// Stays empty until a server has been selected, which Objection takes as a reason to refuse
    /// the login.
    /// </summary>
    private string m_serverIP = "";
    private string m_lastLoginName = "";
    private LoginMode m_loginMode;

    private enum LoginMode
    {
        Normal,
        PlayRecord,
    }

    // Nothing but this window takes the login on.
    public override bool onMenuBackCallback() => true;

    protected override void InitData()
    {
        view.m_btn_login_GameButton.SetInteractable(true);
        ShowName(Preferences.GetString(NameKey, RandomName()));

        m_serverNameIP = ReadServers();
        view.m_dd_serverip_Dropdown.Options = [.. m_serverNameIP.Select(server => $"{server.Key} {server.Value}")];

        // The options are full paths, which PlayRecord passes on unchanged. They are sorted
        // because the enumeration itself promises no order.
        var records = Path.Combine(AppFolders.Temporary, "MsgRecord");
        if (Directory.Exists(records))
            view.m_dd_records_Dropdown.Options = [.. Directory.EnumerateFiles(records, "*", SearchOption.AllDirectories).Order()];
    }

    protected override void BindUIEvent()
    {
        view.m_btn_login_GameButton.OnClick(LogIn);
        view.m_btn_rmdname_GameButton.OnClick(() => ShowName(RandomName()));
        view.m_btn_dev_GameButton.OnClick(() => SelectServer("dev"));
        view.m_btn_alphaserver_GameButton.OnClick(() => SelectServer("alpha"));
        view.m_btn_predev_GameButton.OnClick(() => SelectServer("pre_dev"));
        view.m_btn_switch_GameButton.OnClick(SwitchPanel);

        // Nothing else than developer mode can play a record.
        view.m_btn_switch_GameButton.SetVisible(GameSettings.Current.DeveloperMode);
        view.m_btn_playrecord_GameButton.OnClick(PlayRecord);
        view.m_dd_serverip_Dropdown.ValueChanged.AddListener(SelectServer);

        // The stored index is checked against the list just read, since GetAt throws on an index
        // past the end: with three servers, 2 is restored but 3 leads to the default.
        var stored = Preferences.GetInt(ServerKey);
        if (stored > 0 && stored < m_serverNameIP.Count)
            SelectServer(stored);
        else
            SelectServer(DefaultServer);
    }

    private static string RandomName() => Dice.Range(1, 2_000_000).ToString(CultureInfo.InvariantCulture);

    private static OrderedDictionary<string, string> ReadServers()
    {
        // A missing or empty file gives an empty list. No name is then found in it, m_serverIP
        // stays empty and LogIn answers with an objection.
        if (CoreUtils.assetService.LoadFile(Path.Combine(AppFolders.Content, "serverAddress.json"), false) is not { Length: > 0 } bytes)
            return [];

        // The array is changed in place, so this must run before the same bytes are parsed.
        CoreUtils.Decrypt(bytes);
        try
        {
            // A file holding just the JSON literal null deserialises to null, hence the empty list
            // in its place.
            return JsonSerializer.Deserialize<OrderedDictionary<string, string>>(bytes) ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning($"The list of servers is unreadable: {error.Message}");
            return [];
        }
    }

    private void ShowName(string name) => view.m_ipt_username_GameInput.text = m_lastLoginName = name;

    private void SelectServer(string name)
    {
        // IndexOf gives -1 for a name that is not in the list, and the present selection then
        // stays as it is.
        if (m_serverNameIP.IndexOf(name) is >= 0 and var index)
            SelectServer(index);
    }

    private void SelectServer(int index)
    {
        // Set without notifying, because this method is itself the listener of ValueChanged and
        // would be run again. What is stored below is a position, so the order of the entries in
        // serverAddress.json matters.
        view.m_dd_serverip_Dropdown.SetValueWithoutNotify(index);
        m_serverIP = m_serverNameIP.GetAt(index).Value;
        Preferences.SetInt(ServerKey, index);
        Log.Info($"服务器ip index:{index}  {m_serverIP}");
    }

    private void SwitchPanel()
    {
        m_loginMode = m_loginMode == LoginMode.Normal ? LoginMode.PlayRecord : LoginMode.Normal;
        view.m_img_login_PolygonImage.SetVisible(m_loginMode == LoginMode.Normal);
        view.m_img_record_PolygonImage.SetVisible(m_loginMode == LoginMode.PlayRecord);
    }

    /// <summary>
    /// Returns the first reason to refuse the login, or null when there is none. The empty name is
    /// tested first so that it gets its own message instead of the one for an account that does not
    /// parse.
    /// </summary>
    private string? Objection(string name)
    {
        if (name.Length == 0)
            return "请输入账号";
        if (LoginExchange.ParseAccount(name) == null)
            return Text(1930002);
        return string.IsNullOrEmpty(m_serverIP) ? Text(1930036) : null;
    }

    private void LogIn()
    {
        var name = view.m_ipt_username_GameInput.text;
        if (Objection(name) is { } objection)
        {
            Tip.CreateTip(objection).Show();
            return;
        }

        // Blocks a second tap while the login is under way; InitData enables the button again.
        view.m_btn_login_GameButton.SetInteractable(false);
        m_lastLoginName = name;
        Preferences.SetString(NameKey, m_lastLoginName);
        var (password, node) = (view.m_ipt_password_GameInput.text, view.m_ipt_serverGameNode_GameInput.text);
        // Connection takes no arguments, so the address and the account must be with the proxy
        // before it is called.
        FindProxy<NetProxy>()?.SaveLoginInfo(m_serverIP, LoginCommand.DevelopmentPort, name, password, node, 0);
        Leave();
        FindProxy<NetProxy>()?.Connection();
    }

    private void PlayRecord()
    {
        var path = view.m_dd_records_Dropdown.SelectedOption;
        if (path.Length == 0)
            return;

        Leave();
        Notify(CmdConstant.PlayRecord, path);
    }

    private void Leave()
    {
        UI.s_LoginView.Close();
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.LoginToLSServer);
    }
}
