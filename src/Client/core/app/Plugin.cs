/*
 * Forwards the life-cycle calls it receives to the modules in its list and reports itself ready
 * once they have all done so. Install fills the list through OnAddModule, and each module added is
 * also entered in the manager's name table, from which removal takes it again. Init starts the
 * modules and counts their callbacks, so the list has to be filled before it.
 */
namespace Client;

/// <summary>A named group of modules that passes the life cycle on to them, in the order in which they were added.</summary>
public class Plugin(string name) : Module, IPlugin
{
    private readonly string m_name = name;
    private readonly OrderedDictionary<string, IModule> m_modules = [];
    private int m_loadedCount;

    public virtual string GetPluginName() => m_name;

    public virtual void Install() => OnAddModule();

    public virtual void Uninstall()
    {
        foreach (var moduleName in m_modules.Keys)
            mPluginManager.RemoveModule(moduleName);
        m_modules.Clear();
    }

    public void AddModule(string name, IModule module)
    {
        // The manager comes first: PluginManager throws on a name it already holds, and this list
        // then stays unchanged.
        mPluginManager.AddModule(name, module);
        m_modules.Add(name, module);
    }

    public void AddModule<T>(T module) where T : IModule => AddModule(ModuleNames.Of(typeof(T)), module);

    public void RemoveModule<T>() where T : IModule
    {
        var moduleName = ModuleNames.Of(typeof(T));
        // A module that another plugin added under this name stays in the manager.
        if (m_modules.Remove(moduleName))
            mPluginManager.RemoveModule(moduleName);
    }

    public override void BeforeInit() => ForEach(module => module.BeforeInit());

    public override void Init()
    {
        // Without modules no callback would come, so readiness is reported here.
        if (m_modules.Count == 0)
        {
            OnInitialized();
            return;
        }

        ForEach(module =>
        {
            module.Init();
            module.WaitInitAsync(CountReadyModule);
        });
    }

    public override void AfterInit() => ForEach(module => module.AfterInit());

    public override void Update()
    {
        for (var i = 0; i < m_modules.Count; i++)
        {
            var module = m_modules.GetAt(i).Value;
            if (!module.Initialized())
                continue;

            try
            {
                module.Update();
            }
            catch (Exception error)
            {
                CoreUtils.LogCaught(error);
            }
        }
    }

    public override void LateUpdate()
    {
        for (var i = 0; i < m_modules.Count; i++)
        {
            var module = m_modules.GetAt(i).Value;
            if (module.Initialized())
                module.LateUpdate();
        }
    }

    public override void BeforeShut() => ForEach(module => module.BeforeShut());

    public override void Shut()
    {
        base.Shut();
        ForEach(module => module.Shut());
    }

    /// <summary>A fixed plugin adds its modules here.</summary>
    protected virtual void OnAddModule()
    {
    }

    private void CountReadyModule()
    {
        // With three modules the third callback completes the plugin, even if they call back
        // inside the loop of Init.
        if (++m_loadedCount == m_modules.Count)
            OnInitialized();
    }

    private void ForEach(Action<IModule> step)
    {
        // The copy lets a step add or remove modules without breaking the enumeration.
        foreach (var module in m_modules.Values.ToArray())
            step(module);
    }
}
