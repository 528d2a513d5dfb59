/*
 * Connects animation files to the asset system: Register hands over the loaders for clip sets,
 * single clips and skeletons, and MakeBehaviour builds the state behaviours that a clip file
 * names.
 */
namespace Engine;

/// <summary>How clips and skeletons are found by name, and how their files reach other assets and classes.</summary>
internal static class AnimationAssets
{
    public static void Register()
    {
        AssetKinds.Register(".anim", ClipSet.Load);
        AssetKinds.Register(LoadClip);
        AssetKinds.RegisterLoad<SkeletonData>(BeginSkeleton);
    }

    public static StateBehaviour MakeBehaviour(string className, IEnumerable<(string Member, string Value)> settings)
    {
        if (TemplateTypes.Find(className) is not { } type || !type.IsSubclassOf(typeof(StateBehaviour)) || !TemplateTypes.CanMake(type))
            throw new FormatException($"There is no state behaviour '{className}'.");

        var behaviour = (StateBehaviour)Activator.CreateInstance(type, nonPublic: true)!;
        var writer = new RecordWriter(new ValueReader(StyleSheet.Current));
        foreach (var (member, value) in settings)
            writer.Set(behaviour, member, value);
        return behaviour;
    }

    /// <summary>
    /// For hero[walk] the split gives "hero" and "walk]", and the pattern takes off the closing
    /// bracket, which leaves the clip walk of hero.anim.
    /// </summary>
    private static Clip LoadClip(string name) => name.Split('[', 2) is [var file, [.. var clip, ']']]
        ? Assets.Require<ClipSet>(file).FindClip(clip) ?? throw new FormatException($"'{file}.anim' has no clip '{clip}'.")
        : throw new FormatException($"A clip is named like file[clip], not '{name}'.");

    private static AssetLoad BeginSkeleton(string name)
    {
        var path = $"skeletons/{name}.json";
        var file = Assets.FindFile(path) ?? Assets.FindNamed($"{name}.skeleton.json") ?? throw AssetKinds.NoFile(path);
        // Reading and parsing run on a worker; the second step takes the result, so a failure
        // there is thrown anew, and only then fetches the sprites.
        var reading = Workers.Watch(Task.Run(() => SkeletonData.Read(name, File.ReadAllText(file), AppFolders.SourceOf(file))));
        return new AssetLoad(reading, () => reading.GetAwaiter().GetResult().Dress(Assets.Get<Sprite>));
    }
}
