using Protomsg;

namespace Client.Tests;

/// <summary>The whole client with the platform's stand-in and a real server, played through its input.</summary>
public abstract class LoginTest : ServerTest
{
    protected const string OnlyButton = "UI_Common_AlertMin/UI_Model_StandardButton_Blue_sure";
    protected const string ConfirmButton = "UI_Common_Alert/UI_Model_StandardButton_Red";
    protected const string CancelButton = "UI_Common_Alert/UI_Model_StandardButton_Blue_sure";

    private const int Civilisation = 101;

    private readonly List<Notification> _heard;

    protected LoginTest()
    {
        Driver = new ScriptDriver(Clock) { Patience = 10 };
        Switches.AgreementVersion = 0;
        GameSettings.Current.PlatformSite = "https://example.com";
        Device.UrlOpened += Browsed.Add;
        _heard = Listen(
            CmdConstant.SetLoadingProgress, CmdConstant.LoginEvent, CmdConstant.ReloadGame, CmdConstant.LoginToServer,
            CmdConstant.LoadAppConfig, CmdConstant.NetWorkReconnecting, nameof(MsgGS2CLEnterGameReply), nameof(MsgGS2CLClientLogInfoReply));
    }

    protected static StandInSwitches Switches => StandInSdk.Current.Switches;

    protected static TessivServerConfig Config => Switches.ServerConfig;

    protected static NetProxy Net => Facade.RetrieveProxy<NetProxy>()!;

    protected static GlobalLoggingMediator Keeper => Facade.RetrieveMediator<GlobalLoggingMediator>()!;

    protected ScriptDriver Driver { get; }

    /// <summary>The addresses handed to the browser.</summary>
    protected List<string> Browsed { get; } = [];

    /// <summary>The present moment as the server configuration writes it.</summary>
    protected DateTime ConfigNow => Clock.GetUtcNow().DateTime.AddHours(-5);

    protected int Entries => Heard(nameof(MsgGS2CLEnterGameReply)).Count(reply => reply.BodyAs<MsgGS2CLEnterGameReply>().ErrorCode == 0);

    protected int[] Steps => [.. Heard(CmdConstant.SetLoadingProgress).Select(step => step.BodyAs<int>())];

    public override void Dispose()
    {
        Device.UrlOpened -= Browsed.Add;
        base.Dispose();
    }

    protected static string Text(int id, params object?[] args) => LanguageUtils.getTextFormat(id, args);

    protected static bool IsShown(UIInfo window) => CoreUtils.uiManager.ExistUI(window) && window.IsActive;

    protected static void Send(string name, object? body = null) => Facade.SendNotification(name, body);

    protected Notification[] Heard(string name) => [.. _heard.Where(notification => notification.Name == name)];

    protected void Start() => Boot(startGame: true);

    /// <summary>Makes the device's guest a player and leaves him in the game, with nothing heard yet.</summary>
    protected void StartInGame()
    {
        Start();
        ReachChoice();
        ChooseCivilisation();
        ReachGame();
        _heard.Clear();
    }

    /// <summary>Starts the chain again for an existing player, after the test has set its trap.</summary>
    protected void ReloadWith(Action trap)
    {
        StartInGame();
        trap();
        Send(CmdConstant.ReloadGame);
        _heard.Clear();
    }

    protected void ReachChoice()
    {
        StepUntil(() => Heard(CmdConstant.LoginEvent) is [.., { Type: "1038" }], "the server to ask for a civilisation");
        WaitFor(UI.s_CreateCharacter);
    }

    /// <summary>As the window does it, without its page turn.</summary>
    protected void ChooseCivilisation()
    {
        Net.SaveLoginInfo(Net.MServerIp, Net.MServerPort, Net.MUserName, Net.MPassword, "", Civilisation);
        Net.Connection();
    }

    protected void ReachGame(int entries = 1)
    {
        StepUntil(() => Entries >= entries && Keeper?.IsCacheLoginDataCompleted() == true, "the game to be entered");
        WaitFor(UI.s_mainInterface);
        WaitUntilClosed(UI.s_reConnecting);
        StepUntil(() => Global<CityGlobalMediator>().IsSettled, "the camera to fly into the city");
    }

    protected void WaitFor(UIInfo window) => StepUntil(() => IsShown(window), window.assetName);

    protected void WaitUntilClosed(UIInfo window) => StepUntil(() => !CoreUtils.uiManager.ExistUI(window), $"{window.assetName} to close");

    /// <summary>Waits for a message, sees that the back key leaves it there, and presses a button of it, which nothing may cover.</summary>
    protected void Answer(string text, string button = OnlyButton)
    {
        var layout = button.Split('/')[0];
        StepUntil(() => Driver.TextOf($"{layout}/lbl_text") == text, $"the message \"{text}\"", seconds: 45);
        Driver.PointOf(button);
        var alert = LoosePath.Find(layout);
        PressBack();
        Assert.True(alert.Exists(), "The back key has taken the message away.");

        // The next question may lie over the last one.
        Driver.Hover(Vector2.Zero);
        Driver.Tap(button);
        StepUntil(() => alert.IsMissing() || GameLoop.IsQuitRequested, "the message to go");
    }

    protected void ExpectTip(string text) => Driver.Expect("pl_tip", text);

    protected void PressBack()
    {
        Driver.PressKey(Key.Escape);
        Driver.Pause(0.3);
    }

    protected void Announce(double fromSeconds, double toSeconds)
    {
        Config.update.isMaintain.state = 1;
        Config.update.isMaintain.startAt = ConfigNow.AddSeconds(fromSeconds);
        Config.update.isMaintain.endAt = ConfigNow.AddSeconds(toSeconds);
    }
}
