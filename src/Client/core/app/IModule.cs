namespace Client;

/// <summary>The life cycle that every framework service goes through, in the order of these members.</summary>
public interface IModule
{
    bool Initialized();

    /// <summary>Every module is registered by now: the place to look others up.</summary>
    void BeforeInit();

    /// <summary>Starts initialising. Nobody waits for the module here; it reports readiness when it gets there.</summary>
    void Init();

    /// <summary>Calls back when the module is ready, at once if it already is.</summary>
    void WaitInitAsync(Action callback);

    /// <summary>Every module of the application is ready.</summary>
    void AfterInit();

    void Update();

    void LateUpdate();

    void BeforeShut();

    void Shut();
}
