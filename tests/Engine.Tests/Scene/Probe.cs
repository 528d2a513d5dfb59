/*
 * Passes each overridden hook to Note, which journals it as "name.hook" and then runs the action
 * that On holds under that hook's name, if any.
 */
namespace Engine.Tests;

/// <summary>Writes each hook that it gets into a shared journal, and can act inside one.</summary>
internal sealed class Probe(string name, List<string> journal) : Component
{
    public Dictionary<string, Action> On { get; } = [];

    protected override void OnCreate() => Note("create");

    protected override void OnEnable() => Note("enable");

    protected override void OnDisable() => Note("disable");

    protected override void OnStart() => Note("start");

    protected internal override void OnUpdate() => Note("update");

    protected internal override void OnLateUpdate() => Note("late");

    protected override void OnDestroy() => Note("destroy");

    protected internal override void OnFocus(bool focused) => Note($"focus={focused}");

    protected internal override void OnQuit() => Note("quit");

    private void Note(string hook)
    {
        // Written before the action runs, so the entry stands even if the action throws, and
        // precedes whatever hooks it sets off.
        journal.Add($"{name}.{hook}");
        On.GetValueOrDefault(hook)?.Invoke();
    }
}
