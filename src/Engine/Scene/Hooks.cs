/*
 * Routes running components to their per-frame calls. A component that begins to run is queued,
 * its start then passes it to Add, and that enters it in the list of each hook its class
 * overrides. Each list's pass runs the waiting starts first and again after every call.
 */
using System.Reflection;

namespace Engine;

/// <summary>The hooks that the loop calls in every frame.</summary>
[Flags]
internal enum Hook : byte
{
    None = 0,
    FixedUpdate = 1,
    Update = 2,
    LateUpdate = 4,
    BeforeDraw = 8,
}

/// <summary>Knows which components wait for their start and which want a call in every frame.</summary>
internal static class Hooks
{
    public static readonly HookList FixedUpdate = new(Hook.FixedUpdate, static component => component.OnFixedUpdate());
    public static readonly HookList Update = new(Hook.Update, static component => component.OnUpdate());
    public static readonly HookList LateUpdate = new(Hook.LateUpdate, static component => component.OnLateUpdate());
    public static readonly HookList BeforeDraw = new(Hook.BeforeDraw, static component => component.OnBeforeDraw());

    /// <summary>
    /// Must stay below the four lists: static fields are set in textual order, so higher up it
    /// would hold nulls.
    /// </summary>
    private static readonly HookList[] s_lists = [FixedUpdate, Update, LateUpdate, BeforeDraw];
    private static readonly Dictionary<Type, Hook> s_overridden = [];
    private static readonly Queue<Component> s_starting = new();

    public static void QueueStart(Component component) => s_starting.Enqueue(component);

    /// <summary>Starts those that wait now; what their starts add waits for the next call.</summary>
    public static void RunStarts()
    {
        // The count is taken beforehand, so a start that queues another cannot prolong this loop.
        for (var count = s_starting.Count; count > 0 && s_starting.TryDequeue(out var component); count--)
            component.Start();
    }

    public static void Add(Component component)
    {
        // A component that stopped and resumed before a pass is still listed; with Update and
        // LateUpdate overridden (6) and Update listed (2), only LateUpdate (4) is added.
        var absent = OverriddenBy(component.GetType()) & ~component.Listed;
        foreach (var list in s_lists)
        {
            if ((absent & list.Hook) != 0)
                list.Add(component);
        }
    }

    public static void Reorder()
    {
        // Only marks the lists; each sorts at its next pass, not under a running loop.
        foreach (var list in s_lists)
            list.IsUnsorted = true;
    }

    private static Hook OverriddenBy(Type type)
    {
        if (s_overridden.TryGetValue(type, out var hooks))
            return hooks;

        foreach (var list in s_lists)
        {
            // The enum names must match the method names after "On".
            var method = type.GetMethod($"On{list.Hook}", BindingFlags.Instance | BindingFlags.NonPublic, Type.EmptyTypes);
            if (method?.DeclaringType != typeof(Component))
                hooks |= list.Hook;
        }

        return s_overridden[type] = hooks;
    }
}
