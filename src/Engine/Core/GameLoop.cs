namespace Engine;

/// <summary>The order of one frame. It needs no window: a host or a test calls <see cref="Step"/>.</summary>
public static class GameLoop
{
    private const int MostFixedSteps = 5;
    private const int MostRebuildPasses = 3;

    private static readonly Action?[] s_phases = new Action?[Enum.GetValues<FramePhase>().Length];

    /// <summary>Raised by <see cref="Reset"/> after the scene has gone: systems forget what they hold.</summary>
    public static event Action? Resetting;

    /// <summary>Set by the UI toolkit.</summary>
    public static IRebuilder? Rebuilder { get; set; }

    /// <summary>True once somebody has asked the program to end; the host then calls <see cref="Shutdown"/>.</summary>
    public static bool IsQuitRequested { get; private set; }

    public static bool HasFocus { get; private set; } = true;

    /// <summary>Counts the resets, so that work on other threads can tell that the engine which asked for it has gone.</summary>
    internal static int Resets { get; private set; }

    /// <summary>Runs a system in each frame from now on, resets included; systems of one phase run in the order added.</summary>
    public static void Add(FramePhase phase, Action system) => s_phases[(int)phase] += system;

    public static void Remove(FramePhase phase, Action system) => s_phases[(int)phase] -= system;

    /// <summary>Runs one frame at the time that <see cref="Time.Clock"/> shows.</summary>
    public static void Step()
    {
        var outer = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        try
        {
            RunFrame();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outer);
        }
    }

    public static void RequestQuit() => IsQuitRequested = true;

    /// <summary>Tells every running component that the window has gained or lost the focus.</summary>
    public static void SetFocus(bool focused)
    {
        if (HasFocus == focused)
            return;
        HasFocus = focused;
        FramePace.Hurry();
        Scene.Broadcast(component => component.OnFocus(focused));
    }

    /// <summary>Ends the program's life: focus lost, the quit hooks, everything destroyed, the preferences saved.</summary>
    public static void Shutdown()
    {
        SetFocus(false);
        Scene.Broadcast(component => component.OnQuit());
        Scene.DestroyAll();
        Preferences.Save();
    }

    /// <summary>Empties the engine and starts it anew on the given clock.</summary>
    public static void Reset(TimeProvider clock)
    {
        Scene.DestroyAll();
        Timer.Reset();
        Routine.StopAll();
        MainThread.Clear();
        Resets++;
        Time.Restart(clock);
        IsQuitRequested = false;
        HasFocus = true;
        Guard.Each(Resetting);
    }

    private static void RunFrame()
    {
        Time.BeginFrame();
        Run(FramePhase.Input);
        Run(FramePhase.UiEvents);
        Run(FramePhase.Assets);

        for (var steps = Time.TakeFixedSteps(MostFixedSteps); steps > 0; steps--)
            Hooks.FixedUpdate.Run();
        Hooks.Update.Run();
        Timer.TickAll();
        Routine.TickAll();
        Run(FramePhase.Tweens);
        MainThread.Drain();

        Run(FramePhase.Animation);
        Hooks.LateUpdate.Run();
        Run(FramePhase.Effects);

        Rebuild();
        Run(FramePhase.Draw);
        Graveyard.Empty();
        Run(FramePhase.End);
    }

    private static void Rebuild()
    {
        for (var pass = 0; pass < MostRebuildPasses; pass++)
        {
            Guard.Run(static rebuilder => rebuilder?.Rebuild(), Rebuilder);
            Hooks.BeforeDraw.Run();
            if (Rebuilder is not { IsDirty: true })
                return;
        }
    }

    private static void Run(FramePhase phase) => Guard.Each(s_phases[(int)phase]);
}
