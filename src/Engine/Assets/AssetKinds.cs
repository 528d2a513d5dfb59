namespace Engine;

/// <summary>How each type of asset is loaded from its name. A kind serves its subclasses too.</summary>
public static class AssetKinds
{
    private static readonly Dictionary<Type, Func<string, AssetLoad>> s_kinds = [];

    static AssetKinds()
    {
        RegisterLoad<SceneObject>(Templates.BeginObject);
        RegisterLoad<SceneTemplate>(SceneTemplate.Begin);
        RegisterLoad<Sprite>(name =>
            new AssetLoad(SpriteSource.Prepare(name), () => SpriteSource.Find(name)) { IsAtHand = SpriteSource.IsDrawn(name) });
        RegisterLoad<Texture>(BeginTexture);
        Register<DataAsset>(Templates.ReadData);
        Register<TextAsset>(TextAsset.Load);
        Register<Material>(MaterialFile.Extension, file => MaterialFile.Load(file, Assets.Get<Texture>));
        Register(name => Primitives.Find(name) ?? throw new FileNotFoundException($"There is no mesh \"{name}\"."));
        AnimationAssets.Register();
    }

    /// <summary>A kind that finds its own file by the asset's name. Any exception fails the load.</summary>
    public static void Register<T>(Func<string, T> load) where T : class =>
        RegisterLoad<T>(name => AssetLoad.OnMainThread(() => load(name)));

    /// <summary>A kind whose file is called like the asset with an ending, in any sub-folder.</summary>
    public static void Register<T>(string ending, Func<string, T> loadFile) where T : class =>
        Register(name => loadFile(Assets.FindNamed(name + ending) ?? throw NoFile(name + ending)));

    /// <summary>A kind that leaves part of its work to workers.</summary>
    public static void RegisterLoad<T>(Func<string, AssetLoad> begin) where T : class => s_kinds[typeof(T)] = begin;

    public static FileNotFoundException NoFile(string name) => new($"There is no file \"{name}\".");

    /// <summary>Loads all files of an ending and gives the faults that it meets.</summary>
    internal static List<string> Check<T>(string ending, Action<T>? use = null) where T : class
    {
        var faults = new List<string>();
        foreach (var file in Assets.Files.Where(name => name.EndsWith(ending, StringComparison.Ordinal)))
        {
            try
            {
                var asset = Assets.Require<T>(Path.GetFileNameWithoutExtension(file));
                use?.Invoke(asset);
            }
            catch (Exception fault) when (fault is FormatException or IOException or InvalidDataException)
            {
                faults.Add(fault.Message);
            }
        }

        return faults;
    }

    internal static bool IsAsset(Type type) => Find(type) != null;

    internal static AssetLoad Begin(Type type, string name) =>
        (Find(type) ?? throw new NotSupportedException($"{type.Name} is no kind of asset."))(name);

    private static Func<string, AssetLoad>? Find(Type? type) =>
        type == null ? null : s_kinds.GetValueOrDefault(type) ?? Find(type.BaseType);

    private static AssetLoad BeginTexture(string name)
    {
        var texture = Texture.Open(SpriteSource.TextureFile(name) ?? throw NoFile($"textures/{name}.png"));
        return new AssetLoad(texture.ReadAhead(), () => texture);
    }
}
