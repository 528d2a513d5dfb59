/*
 * Checks how the client starts, resets, reloads and quits, mostly by sending notifications through
 * the Facade after Boot() and looking at what is registered or on screen afterwards. Work that
 * takes several frames is awaited with StepUntil or Clock.Run, and screen texts are found through
 * Label.
 */
using Engine.UI;

namespace Client.Tests;

public sealed class StartUpTests : ClientTest
{
    [Fact]
    public void EveryCommandProxyAndGlobalMediatorHasItsPlaceInTheTables()
    {
        // The types named one by one are counted as listed without being looked up in a table. A
        // new class must enter a table or this list, or the test fails.
        Type[] listed =
        [
            .. CommandTable.Entries.Select(entry => entry.Class), .. ProxyTable.Registered, typeof(NetProxy), typeof(TipRemindProxy),
            typeof(AwaitedReply),
            .. GlobalMediatorTable.Entries.Append(GlobalMediatorTable.TroopLineRecorder).Append(GlobalMediatorTable.MessageRecorder)
                .Select(entry => entry.Class),
        ];
        // BaseType is compared directly, so a class that inherits through a class in between is
        // not found here, nor is a nested or abstract one.
        var existing = typeof(AppFacade).Assembly.GetTypes().Where(type => !type.IsNested && !type.IsAbstract
            && (type.BaseType == typeof(GameCmd) || type.BaseType == typeof(GameProxy) || type.BaseType == typeof(GameMediator)));

        Assert.Empty(existing.Except(listed));
    }

    [Fact]
    public void AResetReplacesProxiesAndGlobalMediatorsButKeepsTheConnection()
    {
        Boot();
        Facade.SendNotification(CmdConstant.ResetSceneCmd);
        var connection = Facade.RetrieveProxy(NetProxy.ProxyNAME);
        var (data, events) = (Facade.RetrieveProxy<DataProxy>(), Facade.RetrieveMediator<GameEventGlobalMediator>());

        // The reset under test; the one before it supplied the objects to compare with. IsType
        // below also rules out null, which would pass as "not the same" too.
        Facade.SendNotification(CmdConstant.ResetSceneCmd);

        Assert.Same(connection, Facade.RetrieveProxy(NetProxy.ProxyNAME));
        Assert.NotSame(data, Assert.IsType<DataProxy>(Facade.RetrieveProxy("DataProxy")));
        Assert.NotSame(events, Assert.IsType<GameEventGlobalMediator>(Facade.RetrieveMediator("GameEventGlobalMediator")));
    }

    [Fact]
    public void TheErrorScreenLeadsToAReloadWhichRemovesTheGlobalMediators()
    {
        Boot();
        Facade.SendNotification(CmdConstant.ResetSceneCmd);

        Facade.SendNotification(CmdConstant.ClearErrorAndReload);

        Assert.False(Facade.HasMediator(GameEventGlobalMediator.NameMediator));
    }

    [Theory]
    [InlineData("Stay", false)]
    [InlineData("Leave", true)]
    public void TheBackKeyAsksBeforeLeavingTheGame(string answer, bool quits)
    {
        Boot();
        Facade.SendNotification(CmdConstant.ResetSceneCmd);

        InputFeed.PressKey(Key.Escape);
        StepUntil(() => Label(answer) != null, "the question");
        Clock.Run(1);
        // Local zero of the label's rectangle is turned into a screen point, so the click goes
        // through the input path like a real one.
        InputFeed.Click(Label(answer)!.Object.Rect()!.LocalToScreen(Vector2.Zero));
        Clock.Run(1);

        Assert.Equal(quits, GameLoop.IsQuitRequested);
        Assert.Null(Label(answer));
    }

    [Fact]
    public void AReloadClearsAlertsAndWaitingTips()
    {
        Boot();
        Alert.CreateAlert("Old alert").SetRightButton().Show();
        Tip.CreateTip("Shown tip").Show();
        StepUntil(() => Label("Old alert") != null && Label("Shown tip") != null);
        // Created while "Shown tip" is still on screen, so it has to wait its turn.
        Tip.CreateTip("Waiting tip").Show();

        Facade.SendNotification(CmdConstant.ReloadGame);

        // Looks every tenth of a second for four seconds, because a tip left in the queue would
        // show up only later and perhaps briefly.
        for (var tenths = 0; tenths < 40; tenths++)
        {
            Clock.Run(0.1);
            Assert.Null(Label("Old alert") ?? Label("Waiting tip"));
        }
    }

    [Fact]
    public void AStoredLanguageBeatsTheDevices()
    {
        // Must be stored before Boot(), which reads it; the German weekday name below shows that
        // it was used.
        Preferences.SetInt("CurrentLanguage", 15);

        Boot(startGame: true);

        Assert.Equal("Montag", ClientUtils.GetTitleWeekName(1));
        Assert.Equal([40, 40, 1, 10], new[] { 6, 40, 1, 36 }.Select(StartUpCommand.DefaultLanguage));
    }

    [Fact]
    public void TheCitySwitchGoesOnWhenTheMapHasBeenRead()
    {
        Boot();
        // Without its command the notification is only heard and starts nothing further.
        Facade.RemoveCommand(CmdConstant.AgreementCheck);
        var heard = Listen("SetLoadingProgress", "DayNightInit", "GuideInitData", "DayNightTimeTick", "AgreementCheck");

        Facade.SendNotification(CmdConstant.SwitchMainCityCmd);
        // The list keeps growing after this check: "AgreementCheck" may be missing now and must
        // come last once the map data is loaded.
        Assert.Equal(["SetLoadingProgress", "DayNightInit", "GuideInitData", "DayNightTimeTick"], heard.Select(one => one.Name));
        StepUntil(() => TerrainManager.Instance!.m_load_data_done);

        Assert.Equal(70, heard[0].BodyAs<int>());
        Assert.Equal("AgreementCheck", heard[^1].Name);
    }

    /// <summary>
    /// Finds an active label by its exact text, or null; hidden labels count as absent.
    /// </summary>
    private static Text? Label(string text) => Scene.FindComponents<Text>(activeOnly: true).Find(label => label.text == text);
}
