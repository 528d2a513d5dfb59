/*
 * Drives the SDK's demo screens as a player would, by tapping buttons and reading labels and
 * toasts. The constructor opens the demo, accepts the terms and waits for a guest login, so each
 * test begins on the Main screen. Press finds a button by its visible label, while the script
 * driver taps by object path where a label would be ambiguous or missing.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class SdkDemoTests : PlatformTest
{
    private readonly ScriptDriver _driver;

    public SdkDemoTests()
    {
        _driver = new ScriptDriver(Clock) { Patience = 5 };
        TessivSDKDemo.Open();
        Press("Accept");
        _driver.Expect("Main/lbl_type", "LoginType:GUEST");
    }

    [Fact]
    public void Back_walks_the_history_and_a_switch_to_the_same_account_is_refused()
    {
        Press("账户中心");
        _driver.Expect("Account/device", "已绑定(当前设备)");
        Press("切换账号");
        // The guest login belongs to this device, so choosing the device again means the account
        // already in use.
        Press("设备");
        _driver.Expect("TipLayer", "已经是当前账号，无需切换");

        _driver.Tap("Switch/btn_back");
        _driver.Tap("Account/btn_back");
        _driver.WaitFor("Main");
        Assert.Null(Login.mCheckStateBox);
    }

    [Fact]
    public void After_a_close_back_returns_nowhere()
    {
        Press("账户中心");
        _driver.Tap("Account/btn_close");
        // The shop is opened directly after the account screen was closed. Back must find an empty
        // history and not lead to the closed screen.
        TessivSDKShopUI.ShowUI();
        _driver.Tap("Shop/btn_back");
        Step(5);
        Assert.Null(LoosePath.Find("TessivSDK/btn_back"));
    }

    [Fact]
    public void A_binding_shows_in_its_row()
    {
        Switches.Passport = new PassportEntry { Name = "Ada", Password = "secret123" };
        Press("账户中心");
        // The Facebook binding gets no token and ends in a toast. The passport set above then
        // binds, which replaces its button by the name and removes the tip.
        _driver.Tap("facebook/btn_bind");
        _driver.Expect("TipLayer", "获取Token失败，请重新绑定！");
        _driver.Tap("passport/btn_bind");
        _driver.Expect("passport/lbl_name", "Ada");
        Assert.Null(LoosePath.Find("passport/btn_bind"));
        Assert.Null(LoosePath.Find("Account/lbl_tip"));
    }

    [Fact]
    public void An_expired_session_leads_to_a_switch_screen_that_only_a_login_leaves()
    {
        Press("账号失效");
        Press("账户中心");
        Press("更多登陆");
        _driver.WaitFor("Switch");
        // Neither way out may exist here, since leaving would return the player to Main with an
        // invalid session.
        Assert.Null(LoosePath.Find("Switch/btn_back") ?? LoosePath.Find("Switch/btn_close"));

        Press("设备");
        _driver.WaitFor("Main");
        Assert.True(TessivSession.currentSession.isValid());
    }

    [Fact]
    public void The_edition_after_the_last_is_the_first()
    {
        // Starts from the last edition in the list, so the next one has to wrap round to index 0.
        Sdk.ChangeGame(Sdk.gameItems[^1].GameId);
        Press("切换语言");
        Step(60);
        _driver.Expect("Main/lbl_id", $"GameID:{Sdk.gameItems[0].GameId}");
    }

    [Fact]
    public void The_shop_lists_each_item_once()
    {
        StandIn.Prices = () => [new() { recharge_id = 7, price = "4.99" }];
        Press("游戏商店");
        _driver.Expect("Shop/btn_item", "USD)");
        _driver.Tap("Shop/btn_back");
        Press("游戏商店");
        Step(30);
        // Indexes start at 0, so [1] would be a second entry, left over if reopening the shop
        // added to the old list.
        Assert.Null(LoosePath.Find("Shop/btn_item[1]"));
    }

    [Theory]
    [InlineData("协议列表", "Privacy Policy")]
    [InlineData("语言翻译", "Not available")]
    [InlineData("举报玩家", "举报失败:连接错误")]
    [InlineData("评分(运营设置)", "评星关闭状态")]
    [InlineData("下载战报", "战报下载失败:网络问题")]
    public void An_item_tells_what_became_of_it(string item, string toast)
    {
        Press(item);
        _driver.Expect("TipLayer", toast);
    }

    [Fact]
    public void Screenshots_are_shared_while_the_manager_listens()
    {
        var toasts = new List<string>();
        TessivSDKUtils.ReplaceShowToast(toasts.Add);
        StandIn.Screenshots.Report("first.png");
        // The first picture arrives while the manager listens, the second after it has stopped, so
        // one toast is expected.
        ScreenShotManager.shareInstance().stopListen();
        StandIn.Screenshots.Report("second.png");
        Step(10);
        Assert.Single(toasts, "Share Successed");
    }

    /// <summary>Taps the button with that label.</summary>
    private void Press(string label)
    {
        // Waits for a button whose text is running and equals the label, then gives its object a
        // name made from the frame number. The driver looks up names, and this one can't be
        // confused with another button's.
        Step(30);
        Text? Find() => Scene.Find("UIRoot")!.GetAllInChildren<Button>().Select(button => button.Object.GetInChildren<Text>())
            .FirstOrDefault(text => text is { IsRunning: true } && text.text == label);

        StepUntil(() => Find() != null, label, seconds: 5);
        var name = Find()!.Object.Name = $"pressed{Time.Frame}";
        _driver.Tap(name);
    }
}
