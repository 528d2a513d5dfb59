/*
 * Builds a template's object tree in three passes over one flattened list of nodes. MakeObject
 * creates objects and components, SetOwnValues sets what belongs to the object or its rectangle,
 * and SetComponentValues writes the components' members. The passes share _objects, which the
 * first fills and the others use to find a node's object and to resolve references. Within a node,
 * layers are applied in list order, so a later one overrides an earlier one.
 */
using Engine.UI;

namespace Engine;

/// <summary>Makes the dormant objects of an unfolded template and sets their values.</summary>
internal sealed class TemplateBuilder
{
    private readonly Dictionary<TemplateNode, SceneObject> _objects = [];
    private readonly StyleSheet _styles = StyleSheet.Current;
    private readonly bool _withSamples;

    private TemplateBuilder(bool withSamples) => _withSamples = withSamples;

    public static SceneObject Build(TemplateNode root, bool withSamples)
    {
        var builder = new TemplateBuilder(withSamples);
        // Parents must precede their children here: MakeObject looks up the parent's object, and
        // SetOwnValues takes over the parent's layer.
        var nodes = root.Flatten();

        // Every object and component stands before the first value is set, so that values can refer to any of them.
        nodes.ForEach(builder.MakeObject);
        nodes.ForEach(builder.SetOwnValues);
        nodes.ForEach(builder.SetComponentValues);
        return builder._objects[root];
    }

    private void MakeObject(TemplateNode node)
    {
        var parent = node.Parent == null ? null : _objects[node.Parent];
        var made = _objects[node] = parent == null ? SceneObject.CreateDormant(node.Name) : new SceneObject(node.Name, parent);
        // The parent already has its components at this point, so its rectangle, if any, can be
        // found.
        foreach (var type in ComponentList.Of(node, parent?.Get<RectTransform>() != null))
            made.Add((Component)Activator.CreateInstance(type, nonPublic: true)!);
    }

    private void SetOwnValues(TemplateNode node)
    {
        var target = _objects[node];
        var rect = target.Get<RectTransform>();
        // The parent has been through this pass already, so its layer is final. A layer attribute
        // on this node replaces the inherited value below.
        target.Layer = target.Parent?.Layer ?? (rect != null ? Layers.UI : Layers.Default);

        var placement = new Placement();
        foreach (var layer in node.Layers)
        {
            var reader = new ValueReader(_styles, layer);
            var own = new Placement();
            ForEachAttribute(layer, (name, text) =>
            {
                // On a rectangle Placement is asked first, so x, y and pos become anchored
                // offsets, and what it refuses, such as z or active, goes to SetOwn. Without a
                // rectangle, x, y and pos set the local position.
                if (IsOwn(name, rect != null) && (rect == null || !own.Read(name, reader.Expand(text))))
                    SetOwn(target, name, reader.Expand(text));
            });
            // Merged once for each layer, because Override may discard the earlier edges, anchor
            // and offset as a group; attributes of the same layer must not do that to each other.
            placement.Override(own);
        }

        if (rect != null)
            placement.ApplyTo(rect);
    }

    private void SetComponentValues(TemplateNode node)
    {
        var target = _objects[node];
        var isRect = target.Get<RectTransform>() != null;
        foreach (var layer in node.Layers)
        {
            var reader = new ValueReader(_styles, layer, path => FindObject(node, layer, path));
            var writer = new RecordWriter(reader, _withSamples);
            // An attribute that fits no component is an error only if no later layer has a
            // "remove" that could explain it. If only the second of three layers has one, the
            // first is lenient and the other two are strict.
            var isFinal = !node.Layers.Skip(node.Layers.IndexOf(layer) + 1).Any(later => later.Element.Find("remove") != null);
            ForEachAttribute(layer, (name, text) =>
            {
                if (IsOwn(name, isRect))
                    return;

                // What a style says about a component that a later layer removes is void.
                var prefix = ComponentList.Prefix(name);
                // "Shadow.effectColor" goes to the Shadow component as "effectColor". If the part
                // before the dot is no component, it is looked up as a member and the whole name
                // is passed on.
                if ((prefix != null ? Find(target, prefix) : FindByMember(target, name.Split('.')[0])) is { } component)
                    writer.Set(component, prefix != null ? name[(name.IndexOf('.') + 1)..] : name, reader.Expand(text));
                else if (isFinal)
                    throw new FormatException($"No component of \"{target.Name}\" has it ({ComponentNames(target)}).");
            });

            // These come after the attributes of the same layer. An element whose component was
            // removed is skipped without an error.
            foreach (var element in layer.Components)
            {
                if (Find(target, TemplateTypes.FindComponent(element.Tag)!) is { } component)
                    writer.Fill(component, element);
            }
        }
    }

