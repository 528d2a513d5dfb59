namespace Engine;

/// <summary>Where an element is written, seen from the template that is being unfolded.</summary>
internal enum LayerOrigin
{
    Own,
    Extended,
    Nested,
}

/// <summary>An element as it applies to one object.</summary>
internal sealed class TemplateLayer(MarkupElement element, TemplateNode scope, LayerOrigin origin, string? counter)
{
    public MarkupElement Element => element;

    /// <summary>The object made by the root of the template or style that the element is written in.</summary>
    public TemplateNode Scope => scope;

    public LayerOrigin Origin => origin;

    /// <summary>The component class that the element's own tag names, if it does.</summary>
    public string? TagComponent { get; set; }

    /// <summary>The sub-elements that set components and make no objects.</summary>
    public List<MarkupElement> Components { get; } = [];

    public TemplateLayer For(MarkupElement other) => new(other, scope, origin, counter);

    public string Counted(string text) => counter == null ? text : text.Replace("{i}", counter);
}
