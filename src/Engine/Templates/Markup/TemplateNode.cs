namespace Engine;

/// <summary>One object of a template after styles and nested templates are unfolded.</summary>
internal sealed class TemplateNode(string name, TemplateNode? parent)
{
    public string Name => name;

    public TemplateNode? Parent => parent;

    public string Path => parent == null ? "" : parent.Parent == null ? name : $"{parent.Path}/{name}";

    public bool IsRect { get; set; }

    /// <summary>The templates that this object is the root of: the one its tag names, then those which that one extends.</summary>
    public List<string> Templates { get; } = [];

    /// <summary>The elements that say something about this object; later ones override earlier ones.</summary>
    public List<TemplateLayer> Layers { get; } = [];

    public List<TemplateNode> Children { get; } = [];

    public TemplateNode? Find(string path)
    {
        var node = this;
        foreach (var step in path.Split('/'))
        {
            node = step switch
            {
                "" or "." => node,
                ".." => node?.Parent,
                _ => node?.Children.Find(child => child.Name == step),
            };
        }

        return node;
    }

    /// <summary>This node and all below it, parents first.</summary>
    public List<TemplateNode> Flatten()
    {
        var nodes = new List<TemplateNode>();
        AddTo(nodes);
        return nodes;
    }

    private void AddTo(List<TemplateNode> nodes)
    {
        nodes.Add(this);
        foreach (var child in Children)
            child.AddTo(nodes);
    }
}
