using Engine.UI;

namespace Engine;

/// <summary>Works out which components an object gets from all that its layers add, bind, set and remove.</summary>
internal sealed class ComponentList
{
    private readonly List<Type> _types = [];

    public static IReadOnlyList<Type> Of(TemplateNode node, bool isInRect)
    {
        var list = new ComponentList();
        foreach (var layer in node.Layers)
            list.Read(layer);

        var types = list._types;
        if (node.IsRect || types.Exists(IsWidget) || (isInRect && node.Layers[0].TagComponent != null))
        {
            types.Remove(typeof(RectTransform));
            types.Insert(0, typeof(RectTransform));
        }

        return types;
    }

    /// <summary>The component class that a name such as "Shadow.effectColor" begins with.</summary>
    public static Type? Prefix(string attribute) =>
        attribute.IndexOf('.') is > 0 and var dot ? TemplateTypes.FindComponent(attribute[..dot]) : null;

    private static bool IsWidget(Type? type) => type != null && (type.Namespace == "Engine.UI" || IsWidget(type.BaseType));

    private void Read(TemplateLayer layer)
    {
        if (layer.TagComponent is { } own)
            Add(TemplateTypes.FindComponent(own)!, layer.Element);

        foreach (var attribute in layer.Element.Attributes)
        {
            var name = attribute.Name;
            if (name is "add" or "remove")
                AddOrRemove(attribute, layer);
            else if (name == "bind" || name.StartsWith("bind.", StringComparison.Ordinal))
                AddBound(attribute, layer);
            else if (Prefix(name) is { } type)
                Add(type, layer.Element);
        }

        foreach (var element in layer.Components)
            Add(TemplateTypes.FindComponent(element.Tag)!, element);
    }

    private void AddOrRemove(MarkupAttribute list, TemplateLayer layer)
    {
        foreach (var name in TemplateFiles.Words(layer.Counted(list.Value)))
        {
            var type = TemplateTypes.FindComponent(name) ?? throw list.Error($"{name} is no component.");
            if (list.Name == "add")
                Add(type, layer.Element);
            else if (!_types.Remove(type))
                _types.RemoveAll(type.IsAssignableFrom);
        }
    }

    private void AddBound(MarkupAttribute list, TemplateLayer layer)
    {
        // The other entries are sub-views; the view generator has refused what is neither.
        foreach (var entry in TemplateFiles.Words(layer.Counted(list.Value)))
        {
            if (TemplateTypes.FindComponent(entry.Split('=')[0]) is { } type)
                Add(type, layer.Element);
        }
    }

    private void Add(Type type, MarkupElement place)
    {
        // Effects add up although they derive from each other. The base goes first, or a lookup of it would find the other.
        var isEffect = type.IsAssignableTo(typeof(MeshEffect)) && !type.IsAbstract;
        var derived = _types.FindIndex(type.IsAssignableFrom);
        if (_types.Contains(type) || (derived >= 0 && !isEffect))
            return;
        if (!TemplateTypes.CanMake(type))
            throw place.Error($"{type.Name} is abstract or has no constructor without parameters.");

        if (!isEffect && _types.FindIndex(type.IsAssignableTo) is >= 0 and var replaced)
            _types[replaced] = type;
        else
            _types.Insert(derived >= 0 ? derived : _types.Count, type);
    }
}
