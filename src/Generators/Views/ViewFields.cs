/*
 * Turns the bind attributes of an expanded template into the typed, named fields of one view
 * class. Of walks the objects, picks one bind list for each, and lets Read turn its entries into
 * fields; a wrong type, an invalid name or a name used twice throws. The catalog must already hold
 * the declared views, since a type may be a sub-view.
 */
using Engine;
using Microsoft.CodeAnalysis.CSharp;

namespace Generators;

/// <summary>One bound component or nested group of a view.</summary>
internal sealed class ViewField(string name, string type, string path, bool isSubView, MarkupAttribute place)
{
    public string Name => name;

    public string Type => type;

    public string Path => path;

    public bool IsSubView => isSubView;

    public MarkupAttribute Place => place;
}

/// <summary>Works out the fields of a view from the bind lists of its template, in the order of the objects.</summary>
internal static class ViewFields
{
    public static List<ViewField> Of(ViewDeclaration view, ViewCatalog catalog)
    {
        var fields = new List<ViewField>();
        // A view whose base is generated too takes bindings only from layers up to Own; any other
        // also takes those up to Extended.
        var farthest = catalog.ExtendsView(view) ? LayerOrigin.Own : LayerOrigin.Extended;
        foreach (var node in new TemplateExpander(catalog).Expand(view.Template, catalog.FindTemplate(view.Template)!).Flatten())
        {
            // The last layer with a list wins whole; lists of earlier layers are not merged in.
            if (node.Layers.FindLast(layer => layer.Origin <= farthest && BindList(layer, view) != null) is not { } binding)
                continue;

            foreach (var field in Read(node, binding, BindList(binding, view)!, catalog))
            {
                if (!SyntaxFacts.IsValidIdentifier(field.Name))
                    throw field.Place.Error($"\"{field.Name}\" cannot be a field's name; give another with \"field\".");
                if (fields.Find(other => other.Name == field.Name) is { } first)
                    throw field.Place.Error($"{field.Name} is already the field of \"{first.Path}\"; give another name with \"field\".");

                fields.Add(field);
            }
        }

        return fields;
    }

    /// <summary>
    /// A list for the class goes before one for the kind, and that before the plain one.
    /// </summary>
    private static MarkupAttribute? BindList(TemplateLayer layer, ViewDeclaration view) =>
        layer.Element.Find("bind." + view.Class) ?? layer.Element.Find("bind." + view.Kind) ?? layer.Element.Find("bind");

    private static IEnumerable<ViewField> Read(TemplateNode node, TemplateLayer layer, MarkupAttribute list, ViewCatalog catalog)
    {
        var givenName = layer.Element.Find("field") is { } field ? layer.Counted(field.Value) : null;
        // An empty list binds the object itself, as "." does.
        foreach (var entry in TemplateFiles.Words(layer.Counted(list.Value)).DefaultIfEmpty("."))
        {
            var sides = entry.Split('=');
            var isObject = sides[0] == ".";
            var type = isObject ? TypeOfObject(node, catalog) : sides[0];
            var isSubView = catalog.Views.TryGetValue(type, out var nested) && nested.Kind == "sub";
            if (!isSubView && !catalog.IsComponent(type))
                throw list.Error($"{type} is no component or sub-view.");

            // On an object Buy, "Button" gives m_Buy_Button, "Button=m_ok" gives m_ok and "."
            // gives m_Buy.
            var name = sides.Length > 1 ? sides[1] : givenName ?? (isObject || isSubView ? $"m_{node.Name}" : $"m_{node.Name}_{type}");
            // The "field" attribute can name the first entry only, and lapses if that entry has
            // its own name.
            givenName = null;
            yield return new ViewField(name, type, node.Path, isSubView, list);
        }
    }

    /// <summary>
    /// The root object counts as a RectTransform even if its template has a sub-view.
    /// </summary>
    private static string TypeOfObject(TemplateNode node, ViewCatalog catalog) =>
        (node.Parent == null ? null : node.Templates.Select(catalog.SubViewOf).FirstOrDefault(name => name != null)) ?? "RectTransform";
}
