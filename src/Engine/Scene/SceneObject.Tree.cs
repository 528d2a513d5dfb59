using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class SceneObject
{
    // Parked children are in no child list, yet they go when their parent goes.
    private HashSet<SceneObject>? _parkedChildren;

    public SceneObject? Parent { get => _place.Parent; private set => _place.Parent = value; }

    /// <summary>The names from the root down, joined by slashes.</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>Inactive children count; destroyed and parked ones do not.</summary>
    public int ChildCount => _place.Children?.Count ?? 0;

    /// <summary>The children for a <c>foreach</c> that may add, move and destroy them: it walks a snapshot.</summary>
    public ChildSnapshot Children => new(this);

    /// <summary>The child list itself, for loops that change nothing in the tree.</summary>
    public ReadOnlySpan<SceneObject> ChildSpan => CollectionsMarshal.AsSpan(_place.Children);

    /// <summary>The place among its siblings; later ones draw on top. Values out of range mean first or last.</summary>
    public int SiblingIndex
    {
        get => Math.Max(0, Siblings?.IndexOf(this) ?? 0);
        set
        {
            var siblings = Siblings;
            var from = siblings?.IndexOf(this) ?? -1;
            var to = from < 0 ? from : Math.Clamp(value, 0, siblings!.Count - 1);
            if (from == to)
                return;
            siblings!.RemoveAt(from);
            siblings.Insert(to, this);
            Parent?.TellChildrenChanged();
        }
    }

    private List<SceneObject>? Siblings => Parent == null ? Scene.RootList : Parent._place.Children;

    public SceneObject GetChild(int index) => ChildSpan[index];

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Makes it the last child of a parent, or a root. Under a destroyed parent it is destroyed too.</summary>
    /// <param name="parent">The present parent changes nothing.</param>
    /// <param name="keepWorld">Whether it stays where it is in the world; else it keeps its local values.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        if (parent == Parent || IsDestroyed)
            return;
        if (parent != null && parent.IsWithin(this))
            throw new InvalidOperationException($"\"{Path}\" cannot become a child of \"{parent.Path}\".");

        var oldParent = Unlink();
        Attach(parent, keepWorld);
        oldParent?.TellChildrenChanged();
    }

    /// <summary>Whether it is the given object or lies below it.</summary>
    public bool IsWithin(SceneObject ancestor) => this == ancestor || (Parent?.IsWithin(ancestor) ?? false);

    /// <summary>The object at a slash path below this one, inactive ones too; the empty path is this one.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        if (path.IsEmpty)
            return this;

        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in ChildSpan)
        {
            if (name.SequenceEqual(child.Name) && child.Find(slash < 0 ? default : path[(slash + 1)..]) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>The first object of that name below this one, depth first, inactive ones too.</summary>
    public SceneObject? FindDescendant(string name)
    {
        foreach (var child in ChildSpan)
        {
            if ((child.Name == name ? child : child.FindDescendant(name)) is { } found)
                return found;
        }

        return null;
    }

    public List<SceneObject> FindDescendants(string name) => [.. SelfAndDescendants().Skip(1).Where(node => node.Name == name)];

    /// <summary>A snapshot of the subtree, depth first, inactive objects too.</summary>
    public List<SceneObject> SelfAndDescendants()
    {
        var all = new List<SceneObject>();
        Collect(all);
        return all;
    }

    public void SetLayerOfTree(int layer)
    {
        Layer = layer;
        foreach (var child in ChildSpan)
            child.SetLayerOfTree(layer);
    }

    public void DestroyChildren()
    {
        foreach (var child in Children)
            child.Destroy();
    }

    internal void Collect(List<SceneObject> all)
    {
        all.Add(this);
        foreach (var child in ChildSpan)
            child.Collect(all);
    }

    internal void ForgetAncestors()
    {
        foreach (var component in _components)
            component.ForgetAncestors();
        foreach (var child in ChildSpan)
            child.ForgetAncestors();
    }

    private void Attach(SceneObject? parent, bool keepWorld)
    {
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        Link(parent);
        InvalidateWorld();
        ForgetAncestors();
        if (keepWorld)
            PlaceInWorld(position, rotation, scale);

        foreach (var component in _components)
            Guard.Run(static component => component.OnParentChanged(), component);
        Settle();
        parent?.TellChildrenChanged();
    }

    private void Link(SceneObject? parent)
    {
        if (_place.NextAsked != null)
            Parent?.ForgetAsked();
        Parent = parent;
        if (parent is { IsDestroyed: true })
            Destroy();
        else if (parent != null && _parkedSelf)
            (parent._parkedChildren ??= []).Add(this);
        else if (parent != null)
            parent.TakeIn(this);
        else if (!_parkedSelf && !_dormant)
            Scene.RootList.Add(this);
    }

    private void TakeIn(SceneObject child)
    {
        (_place.Children ??= []).Add(child);
        ForgetAsked();
    }

    /// <summary>Takes it out of its parent's lists. <see cref="Parent"/> stays, for the code that still runs inside it.</summary>
    private SceneObject? Unlink()
    {
        if (_parkedSelf)
            Parent?._parkedChildren?.Remove(this);
        else if (Siblings?.LastIndexOf(this) is >= 0 and var index)
            Siblings.RemoveAt(index);
        if (_place.NextAsked != null)
            Parent?.ForgetAsked();
        return Parent;
    }

    private void TellChildrenChanged()
    {
        foreach (var component in _components)
        {
            if (component.IsRunning)
                Guard.Run(static component => component.OnChildrenChanged(), component);
        }
    }
}
