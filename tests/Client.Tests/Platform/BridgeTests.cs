namespace Client.Tests;

public sealed class BridgeTests : PlatformTest
{
    [Fact]
    public void Answers_from_another_thread_run_on_the_main_one_in_order_one_a_frame()
    {
        var heard = new List<(int Code, int Thread)>();
        ActivityBridge.setActivityListener((code, _, _) => heard.Add((code, Environment.CurrentManagedThreadId)), onNewIntent: null);
        var listener = StandIn.Activity.ActivityListener!;
        var other = new Thread(() =>
        {
            // No handler was given for new intents, so this answer is dropped and must not use up
            // a frame: the first step already delivers code 1.
            listener.Receive("onNewIntent", [null]);
            for (var code = 1; code <= 3; code++)
                listener.Receive("onActivityResult", code, 0, null);
        });
        other.Start();
        // All answers are waiting before the first frame, which makes the count after each step
        // exact.
        other.Join();

        for (var frame = 1; frame <= 3; frame++)
        {
            Step();
            Assert.Equal(Enumerable.Range(1, frame).Select(code => (code, Environment.CurrentManagedThreadId)), heard);
        }
    }

    /// <summary>
    /// Granted takes the code 100001, at least one result, and 0 for each of them. A single -1 or
    /// an empty answer counts as refused.
    /// </summary>
    [Theory]
    [InlineData(100001, new[] { 0, 0 }, true)]
    [InlineData(100001, new[] { 0, -1 }, false)]
    [InlineData(100002, new[] { 0 }, false)]
    [InlineData(100001, new int[0], false)]
    public void Permissions_are_granted_only_by_a_full_answer(int code, int[] results, bool granted) =>
        Assert.Equal(granted, Permissions.IsPermissionsGranted(code, [], results));

    [Fact]
    public void Both_ways_to_permissions_are_answered()
    {
        var granted = false;
        Permissions.requestPermissions(
            ["read"], (code, names, results) => granted = Permissions.IsPermissionsGranted(code, names, results));
        Assert.True(granted);
        Assert.Equal(["read"], Await<string[]>(done => ActivityBridge.requestPermissions(["read"], (_, names, _) => done(names))));
    }

    /// <summary>
    /// The rejected ones have 16 letters without a digit, 17 characters, and eight characters whose
    /// letters are not plain Latin. The last case passes because a digit of another script counts
    /// as a digit.
    /// </summary>
    [Theory]
    [InlineData("", "x", "请输入新密码")]
    [InlineData("abcdefghijklmnop", "", "8-16个字符,至少包含1个数字以及1个字母")]
    [InlineData("abcdefghijklmnop1", "", "8-16个字符,至少包含1个数字以及1个字母")]
    [InlineData("äöüäöü12", "", "8-16个字符,至少包含1个数字以及1个字母")]
    [InlineData("abcdefg1", "", "请输入确认密码")]
    [InlineData("abcdefg1", "abcdefg2", "确认密码不匹配")]
    [InlineData("abcdefg٣", "abcdefg٣", null)]
    public void A_new_password_is_checked(string password, string confirmation, string? toast)
    {
        string? shown = null;
        TessivSDKUtils.ReplaceShowToast(text => shown = text);

        Assert.Equal(toast == null, TessivSDKUtils.shareInstance().checkPassword(password, confirmation));
        Assert.Equal(toast, shown);
    }

