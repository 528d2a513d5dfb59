using Tables;

namespace Content;

/// <summary>Objects on a path in a table whose name no template has. Those that lists make are numbered.</summary>
internal sealed class ObjectCheck : ICheck
{
    private const string Instance = "(Clone)";

    public string Kind => "object";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var named = sources.Templates.Values.SelectMany(template => template.DescendantsAndSelf())
            .Select(element => (string?)element.Attribute("name"))
            .Concat(sources.Templates.Keys.Select(Path.GetFileNameWithoutExtension)).ToHashSet();
        return
            from path in sources.Named<ObjectPathAttribute>()
            from step in path.Entry.Name.Split('/').Index()
            let name = step.Item.Replace(Instance, "")
            where !named.Contains(name) && (step.Index == 0 || !int.TryParse(name, out _))
            select path.Entry with { Name = name };
    }
}
