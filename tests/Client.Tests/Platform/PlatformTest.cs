namespace Client.Tests;

/// <summary>A booted client with the English edition chosen, and ways to wait for the SDK's answers.</summary>
public abstract class PlatformTest : ClientTest
{
    protected PlatformTest() => Start();

    protected static TessivSDK Sdk => TessivSDK.shareInstance();

    protected static TessivLogin Login => TessivLogin.shareInstance();

    protected static StandInSdk StandIn => StandInSdk.Current;

    protected static StandInSwitches Switches => StandIn.Switches;

    protected void Restart()
    {
        Quit();
        Start();
    }

    /// <summary>Makes a request and runs frames until it is answered: not inside the call, and only once.</summary>
    protected T Await<T>(Action<Action<T>> request)
    {
        var answers = new List<T>();
        request(answers.Add);
        Assert.Empty(answers);
        StepUntil(() => answers.Count > 0, "the answer", 10);
        Step(5);
        return Assert.Single(answers);
    }

    protected (TessivException? Error, TessivSession? Session) Try(Action<LoginCallback> route) =>
        Await<(TessivException?, TessivSession?)>(done => route((error, session) => done((error, session))));

    protected TessivSession LogIn(Action<LoginCallback>? route = null)
    {
        var (error, session) = Try(route ?? Login.AutoLogin);
        Assert.True(error!.isNone(), error.ToString());
        return session!;
    }

    protected (TessivException? Error, string? UserId) Bind(Action<BindCallback> route) =>
        Await<(TessivException?, string?)>(done => route((error, userId) => done((error, userId))));

    private void Start()
    {
        Boot();
        LanguageUtils.SetLanguage((int)SystemLanguage.English);
        Sdk.ChangeGame((int)SystemLanguage.English);
    }
}
