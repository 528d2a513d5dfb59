/*
 * Drives the plugins through start, frame ticks and shutdown, and keeps one name table for the
 * modules of them all. Registered stores a plugin and calls its Install, which comes back through
 * AddModule to fill that table. Init then starts each plugin and counts their ready callbacks; the
 * last one sets the initialized flag and runs the waiting actions. Shut empties both tables and
 * gives up the instance.
 */
namespace Client;

/// <summary>Holds the plugins, passes the life cycle on to them in order, and finds any of their modules by registry name.</summary>
public sealed class PluginManager : IPluginManager
{
    private static PluginManager? s_instance;

    private readonly OrderedDictionary<string, IPlugin> m_plugins = [];
    private readonly Dictionary<string, IModule> m_modules = [];
    private bool m_isInitialized;
    private int m_loadedCount;
    private Action? m_completeAction;
    private long m_initTime;
    private long m_nowTime;

    /// <summary>
    /// Reads the field and not Instance, so a reset does not create a manager only to shut it.
    /// </summary>
    static PluginManager() => GameLoop.Resetting += () => s_instance?.Shut();

    private PluginManager()
    {
    }

    /// <summary>Made on first use, and again after it has been shut.</summary>
    public static IPluginManager Instance => s_instance ??= new PluginManager();

    /// <summary>
    /// Local wall-clock time counted from the year 1, not Unix time: 25,000 ticks, at 10,000 per
    /// millisecond, give 2.
    /// </summary>
    private static long LocalMilliseconds => Time.Clock.GetLocalNow().Ticks / TimeSpan.TicksPerMillisecond;

    public IModule? FindModule(string name) => m_modules.GetValueOrDefault(name);

    public T? FindModule<T>() where T : class, IModule => (T?)FindModule(ModuleNames.Of(typeof(T)));

    public void Registered(IPlugin plugin)
    {
        // A duplicate plugin name throws here, before Install has entered any module.
        m_plugins.Add(plugin.GetPluginName(), plugin);
        plugin.Install();
    }

    public void UnRegistered(IPlugin plugin)
    {
        m_plugins.Remove(plugin.GetPluginName());
        plugin.Uninstall();
    }

    public void AddModule(string name, IModule module) => m_modules.Add(name, module);

    public void RemoveModule(string name) => m_modules.Remove(name);

    public void RemoveModule<T>() where T : IModule => RemoveModule(ModuleNames.Of(typeof(T)));

    public long GetInitTime() => m_initTime;

    /// <summary>
    /// Taken once at the start of Update, so callers within one frame see the same value; 0 before
    /// the first.
    /// </summary>
    public long GetNowTime() => m_nowTime;

    public bool Initialized() => m_isInitialized;

    public void BeforeInit() => ForEach(plugin => plugin.BeforeInit());

    public void Init()
    {
        m_initTime = LocalMilliseconds;
        ForEach(plugin =>
        {
            plugin.Init();
            plugin.WaitInitAsync(CountReadyPlugin);
        });
    }

    public void WaitInitAsync(Action callback)
    {
        m_completeAction += callback;
        if (m_isInitialized)
            callback();
    }

    public void AfterInit() => ForEach(plugin => plugin.AfterInit());

    public void Update()
    {
        m_nowTime = LocalMilliseconds;
        Tick(static plugin => plugin.Update());
    }

    public void LateUpdate() => Tick(static plugin => plugin.LateUpdate());

    public void BeforeShut() => ForEach(plugin => plugin.BeforeShut());

    public void Shut()
    {
        try
        {
            // The module table is still filled here, so modules can find each other while they
            // shut.
            ForEach(plugin => plugin.Shut());
        }
        finally
        {
            m_plugins.Clear();
            m_modules.Clear();
            if (s_instance == this)
                s_instance = null;
        }
    }

    private void CountReadyPlugin()
    {
        if (++m_loadedCount != m_plugins.Count)
            return;

        // Set before the actions run, so that one which calls WaitInitAsync again is served at
        // once and not left waiting.
        m_isInitialized = true;
        m_completeAction?.Invoke();
    }

    private void Tick(Action<IPlugin> step)
    {
        for (var i = 0; i < m_plugins.Count; i++)
        {
            // Caught for each plugin, so the others still get their tick; ForEach lets an error
            // through to its caller.
            try
            {
                step(m_plugins.GetAt(i).Value);
            }
            catch (Exception error)
            {
                CoreUtils.LogCaught(error);
            }
        }
    }

    private void ForEach(Action<IPlugin> step)
    {
        foreach (var plugin in m_plugins.Values.ToArray())
            step(plugin);
    }
}
