using Tables;

namespace Content;

/// <summary>Objects on a path in a table whose name no template has. Those that lists make are numbered.</summary>
internal sealed class ObjectCheck : ICheck
{
    private const string Instance = "(Clone)";

    public string Kind => "object";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var named = sources.Templates.SelectMany(template => template.Value.DescendantsAndSelf().Select(element => (string?)element.Attribute("name"))
            .Append(Path.GetFileNameWithoutExtension(template.Key))).ToHashSet();
        return
            from path in sources.Named<ObjectPathAttribute>()
            from step in path.Entry.Name.Split('/').Index()
            let name = step.Item.Replace(Instance, "")
            where !named.Contains(name) && (step.Index == 0 || !int.TryParse(name, out _))
            select path.Entry with { Name = name };
    }
}
