namespace Engine;

/// <summary>
/// The components that override one hook, in their update order. Those that have stopped running drop out at the next pass.
/// </summary>
internal sealed class HookList(Hook hook, Action<Component> call)
{
    private readonly List<Component> _components = [];

    public Hook Hook => hook;

    public bool IsUnsorted { get; set; }

    public void Add(Component component)
    {
        IsUnsorted |= _components.Count > 0 && _components[^1].UpdateOrder > component.UpdateOrder;
        component.Listed |= hook;
        _components.Add(component);
    }

    public void Run()
    {
        Hooks.RunStarts();
        Tidy();
        for (int i = 0, count = _components.Count; i < count; i++)
        {
            if (!_components[i].IsRunning)
                continue;
            Guard.Run(call, _components[i]);

            // What an update has made is started before the others of this frame can meet it.
            Hooks.RunStarts();
        }
    }

    private void Tidy()
    {
        var kept = 0;
        for (var i = 0; i < _components.Count; i++)
        {
            var component = _components[i];
            if (!component.IsRunning)
                component.Listed &= ~hook;
            else if (kept++ != i)
                _components[kept - 1] = component;
        }

        _components.RemoveRange(kept, _components.Count - kept);
        if (IsUnsorted)
            Sort();
    }

    /// <summary>Insertion sort: stable, and quick on a list that is nearly in order.</summary>
    private void Sort()
    {
        IsUnsorted = false;
        for (var i = 1; i < _components.Count; i++)
        {
            var component = _components[i];
            var place = i;
            for (; place > 0 && _components[place - 1].UpdateOrder > component.UpdateOrder; place--)
                _components[place] = _components[place - 1];
            _components[place] = component;
        }
    }
}
