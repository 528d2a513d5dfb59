using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.ExceptionServices;

namespace Content;

/// <summary>Runs the makers whose inputs have changed, side by side, and brings the content folder up to date.</summary>
public sealed class ContentBuild(Workspace workspace)
{
    /// <summary>Changes when results have to be installed anew although no maker has changed.</summary>
    private const string Layout = "2";

    private const int MakersAtOnce = 3;

    private readonly MakerCache _cache = new(workspace);

    /// <summary>One instance of every class that implements <typeparamref name="T"/> in this program.</summary>
    public static IReadOnlyList<T> All<T>() =>
    [
        .. typeof(IMaker).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (T)Activator.CreateInstance(type)!),
    ];

    /// <summary>Builds everything, or only the makers that are named.</summary>
    public void Run(params string[] only)
    {
        var makers = All<IMaker>().Where(maker => only.Length == 0 || only.Contains(maker.Name)).ToList();
        Directory.CreateDirectory(workspace.Output);
        try
        {
            // Each holds its pictures until they are packed. The drawing itself keeps all cores busy.
            var few = new ParallelOptions { MaxDegreeOfParallelism = MakersAtOnce };
            Parallel.ForEach(Partitioner.Create(makers, EnumerablePartitionerOptions.NoBuffering), few, Update);
        }
        catch (AggregateException errors)
        {
            ExceptionDispatchInfo.Throw(errors.Flatten().InnerExceptions[0]);
        }
    }

    private void Update(IMaker maker)
    {
        // A stamp holds the version of the installed result, then the files that belong to it.
        var stamp = Path.Combine(workspace.Root, "build", "stamps", maker.Name);
        var installed = File.Exists(stamp) ? File.ReadAllLines(stamp) : [""];
        var oldFiles = installed.Skip(1).Select(file => Path.Combine(workspace.Output, file)).ToList();
        var fingerprint = _cache.Fingerprint(maker);
        var version = $"{fingerprint} {Layout}";
        if (installed[0] == version && oldFiles.All(File.Exists))
            return;

        var clock = Stopwatch.StartNew();
        var result = _cache.Obtain(maker, fingerprint);
        var files = Directory.EnumerateFiles(result, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(result, file)).ToList();
        foreach (var file in oldFiles.Where(File.Exists))
            File.Delete(file);
        foreach (var file in files)
            FileCopy.To(Path.Combine(workspace.Output, file), Path.Combine(result, file));

        Directory.CreateDirectory(Path.GetDirectoryName(stamp)!);
        File.WriteAllLines(stamp, [version, .. files]);
        Console.WriteLine($"content: {maker.Name}, {files.Count} files, {clock.Elapsed.TotalSeconds:0.0} s");
    }
}
