/*
 * Tests the login view for developers, which takes a number, a password and a server from a list
 * instead of asking the platform. The constructor turns the view on, so this happens before Start
 * in each test. Name and Servers wait for their control on each use, and the tests read the result
 * from Net, Preferences and the notifications.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class DeveloperLoginTests : LoginTest
{
    public DeveloperLoginTests() => HotfixUtil.SetShowLoginView(true);

    private InputField Name => Driver.WaitFor("ipt_username").Get<InputField>()!;

    private Dropdown Servers => Driver.WaitFor("dd_serverip").Get<Dropdown>()!;

    [Fact]
    public void A_developer_logs_in_by_number_at_the_chosen_server_without_the_platform()
    {
        Start();
        // The view proposes a random number, so only its range can be checked.
        Assert.InRange(int.Parse(Name.text), 1, 1_999_999);
        PressBack();

        Name.text = "";
        Driver.Tap("btn_login");
        ExpectTip("请输入账号");
        Name.text = "aldric";
        Driver.Tap("btn_login");
        ExpectTip(Text(1930002));

        Name.text = "42";
        Driver.Tap("ipt_password");
        Driver.Type("secret");
        Driver.Tap("btn_login");
        Assert.Equal(("127.0.0.1", 11030, "42", "secret"), (Net.MServerIp, Net.MServerPort, Net.MUserName, Net.MPassword));
        Assert.Equal("42", Preferences.GetString("lastLoginName"));
        Assert.Contains(40, Steps);
        Assert.True(TessivSession.currentSession.isNull());
    }

    [Theory]
    [InlineData(2, "pre_dev")]
    [InlineData(9, "dev")]
    public void The_last_server_is_chosen_again_if_it_is_still_listed(int stored, string server)
    {
        // Index 2 is listed and is taken again. Index 9 lies beyond the list, and the choice falls
        // back to dev.
        Preferences.SetInt("serverindex", stored);
        Start();
        Assert.StartsWith($"{server} ", Servers.SelectedOption);

        Driver.Tap("btn_alphaserver");
        Assert.Equal((1, 1), (Servers.Value, Preferences.GetInt("serverindex")));

        Driver.Tap("dd_serverip");
        Driver.Tap("list/option[2]");
        Assert.Equal(2, Preferences.GetInt("serverindex"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_recording_that_exists_is_replayed(bool exists)
    {
        // The test types neither 42 nor first, so both have to come from what the view proposes.
        // The file may be empty, since only its existence counts here.
        var path = Path.Combine(AppFolders.Temporary, "MsgRecord", "42", "first");
        if (exists)
            Files.Write(path, "");
        var replays = Listen(CmdConstant.PlayRecord);
        GameSettings.Current.DeveloperMode = true;
        Start();
        Driver.Tap("btn_switch");
        Driver.Tap("btn_playrecord");

        Assert.Equal(exists ? [path] : [], replays.Select(replay => replay.Body));
    }
}
