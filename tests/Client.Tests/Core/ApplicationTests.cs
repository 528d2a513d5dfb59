/*
 * Covers the client's life from launch to shutdown and restart, and the plugin manager that ticks
 * its modules. The first tests start a whole ClientApp, in some cases after InstallHotfixFile has
 * replaced a configuration file; the later ones give Probe modules to Assemble and drive the
 * manager by hand. Probes and callbacks append to _calls, so that one comparison checks both what
 * ran and in which order. Exceptions that the client caught are collected with TakeExceptions.
 */
using System.Text;

namespace Client.Tests;

public sealed class ApplicationTests : ClientTest
{
    private readonly List<string> _calls = [];

    [Fact]
    public void TheShippedConfigurationStartsTheGameAndShutsItDown()
    {
        var reloads = Listen(CmdConstant.ReloadGame);
        var focus = new List<bool>();
        var app = Launch();
        Assert.False(app.m_SceneObject!.Active);

        StepUntil(() => app.mCanUpdate);
        ClientUtils.AddPauseCallback(focus.Add);
        Assert.True(app.m_SceneObject.Active);
        Assert.Single(reloads);
        Assert.Equal(10, LanguageUtils.GetLanguage());
        Assert.All(Enum.GetValues<ColorEnumType>(), type => Assert.NotEqual(Color.Black, ColorHelper.Instance!.GetColor(type)));

        // Taken before the shutdown, so that the comparisons below can tell a newly made instance
        // from a surviving one.
        var (facade, modes) = (Facade, GameModeManager.Instance);
        GameLoop.Shutdown();
        Assert.True(CoreUtils.IsClearCore);
        Assert.Null(CoreUtils.assetService);
        Assert.Equal([false], focus);
        Assert.NotSame(facade, Facade);
        Assert.NotSame(modes, GameModeManager.Instance);
    }

    [Fact]
    public void RestartingBringsNewModules()
    {
        var first = Boot(startGame: true);
        var log = CoreUtils.logService;

        CoreUtils.RestarGame();
        // The old ClientApp may still be found for a while, so the wait asks for a different one
        // that is ready to update.
        StepUntil(() => Scene.FindComponent<ClientApp>() is { mCanUpdate: true } app && app != first);

        Assert.False(CoreUtils.IsClearCore);
        Assert.False(log.Initialized());
        Assert.True(CoreUtils.logService.Initialized());
    }

    /// <summary>
    /// The cases go from broken XML, through missing or faulty sections, to class names: one that
    /// does not exist, one that exists but is no module, and a module entered where a plugin
    /// belongs.
    /// </summary>
    [Theory]
    [InlineData("<Plugins><Game>", "Plugin.xml: ")]
    [InlineData("<Plugins/>", "describes no application")]
    [InlineData("<P><A/><B/></P>", "The game logic: ")]
    [InlineData("<P App='B'><A/><B><Module Name='x' Class='Vantreo.Nothing'/></B></P>", "\"Vantreo.Nothing\" is no module")]
    [InlineData("<P><A><Module Name='x' Class='Client.TickCmd'/></A></P>", "\"Client.TickCmd\" is no module")]
    [InlineData("<P><A><Plugin Class='Vantreo.LogService'/></A></P>", "is no plugin")]
    public void ABadConfigurationIsToldToThePlayer(string xml, string expected)
    {
        InstallHotfixFile("Plugin.xml", xml);
        Device.MessageShown += _calls.Add;

        var app = Launch();
        StepUntil(() => GameLoop.IsQuitRequested);
        Device.MessageShown -= _calls.Add;

        Assert.Contains(expected, Assert.Single(_calls));
        Assert.False(app.mCanUpdate);
        Assert.Single(TakeExceptions());
    }

    [Fact]
    public void ABadLoggingFileIsPassedOver()
    {
        InstallHotfixFile(LogService.ConfigFileName, "<log4net");

        Boot();

        Assert.Contains(Logged, message => message.EndsWith("Logging.xml failure!", StringComparison.Ordinal));
    }

    [Fact]
    public void AModuleIsTickedOnceItIsReadyAndTheManagerIsReadyWithTheLast()
    {
        var slow = new Probe("slow", _calls) { IsSlow = true };
        var manager = Assemble([slow, new Probe("quick", _calls)], []);
        manager.Init();
        manager.WaitInitAsync(() => _calls.Add("all ready"));

        manager.Update();
        // The first Update reached the quick module alone. Finishing the slow one makes the last
        // module ready, which releases the waiting callback before either module is ticked again.
        slow.Finish();
        manager.Update();

        Assert.Equal(["quick update", "all ready", "slow update", "quick update"], _calls);
    }

    [Fact]
    public void AnUpdateIsGuardedForEachModuleAndALateUpdateForEachPlugin()
    {
        // In Update the failure of a costs neither b nor c its turn. In LateUpdate it ends the
        // round for its whole plugin, so b is skipped and c in the next plugin still runs: two
        // exceptions in all.
        var manager = Assemble([new Probe("a", _calls) { Fails = true }, new Probe("b", _calls)], [new Probe("c", _calls)]);
        manager.Init();

        manager.Update();
        manager.LateUpdate();

        Assert.Equal(["b update", "c update", "c late"], _calls);
        Assert.Equal(2, TakeExceptions().Length);
    }

    [Fact]
    public void OneFailingSingletonDoesNotKeepTheOthersAlive()
    {
        _ = Stubborn.Instance;
        var modes = GameModeManager.Instance;

        TSingletonSet.DestroyAll();

        Assert.NotSame(modes, GameModeManager.Instance);
        Assert.Single(TakeExceptions());
    }

    [Fact]
    public void TheEndOfAnOldComponentLeavesTheNewerSingleton()
    {
        var old = new SceneObject("old").Add<VideoPlayerHelper>();
        var newer = new SceneObject("new").Add<VideoPlayerHelper>();

        // Instance already points to the newer component, so the old one must not clear it on its
        // way out.
        old.Object.DestroyNow();

        Assert.Same(newer, VideoPlayerHelper.Instance);
    }

    private static void InstallHotfixFile(string name, string text)
    {
        VersionUtil.HotfixNumber = 1;
        var path = Path.Combine(VersionUtil.HotfixRuntimePath, name);
        Files.Write(path, Encoding.UTF8.GetBytes(text));
        CoreUtils.EncryptFile(path);
    }

    /// <summary>
    /// Each array becomes one plugin. Plugins and modules are added in the order given, which the
    /// expected call order relies on.
    /// </summary>
    private static IPluginManager Assemble(params Probe[][] plugins)
    {
        foreach (var (index, modules) in plugins.Index())
        {
            var plugin = new Plugin($"plugin {index}");
            PluginManager.Instance.Registered(plugin);
            foreach (var module in modules)
                plugin.AddModule(module.Name, module);
        }

        return PluginManager.Instance;
    }

    private sealed class Probe(string name, List<string> calls) : Module
    {
        public string Name => name;

        public bool IsSlow { get; init; }

        public bool Fails { get; init; }

        public void Finish() => OnInitialized();

        public override void Init()
        {
            if (!IsSlow)
                Finish();
        }

        /// <summary>
        /// The throw happens while the argument is evaluated, so a failing probe leaves no entry in
        /// calls.
        /// </summary>
        public override void Update() => calls.Add(Fails ? throw new TimeoutException() : $"{name} update");

        public override void LateUpdate() => calls.Add(Fails ? throw new TimeoutException() : $"{name} late");
    }

    private sealed class Stubborn : TSingleton<Stubborn>
    {
        public override void Destroy()
        {
            base.Destroy();
            throw new TimeoutException();
        }
    }
}
