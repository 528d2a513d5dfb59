/*
 * Turns a parsed template into a tree of nodes, each with the layers of markup that apply to it.
 * Expand starts the recursion: Apply first unfolds what the tag names, then the listed styles,
 * then adds the element itself, so that nearer markup comes later and overrides. Children then
 * become components of the layer, new nodes, or changes to nodes that exist already.
 */
using System.Globalization;

namespace Engine;

/// <summary>Unfolds the styles, nested templates, repeats and changes of a template into one tree of nodes.</summary>
internal sealed class TemplateExpander(ITemplateSource source, bool withSamples = false)
{
    private const int MostRepeats = 10_000;

    /// <summary>
    /// The definitions being unfolded right now. Each leaves the set when done, so siblings may
    /// share a style while a cycle is caught.
    /// </summary>
    private readonly HashSet<MarkupElement> _open = [];

    public TemplateNode Expand(string name, MarkupElement root)
    {
        var node = new TemplateNode(name, null);
        ApplyDefinition(node, root, LayerOrigin.Own, root);
        return node;
    }

    private void ApplyDefinition(TemplateNode node, MarkupElement definition, LayerOrigin origin, MarkupElement user)
    {
        if (!_open.Add(definition))
            throw user.Error($"<{user.Tag}> contains or extends itself.");

        // The new layer has no counter, so "{i}" inside a definition is not filled by a repeat
        // around its user.
        Apply(node, new TemplateLayer(definition, node, origin, null));
        _open.Remove(definition);
    }

    private void Apply(TemplateNode node, TemplateLayer layer)
    {
        var element = layer.Element;
        ApplyTag(node, layer);
        if (element.Find("style") is { } styles)
        {
            foreach (var name in TemplateFiles.Words(layer.Counted(styles.Value)))
            {
                var style = source.FindStyle(name) ?? throw styles.Error($"There is no style \"{name}\".");
                ApplyDefinition(node, style, layer.Origin, element);
            }
        }

        node.Layers.Add(layer);
        foreach (var child in element.Children)
        {
            // Children run in written order after the tag's own definition, so an "at" can reach
            // nodes that a nested template or an earlier sibling made.
            if (child.Tag != "at" && !IsObject(child))
            {
                layer.Components.Add(child);
                continue;
            }

            foreach (var childLayer in Repeats(child, layer))
                Apply(child.Tag == "at" ? Target(node, childLayer) : AddChild(node, childLayer), childLayer);
        }
    }

    private void ApplyTag(TemplateNode node, TemplateLayer layer)
    {
        var element = layer.Element;
        var tag = element.Tag;
        if (tag == "rect")
            node.IsRect = true;
        if (tag is "rect" or "object" or "scene" or "at")
            return;

        // Styles go before templates, and templates before components. Inside a template's own
        // unfolding its name means the component, if there is one: a template Door with the root
        // <Door> gets the component Door instead of containing itself.
        if (source.FindStyle(tag) is { } style)
        {
            ApplyDefinition(node, style, layer.Origin, element);
        }
        else if (source.FindTemplate(tag) is { } template && !(_open.Contains(template) && source.IsComponent(tag)))
        {
            node.Templates.Add(tag);
            ApplyDefinition(node, template, node.Parent == null ? LayerOrigin.Extended : LayerOrigin.Nested, element);
        }
        else if (source.IsComponent(tag))
        {
            layer.TagComponent = tag;
        }
        else
        {
            throw element.Error($"<{tag}> is no style, template or component.");
        }
    }

    private bool IsObject(MarkupElement element) =>
        element.Find("name") != null || source.FindStyle(element.Tag) != null || !source.IsComponent(element.Tag);

    private static TemplateNode AddChild(TemplateNode parent, TemplateLayer layer)
    {
        var child = new TemplateNode(layer.Counted(layer.Element.Find("name")?.Value ?? layer.Element.Tag), parent);
        parent.Children.Add(child);
        return child;
    }

    private static TemplateNode Target(TemplateNode node, TemplateLayer layer)
    {
        var path = layer.Counted(layer.Element.Require("path"));
        return node.Find(path) ?? throw layer.Element.Error($"\"{node.Name}\" has no child \"{path}\".");
    }

    /// <summary>
    /// Gives one layer for each repetition, or a single one that keeps the outer counter. In nested
    /// repeats "{i}" is therefore the innermost number.
    /// </summary>
    private IEnumerable<TemplateLayer> Repeats(MarkupElement element, TemplateLayer outer)
    {
        if (((withSamples ? element.Find("sample.repeat") : null) ?? element.Find("repeat")) is not { } repeat)
            return [outer.For(element)];

        var ends = repeat.Value.Split([".."], StringSplitOptions.None);
        var first = 1;
        // "3" runs from 1 to 3 and "2..5" from 2 to 5. "0" gives a difference of -1 and thus no
        // repetition, while "5..2" is refused. Subtracting as long keeps extreme ends from
        // overflowing.
        if (ends.Length > 2 || !int.TryParse(ends[ends.Length - 1], out var last) || (ends.Length == 2 && !int.TryParse(ends[0], out first))
            || last - (long)first is < -1 or > MostRepeats)
            throw repeat.Error($"\"{repeat.Value}\" is no count or range.");

        return Enumerable.Range(first, last - first + 1)
            .Select(i => new TemplateLayer(element, outer.Scope, outer.Origin, i.ToString(CultureInfo.InvariantCulture)));
    }
}
