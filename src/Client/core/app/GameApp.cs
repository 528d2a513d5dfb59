using System.Collections;
using System.Xml.Linq;

namespace Client;

/// <summary>The application object: it makes the modules, initialises them, ticks them in every frame and shuts them down.</summary>
public class GameApp : Component
{
    /// <summary>The modules are updated before any other component.</summary>
    private const int FirstInFrame = -100_000;

    public bool mIsUsePluginConfig = true;

    /// <summary>The filter that the console is given at start.</summary>
    public LogKind logLevel = LogKind.Exception;

    private IPluginManager? m_pluginManager;
    private double m_startTime;

    public GameApp() => UpdateOrder = FirstInFrame;

    /// <summary>True from the end of initialisation until shutdown.</summary>
    public bool mCanUpdate { get; private set; }

    /// <summary>Why the application could not start, in the words that the player was shown.</summary>
    public string? StartFailure { get; private set; }

    /// <summary>Tells the player why the game cannot start, and quits. No text table exists this early, so the words are fixed.</summary>
    public static void GiveUp(string reason, Exception error, string advice = "Installing the game again may help.")
    {
        if (Log.PrintsTraces)
            Log.Exception(error);
        Device.ShowMessageBox("The game cannot start", $"{reason}\n\n{HotfixTrial.Blame(error) ?? advice}");
        GameLoop.RequestQuit();
    }

    public bool IsAab() => true;

    /// <summary>Takes the registered modules through their initialisation.</summary>
    public void Init()
    {
        var manager = m_pluginManager ?? throw new InvalidOperationException("The application is not started.");
        manager.BeforeInit();
        manager.Init();
        manager.WaitInitAsync(() => Attempt("The game logic", () => Complete(manager)));
    }

    public void LoadPluginFromFile()
    {
        Log.Info($"boot time2 {m_startTime:0.###}");
        CoreUtils.LoadFileAsync(Path.Combine(AppFolders.Content, PluginConfiguration.FileName), bytes =>
        {
            if (m_pluginManager == null)
                return;

            Attempt(PluginConfiguration.FileName, () =>
            {
                var app = PluginConfiguration.ReadApp(bytes);
                var plugin = new Plugin("DynamicPlugin");
                m_pluginManager.Registered(plugin);
                StartRoutine(reg_plugin(app, plugin, m_pluginManager));
            });
        });
    }

    /// <summary>Registers the fixed plugins, when the configuration file is not used.</summary>
    protected virtual void OnAddPlugin() => PluginManager.Instance.Registered(new CorePlugin());

    /// <summary>Every module is ready; their <see cref="IModule.AfterInit"/> follows.</summary>
    protected virtual void OnInitialized()
    {
    }

    protected virtual void OnAfterInitialized()
    {
    }

    protected override void OnStart()
    {
        CoreUtils.IsClearCore = false;
        Screen.KeepAwake = true;
        Log.Filter = logLevel;
        m_pluginManager = PluginManager.Instance;
        m_startTime = Time.RealNow;
        Log.Info($"boot time {m_startTime:0.###}");
        if (!mIsUsePluginConfig)
        {
            OnAddPlugin();
            return;
        }

        CoreUtils.IsAndroidAAB = IsAab();
        Log.Info($"IsAndroidAPP {CoreUtils.IsAndroidAAB}");
        LoadPluginFromFile();
        CoreUtils.MonoStartTimeDebug(m_startTime, Object);
    }

    protected override void OnUpdate() => m_pluginManager?.Update();

    protected override void OnLateUpdate() => m_pluginManager?.LateUpdate();

    protected override void OnQuit() => ShutDown();

    protected override void OnDestroy() => ShutDown();

    // One element a frame, so that making the modules does not stall a single one.
    private IEnumerator reg_plugin(XElement app, Plugin plugin, IPluginManager manager)
    {
        foreach (var element in app.Elements())
        {
            if (!Attempt(PluginConfiguration.FileName, () => PluginConfiguration.Register(element, plugin, manager)))
                yield break;
            yield return null;
            if (m_pluginManager != manager)
                yield break;
        }

        Attempt("A module", Init);
    }

    private void Complete(IPluginManager manager)
    {
        OnInitialized();
        manager.AfterInit();
        OnAfterInitialized();
        Log.Info($"total: {(Time.RealNow - m_startTime) * 1000:0} ms");
        mCanUpdate = true;
    }

    private bool Attempt(string subject, Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            StartFailure = $"{subject}: {error.GetBaseException().Message}";
            GiveUp(StartFailure, error);
            return false;
        }
    }

    private void ShutDown()
    {
        CoreUtils.IsClearCore = true;
        if (m_pluginManager is not { } manager)
            return;

        Guard.Run(manager.BeforeShut);
        Guard.Run(manager.Shut);
        m_pluginManager = null;
        mCanUpdate = false;
        CoreUtils.ClearCore();
    }
}
