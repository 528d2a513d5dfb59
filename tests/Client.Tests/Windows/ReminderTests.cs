/*
 * Exercises the reminders and switches that TipRemindProxy keeps for a role, moving the server
 * clock to see when a hidden one returns. The constructor registers the net and player proxies
 * before Init, and each test then saves a setting, shifts time or role, and reads it back.
 * Settings come from two places, local preferences keyed by role id and the client data sent by
 * the server, and the tests on defaults check that neither is overwritten. A last test covers a
 * step counter tied to the life of a scene object.
 */
using Protomsg;
using static Client.EnumClientSettingType;

namespace Client.Tests;

public class ReminderTests : WindowTest
{
    /// <summary>
    /// The id is above 4,294,967,295 and so does not fit into 32 bits. It is also the end of the
    /// preference key deleted further down.
    /// </summary>
    private readonly PlayerProxy _role = new() { Rid = 5_000_000_001 };

    public ReminderTests()
    {
        Facade.RegisterProxy(new NetProxy());
        Facade.RegisterProxy(_role);
        TipRemindProxy.Init();
    }

    /// <summary>
    /// The calendar day decides, not the time passed: one second over midnight is enough. The tenth
    /// of the next month counts as another day, while the same date a year later still counts as
    /// the same one.
    /// </summary>
    [Theory]
    [InlineData("2026-03-10T23:59:59Z", false)]
    [InlineData("2026-03-11T00:00:00Z", true)]
    [InlineData("2026-04-10T12:00:00Z", true)]
    [InlineData("2027-03-10T12:00:00Z", false)]
    public void A_daily_reminder_returns_on_another_day(string later, bool shows)
    {
        SetServerTime("2026-03-10T23:59:59Z");
        TipRemindProxy.SaveRemind(TipRemindProxy.GrowingFuncRemind);

        SetServerTime(later);

        Assert.Equal(shows, TipRemindProxy.IsShowRemind(TipRemindProxy.GrowingFuncRemind));
        // Reminders belong to a role, so the next role id has nothing saved and is reminded.
        _role.Rid++;
        Assert.True(TipRemindProxy.IsShowRemind(TipRemindProxy.GrowingFuncRemind));
    }

    /// <summary>
    /// The limit is 24 hours and is itself still hidden: after 86,400 seconds nothing shows, after
    /// 86,401 it does.
    /// </summary>
    [Theory]
    [InlineData("2026-03-11T12:00:00Z", false)]
    [InlineData("2026-03-11T12:00:01Z", true)]
    public void A_timed_setting_returns_after_more_than_its_time(string later, bool shows)
    {
        SetServerTime("2026-03-10T12:00:00Z");
        TipRemindProxy.SetRemindInfo(ActiveWarFareRemind, 0);

        SetServerTime(later);

        Assert.Equal(shows, TipRemindProxy.IsShowRemind(ActiveWarFareRemind));
    }

    [Fact]
    public void The_defaults_are_written_once_and_keep_what_the_server_knows()
    {
        // Listening has to start before the role enters, because entering is what sends these
        // three notices, in the order checked below.
        var heard = Listen(CmdConstant.QuickHelpInMainInterface, CmdConstant.OnArmyHpShow, CmdConstant.SwitchSampleMode);
        Assert.False(TipRemindProxy.IsShowRemind(ShowQuickHelp));

        EnterWithNameSetting("1");
        Assert.True(TipRemindProxy.IsShowRemind(ShowQuickHelp));
        Assert.True(TipRemindProxy.IsShowRemindIgnoreTime(TipRemindProxy.StoreBuyRemind));
        // The server sent "1" for this one, while the default for an empty value is "0"; reading
        // as on shows that the defaults left it alone.
        Assert.True(TipRemindProxy.IsShowRemind(GuildGiftPlayerNameHide));
        Assert.Equal(
            [new(CmdConstant.QuickHelpInMainInterface), new(CmdConstant.OnArmyHpShow), new(CmdConstant.SwitchSampleMode, false)], heard);

        TipRemindProxy.HideRemindIgnoreTime(TipRemindProxy.StoreBuyRemind);
        TipRemindProxy.SetGeneralSetting();
        Assert.False(TipRemindProxy.IsShowRemind(GemUseConfirm));
    }

    [Fact]
    public void A_switch_that_is_newer_than_the_role_gets_its_default()
    {
        EnterWithNameSetting("1");
        TipRemindProxy.SetRemindInfo(GemUseConfirm, 0);
        // Removing one key imitates a role whose other settings were stored before this switch
        // existed. Only the gap may be filled: the gem setting must stay at 0.
        Preferences.Delete($"{TipRemindProxy.ShowHelpInMainInterface}{_role.Rid}");

        TipRemindProxy.SetGeneralSetting();

        Assert.Equal((false, true), (TipRemindProxy.IsShowRemind(GemUseConfirm), TipRemindProxy.IsShowRemind(ShowQuickHelp)));
    }

    /// <summary>
    /// An empty value is replaced by "0" and stored when it is read; text that is no number stays
    /// stored as it is and merely reads as off.
    /// </summary>
    [Theory]
    [InlineData("", "0")]
    [InlineData("yes", "yes")]
    public void An_empty_name_setting_gets_its_default_and_a_broken_one_reads_as_off(string stored, string afterwards)
    {
        EnterWithNameSetting("1");
        _role.SetClientLocalData(ClientLocalDataType.HideName, stored);

        Assert.False(TipRemindProxy.IsShowRemind(GuildGiftPlayerNameHide));
        Assert.Equal(afterwards, _role.GetClientLocalData(ClientLocalDataType.HideName));
    }

    /// <summary>
    /// One count brings no call, and three bring exactly one. If the owner is destroyed after the
    /// first count, the later ones bring none.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_step_counter_calls_back_once_if_its_object_exists(bool destroyed, int calls)
    {
        var owner = new SceneObject("owner");
        var counter = new CountDownTrtessiver(owner, 3, 1, () => Events.Add("done"));
        counter.AddCount();
        Assert.Empty(Events);
        if (destroyed)
            owner.Destroy();

        counter.AddCount();
        counter.AddCount();

        Assert.Equal(calls, Events.Count);
    }

    private static void SetServerTime(string moment)
    {
        var time = ServerTimeModule.Instance;
        // The moment goes in as milliseconds and is read back in seconds. Passing the current
        // ticks with it leaves no elapsed time to be added.
        time.UpdateServerTime(DateTimeOffset.Parse(moment).ToUnixTimeMilliseconds(), time.GetTicks());
        Assert.Equal(DateTimeOffset.Parse(moment).ToUnixTimeSeconds(), time.GetServerTime());
    }

    private void EnterWithNameSetting(string value)
    {
        var notice = new MsgGS2CLPlayerBaseNotice { PlayerId = (ulong)_role.Rid };
        // The list is read by the enum's number, so it needs an entry for each value before the
        // name setting can be put in its place.
        notice.ClientLocalDatas.AddRange(Enum.GetValues<ClientLocalDataType>().Select(_ => ""));
        notice.ClientLocalDatas[(int)ClientLocalDataType.HideName] = value;
        _role.UpdatePlayerBaseInfo(notice);
    }
}