    [Fact]
    public void The_device_shows_boxes_and_notifications_and_opens_only_web_addresses()
    {
        var seen = new List<string>();
        var utils = TessivSDKUtils.shareInstance();
        Device.MessageShown += seen.Add;
        Device.UrlOpened += seen.Add;
        try
        {
            // The replacement answers false without showing anything. Setting it to null brings
            // back the own box, whose text is then seen.
            utils.ReplaceShowMsgBox1((_, _, _, _, callback) => callback!(false));
            utils.ShowMsgBox("replaced", "", "", "", sure => seen.Add($"{sure}"));
            utils.ReplaceShowMsgBox1(null);
            Assert.True(Await<bool>(done => utils.ShowMsgBox("own", "", "yes", "no", done)));
            utils.OpenBrowser("file:///etc/passwd");
            utils.OpenBrowser(Await<string>(done => TessivURLBundle.shareInstance().serviceURL((_, url) => done(url))));
            // The first notification is cleared before its time comes and must stay away. The next
            // two share an id, and both are still shown.
            Sdk.ShowNotification(1, "cleared", 1);
            Sdk.ClearAllNotifications();
            Sdk.ShowNotification(2, "built", 1);
            Sdk.ShowNotification(2, "built too", 1);
            Clock.Run(2);
        }
        finally
        {
            // These events are static, so handlers left attached would go on collecting in later
            // tests.
            Device.MessageShown -= seen.Add;
            Device.UrlOpened -= seen.Add;
        }

        // The file address is missing from the list because only the web address was opened.
        Assert.Equal(["False", "own", "https://www.hearthmarch.example/support", "built", "built too"], seen);
    }

    [Fact]
    public void Every_name_of_the_small_wrappers_reaches_the_stand_in()
    {
        Sdk.setCharID("7");
        Sdk.setServerID(12);
        Assert.Equal("7", Sdk.getGameDelegate().getCharacter().Call<string>("getCharId"));
        Assert.Equal(12, Sdk.getGameDelegate().getServerInfo().Call<int>("getServerId"));
        Assert.Equal(Sdk.getDeviceRegisterId().uuid, Sdk.getDeviceRegisterId().toGuestDeviceId());
        Assert.Equal("", TessivSDKUtils.shareInstance().getCountryCode());
        Assert.Equal(["a", "b"], (SdkList)TessivObject.ListToList(["a", "b"])!);

        var push = TessivPushNotification.shareInstance();
        var id = LogIn().getTessivId();
        push.initialize();
        Assert.Equal((true, id), (TessivPushNotification.IsInitialized, push.GetObject().Call<string>("getUserId")));

        TrackedEvent? pushed = null;
        StandIn.Outside.Tracked += tracked => pushed = tracked;
        EventCollectionHelper.sharedInstance().initialize();
        EventCollectionHelper.sharedInstance().push("name", "k", "\"v\\", TessivEventEscalation.LEVEL_2);
        // The value is a quote, a v and a backslash; both special characters must be escaped for
        // the text to remain valid JSON.
        Assert.Equal(["""{"k":"\"v\\"}""", "LEVEL_2"], pushed!.Parameters.Values);

        var answers = new List<string>();
        PalvoSDK.shareInstance().CheckState(
            id, "", "", "", PalvoSDKParams.SkinType.SKIN_DARK, show => answers.Add($"entrance {show}"), red => answers.Add($"dot {red}"));
        Step(5);
        Assert.Equal(["entrance False", "dot False"], answers);
    }

    [Fact]
    public void Screens_keep_a_history()
    {
        var first = new SceneObject("first").Add<FirstScreen>().Object;
        var second = new SceneObject("second").Add<SecondScreen>().Object;
        (bool, bool) After(Action action)
        {
            action();
            Step(2);
            return (first.Active, second.Active);
        }

        Assert.Equal((true, false), After(() => FirstScreen.ShowUI()));
        Assert.Equal((false, true), After(() => SecondScreen.ShowUI()));
        // Going back from the second screen shows the first again; going back from that one leaves
        // none, as the history is empty.
        Assert.Equal((true, false), After(SecondScreen.BackUI));
        Assert.Equal((false, false), After(FirstScreen.BackUI));
    }

    /// <summary>
    /// Each screen passes its own type to the template, so the static ShowUI and BackUI belong to
    /// that screen alone.
    /// </summary>
    private sealed class FirstScreen : TessivSDKBaseUITemplate<FirstScreen>;

    private sealed class SecondScreen : TessivSDKBaseUITemplate<SecondScreen>;
}
