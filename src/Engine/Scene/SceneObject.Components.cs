namespace Engine;

public sealed partial class SceneObject
{
    // Replaced, never changed in place, so every loop over it walks a snapshot.
    private Component[] _components = [];

    /// <summary>The components in the order added.</summary>
    public ReadOnlySpan<Component> Components => _components;

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a new component, set up by the caller. On an active object it is created and enabled inside the call.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (component.Object != null)
            throw new InvalidOperationException($"{component} cannot be added to a second object.");

        component.Object = this;
        _components = [.. _components, component];
        component.OnAttached();
        if (IsDestroyed)
            component.MarkDestroyedWithObject();
        component.Create();
        component.Refresh();
        return component;
    }

    /// <summary>The first component of a class or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T match)
                return match;
        }

        return null;
    }

    public Component? Get(Type type) => Array.Find(_components, type.IsInstanceOfType);

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Adds all matching components to a list, a new one unless it is given.</summary>
    public List<T> GetAll<T>(List<T>? results = null) where T : class
    {
        results ??= [];
        foreach (var component in _components)
        {
            if (component is T match)
                results.Add(match);
        }

        return results;
    }

    /// <summary>The nearest one on this object or above it.</summary>
    public T? GetInParents<T>(bool includeInactive = true) where T : class =>
        (includeInactive || ActiveInHierarchy ? Get<T>() : null) ?? Parent?.GetInParents<T>(includeInactive);

    /// <summary>The first one on this object or below it, in child order. This object itself is searched even if inactive.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (var child in ChildSpan)
        {
            if ((includeInactive || child.Active) && child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>All on this object and below it, in child order, added to a list: a new one unless it is given.</summary>
    public List<T> GetAllInChildren<T>(bool includeInactive = false, List<T>? results = null) where T : class
    {
        results = GetAll(results);
        foreach (var child in ChildSpan)
        {
            if (includeInactive || child.Active)
                child.GetAllInChildren(includeInactive, results);
        }

        return results;
    }

    internal void Detach(Component component) => _components = Array.FindAll(_components, other => other != component);
}
