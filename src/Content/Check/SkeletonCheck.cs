using Tables;

namespace Content;

/// <summary>Skeletons that rows name and that the build has not made.</summary>
internal sealed class SkeletonCheck : ICheck
{
    public string Kind => "skeleton";

    public IEnumerable<Mention> FindMissing(Sources sources) => sources.Named<SkeletonAttribute>().Select(skeleton => skeleton.Entry)
        .Where(mention => !File.Exists(Path.Combine(sources.Workspace.Output, "skeletons", mention.Name + ".json")));
}
