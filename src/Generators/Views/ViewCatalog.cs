/*
 * Collects what a project's template files define and which view classes they ask for. Read must
 * have seen the files before DeclareViews goes through the templates, and the views must be
 * declared before fields are worked out, because a template may contain another's sub-view and a
 * view may extend another view. Through ITemplateSource the catalog also serves lookups of styles,
 * templates and components.
 */
using Engine;

namespace Generators;

/// <summary>One class that a template asks for.</summary>
internal sealed class ViewDeclaration(string template, string kind, string className, string? baseClass, MarkupAttribute place)
{
    public string Template => template;

    public string Kind => kind;

    public string Class => className;

    public string? Base => baseClass;

    public MarkupAttribute Place => place;
}

/// <summary>The styles, templates and views of a project.</summary>
internal sealed class ViewCatalog(KnownTypes types) : ITemplateSource
{
    private readonly Dictionary<string, MarkupElement> _styles = [];
    private readonly Dictionary<string, MarkupElement> _templates = [];
    private readonly Dictionary<string, string> _subViewOfTemplate = [];

    public KnownTypes Types => types;

    public Dictionary<string, ViewDeclaration> Views { get; } = [];

    public IEnumerable<string> TemplateNames => _templates.Keys;

    public void Read(string path, string text)
    {
        var fileName = Path.GetFileName(path);
        if (!fileName.EndsWith(".xml", StringComparison.Ordinal))
            return;

        var root = MarkupElement.Parse(text, path);
        var isStyleSheet = TemplateFiles.IsStyleSheet(fileName);
        // An ordinary file is one template, named after the file; style sheets and libraries hold
        // a row of definitions, each with a name of its own.
        if (!isStyleSheet && !TemplateFiles.IsLibrary(fileName))
        {
            TemplateFiles.Define(_templates, Path.GetFileNameWithoutExtension(fileName), root);
            return;
        }

        foreach (var definition in root.Children.Where(child => child.Tag is not ("palette" or "values")))
            TemplateFiles.Define(isStyleSheet ? _styles : _templates, definition.Require("name"), definition);
    }

    public void DeclareViews(string template)
    {
        // The name must come from TemplateNames. A template without a "view" attribute asks for no
        // class.
        if (FindTemplate(template)!.Find("view") is not { } list)
            return;

        foreach (var entry in list.Value.Split([','], StringSplitOptions.RemoveEmptyEntries))
        {
            var sides = entry.Split(':');
            var words = TemplateFiles.Words(sides[0]);
            if (sides.Length > 2 || words.Length is 0 or > 2)
                throw list.Error($"\"{entry.Trim()}\" is not of the form \"kind [Class] [: Base]\".");

            var isSubView = words[0] == "sub";
            // In the template Shop, "sub" alone gives Shop_SubView and another kind alone gives
            // ShopView; "sub Row : Cell" gives the class Row with the base Cell.
            var className = words.Length == 2 ? words[1] : template + (isSubView ? "_SubView" : "View");
            if (Views.TryGetValue(className, out var other))
                throw list.Error($"The view {className} is already listed by \"{other.Template}\".");

            Views.Add(className, new ViewDeclaration(template, words[0], className, sides.Length == 2 ? sides[1].Trim() : null, list));
            // The first sub-view listed stands for the template where an object made from it is
            // bound without a type.
            if (isSubView && !_subViewOfTemplate.ContainsKey(template))
                _subViewOfTemplate.Add(template, className);
        }
    }

    public string? SubViewOf(string template) => _subViewOfTemplate.TryGetValue(template, out var name) ? name : null;

    /// <summary>
    /// A base outside the catalog, such as a handwritten class, does not count.
    /// </summary>
    public bool ExtendsView(ViewDeclaration view) => view.Base != null && Views.ContainsKey(view.Base);

    public MarkupElement? FindStyle(string name) => _styles.TryGetValue(name, out var style) ? style : null;

    public MarkupElement? FindTemplate(string name) => _templates.TryGetValue(name, out var template) ? template : null;

    public bool IsComponent(string name) => types.IsComponent(name);
}
