namespace Client;

/// <summary>Holds the plugins, passes the life cycle on to them in order, and finds any of their modules by registry name.</summary>
public sealed class PluginManager : IPluginManager
{
    private static PluginManager? _instance;

    private readonly OrderedDictionary<string, IPlugin> mPlugins = [];
    private readonly Dictionary<string, IModule> mModules = [];
    private bool mIsInitialized;
    private int mLoadedCount;
    private Action? mCompleteAction;
    private long mInitTime;
    private long mNowTime;

    private PluginManager()
    {
    }

    /// <summary>Made on first use, and again after it has been shut.</summary>
    public static IPluginManager Instance => _instance ??= new PluginManager();

    private static long LocalMilliseconds => Time.Clock.GetLocalNow().Ticks / TimeSpan.TicksPerMillisecond;

    public IModule? FindModule(string name) => mModules.GetValueOrDefault(name);

    public T? FindModule<T>() where T : class, IModule => (T?)FindModule(ModuleNames.Of(typeof(T)));

    public void Registered(IPlugin plugin)
    {
        mPlugins.Add(plugin.GetPluginName(), plugin);
        plugin.Install();
    }

    public void UnRegistered(IPlugin plugin)
    {
        mPlugins.Remove(plugin.GetPluginName());
        plugin.Uninstall();
    }

    public void AddModule(string name, IModule module) => mModules.Add(name, module);

    public void RemoveModule(string name) => mModules.Remove(name);

    public void RemoveModule<T>() where T : IModule => RemoveModule(ModuleNames.Of(typeof(T)));

    public long GetInitTime() => mInitTime;

    public long GetNowTime() => mNowTime;

    public bool Initialized() => mIsInitialized;

    public void BeforeInit() => ForEach(plugin => plugin.BeforeInit());

    public void Init()
    {
        mInitTime = LocalMilliseconds;
        ForEach(plugin =>
        {
            plugin.Init();
            plugin.WaitInitAsync(CountReadyPlugin);
        });
    }

    public void WaitInitAsync(Action callback)
    {
        mCompleteAction += callback;
        if (mIsInitialized)
            callback();
    }

    public void AfterInit() => ForEach(plugin => plugin.AfterInit());

    public void Update()
    {
        mNowTime = LocalMilliseconds;
        Tick(static plugin => plugin.Update());
    }

    public void LateUpdate() => Tick(static plugin => plugin.LateUpdate());

    public void BeforeShut() => ForEach(plugin => plugin.BeforeShut());

    public void Shut()
    {
        try
        {
            ForEach(plugin => plugin.Shut());
        }
        finally
        {
            mPlugins.Clear();
            mModules.Clear();
            if (_instance == this)
                _instance = null;
        }
    }

    private void CountReadyPlugin()
    {
        if (++mLoadedCount != mPlugins.Count)
            return;

        mIsInitialized = true;
        mCompleteAction?.Invoke();
    }

    private void Tick(Action<IPlugin> step)
    {
        for (var i = 0; i < mPlugins.Count; i++)
        {
            try
            {
                step(mPlugins.GetAt(i).Value);
            }
            catch (Exception error)
            {
                CoreUtils.LogCaught(error);
            }
        }
    }

    private void ForEach(Action<IPlugin> step)
    {
        foreach (var plugin in mPlugins.Values.ToArray())
            step(plugin);
    }
}
