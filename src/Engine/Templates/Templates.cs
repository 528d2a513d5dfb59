namespace Engine;

/// <summary>Turns template files into dormant objects and data assets. The game gets them through <see cref="Assets"/>.</summary>
public static class Templates
{
    /// <summary>The names of the templates that make one object tree: no scenes, no data assets.</summary>
    public static IEnumerable<string> Names =>
        TemplateLibrary.Current.Names.Where(name => MakesObject(Root(name))).Order(StringComparer.Ordinal);

    /// <summary>Has a worker read what all templates share, while the program opens its window. The content has been mounted.</summary>
    public static void ReadAhead() => TemplateLibrary.ReadAhead();

    /// <summary>Builds a template anew with its sample data. The tree is dormant until it is woken.</summary>
    /// <exception cref="TemplateException">The template is faulty.</exception>
    public static SceneObject BuildSample(string name) => TemplateBuilder.Build(Expand(name, withSamples: true), withSamples: true);

    /// <summary>Builds every template, scene and data asset, and gives the faults that it meets.</summary>
    public static List<string> Check()
    {
        var (faults, tracks) = (new List<string>(), new TrackCheck());
        try
        {
            faults.AddRange(StyleSheet.Current.FindFaults());
        }
        catch (TemplateException fault)
        {
            return [fault.Message];
        }

        foreach (var name in TemplateLibrary.Current.Names)
        {
            try
            {
                if (IsData(Root(name)))
                    ReadData(name);
                else
                    tracks.Add((SceneObject)BeginObject(name).Finish());
            }
            catch (TemplateException fault)
            {
                faults.Add(fault.Message);
            }
        }

        return [.. faults.Concat(tracks.Faults).Distinct()];
    }

    /// <summary>Unfolds the template and has the atlas pages that it names decoded meanwhile.</summary>
    internal static AssetLoad BeginObject(string name)
    {
        var root = Expand(name, withSamples: false);
        var sprites = root.Flatten().SelectMany(node => node.Layers)
            .SelectMany(layer => layer.Components.Prepend(layer.Element))
            .Distinct()
            .SelectMany(element => element.Attributes)
            .Where(attribute => attribute.Value.EndsWith(']') && !attribute.Name.StartsWith("sample.", StringComparison.Ordinal))
            .Select(attribute => attribute.Value)
            .Distinct();
        return new AssetLoad(Task.WhenAll(sprites.Select(SpriteSource.Prepare)), () => TemplateBuilder.Build(root, withSamples: false));
    }

    internal static DataAsset ReadData(string name)
    {
        var root = Root(name);
        if (!IsData(root))
            throw root.Error($"<{root.Tag}> is no class derived from {nameof(DataAsset)}.");

        var data = (DataAsset)Activator.CreateInstance(TemplateTypes.Find(root.Tag)!, nonPublic: true)!;
        data.AssetName = name;
        var isShared = TemplateFiles.IsLibrary(Path.GetFileName(root.File));
        new RecordWriter(new ValueReader(StyleSheet.Current)).Fill(data, root, except: isShared ? "name" : null);
        return data;
    }

    private static MarkupElement Root(string name) =>
        TemplateLibrary.Current.FindTemplate(name) ?? throw new FileNotFoundException($"There is no template \"{name}\".");

    private static bool IsData(MarkupElement root) => TemplateTypes.Find(root.Tag)?.IsAssignableTo(typeof(DataAsset)) == true;

    private static bool MakesObject(MarkupElement root) => root.Tag != "scene" && !IsData(root);

    private static TemplateNode Expand(string name, bool withSamples) =>
        new TemplateExpander(TemplateLibrary.Current, withSamples).Expand(name[(name.LastIndexOf('/') + 1)..], Root(name));
}