    /// <summary>Hands over the attributes that set something, in previews the samples after them, and gives errors their place.</summary>
    private void ForEachAttribute(TemplateLayer layer, Action<string, string> set)
    {
        // The first pass takes the plain attributes and the second the samples, so in a preview a
        // sample is set after the real value, wherever it is written.
        for (var pass = 0; pass < (_withSamples ? 2 : 1); pass++)
        {
            foreach (var attribute in layer.Element.Attributes)
            {
                var isSample = attribute.Name.StartsWith(RecordWriter.SamplePrefix, StringComparison.Ordinal);
                var name = isSample ? attribute.Name[RecordWriter.SamplePrefix.Length..] : attribute.Name;
                if (isSample != (pass == 1) || IsStructural(name, layer.Element))
                    continue;

                try
                {
                    set(name, attribute.Value);
                }
                catch (Exception error) when (RecordWriter.IsFault(error))
                {
                    throw attribute.Error($"{attribute.Name}: {error.Message}");
                }
            }
        }
    }

    private static bool IsStructural(string name, MarkupElement element) =>
        name is "name" or "style" or "add" or "remove" or "repeat" or "view" or "bind" or "field"
        || name.StartsWith("bind.", StringComparison.Ordinal)
        || (name == "path" && element.Tag == "at");

    private static bool IsOwn(string name, bool isRect) =>
        name is "active" or "layer" or "tag" or "persistent" or "scale" or "rotation" or "pos" or "x" or "y" or "z"
        || (isRect && name is "size" or "w" or "h" or "anchor" or "pivot" or "left" or "right" or "top" or "bottom" or "fill");

    /// <summary>
    /// Has to cover the names that IsOwn accepts and Placement does not take; a name without a case
    /// here would be dropped silently.
    /// </summary>
    private static void SetOwn(SceneObject target, string name, string text)
    {
        switch (name)
        {
            case "active": target.Active = TextValues.Flag(text); break;
            case "persistent": target.Persistent = TextValues.Flag(text); break;
            case "layer": target.Layer = Layers.Of(text); break;
            case "tag": target.Tag = text; break;
            case "scale": target.LocalScale = TextValues.Triple(text, missingZ: 1); break;
            // A single number turns around z: "90" becomes (0, 0, 90).
            case "rotation": target.LocalAngles = TextValues.Numbers(text) is [var z] ? new(0, 0, z) : TextValues.Triple(text); break;
            case "pos": target.LocalPosition = TextValues.Triple(text); break;
            case "x": target.LocalPosition = target.LocalPosition with { X = TextValues.Number(text) }; break;
            case "y": target.LocalPosition = target.LocalPosition with { Y = TextValues.Number(text) }; break;
            case "z": target.LocalPosition = target.LocalPosition with { Z = TextValues.Number(text) }; break;
        }
    }

    /// <summary>
    /// The exact type goes first, as the general lookup may return a derived component, for example
    /// one effect in place of its base.
    /// </summary>
    private static Component? Find(SceneObject target, Type type) =>
        Array.Find(target.Components.ToArray(), component => component.GetType() == type) ?? target.Get(type);

    /// <summary>Public members go before private ones, and the rectangle comes last.</summary>
    private static Component? FindByMember(SceneObject target, string name)
    {
        var (best, bestRank) = ((Component?)null, int.MaxValue);
        foreach (var component in target.Components)
        {
            if (Member.Find(component.GetType(), name) is not { } member)
                continue;

            // Lower wins: 0 is a public settable member, 1 the same on the rectangle, 2 another
            // member, 3 that on the rectangle. On a tie the earlier component stays.
            var rank = (member is { IsPublic: true, CanSet: true } ? 0 : 2) + (component is RectTransform ? 1 : 0);
            if (rank < bestRank)
                (best, bestRank) = (component, rank);
        }

        return best;
    }

    private static string ComponentNames(SceneObject target) =>
        string.Join(", ", target.Components.ToArray().Select(component => component.GetType().Name).DefaultIfEmpty("it has none"));

    private SceneObject? FindObject(TemplateNode node, TemplateLayer layer, string path)
    {
        // A leading slash searches from the layer's scope only. Otherwise the path is tried from
        // the node, then as a name below the node, then as a name in the scope.
        var found = path.StartsWith('/') ? layer.Scope.Find(path) : node.Find(path) ?? Named(node, path) ?? Named(layer.Scope, path);
        return found == null ? null : _objects[found];
    }

    /// <summary>The nearest object of that name below a node, so that one of the file's own wins over one in a nested template.</summary>
    private static TemplateNode? Named(TemplateNode top, string name) => top.Flatten()
        .Where(node => node.Name == name)
        .MinBy(node => node.Layers.TrueForAll(layer => layer.Origin == LayerOrigin.Nested) ? 1 : 0);
}
