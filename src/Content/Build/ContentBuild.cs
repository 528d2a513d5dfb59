using System.Collections.Concurrent;
using System.Diagnostics;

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

    /// <summary>Builds everything, or only the makers that are named. What one cannot make is told at once, and the others go on.</summary>
    /// <returns>Whether all has been made.</returns>
    public bool Run(params string[] only)
    {
        NativeHeap.KeepLittle();
        Directory.CreateDirectory(workspace.Output);
        RemoveLeftovers();
        var due = All<IMaker>().Where(maker => only.Length == 0 || only.Contains(maker.Name))
            .AsParallel().AsOrdered().Select(maker => (Maker: maker, Fingerprint: _cache.Fingerprint(maker)))
            .Where(item => !IsInstalled(item.Maker, item.Fingerprint)).OrderByDescending(item => item.Maker.IsQuick).ToList();
        var (done, faults) = (0, new ConcurrentDictionary<string, Exception>());

        // Each holds its pictures until they are packed. The drawing itself keeps all cores busy.
        var few = new ParallelOptions { MaxDegreeOfParallelism = MakersAtOnce };
        Parallel.ForEach(Partitioner.Create(due, EnumerablePartitionerOptions.NoBuffering), few, item =>
        {
            var clock = Stopwatch.StartNew();
            try
            {
                var files = Install(item.Maker, item.Fingerprint);
                Console.WriteLine(
                    $"content {Interlocked.Increment(ref done)}/{due.Count}: {item.Maker.Name}, {files} files, {clock.Elapsed.TotalSeconds:0.0} s");
            }
            catch (Exception fault)
            {
                // A table that several makers read is told of once.
                if (faults.TryAdd(fault.Message, fault))
                    ContentException.Tell(fault);
            }
        });
        return faults.IsEmpty;
    }

    private static string VersionOf(string fingerprint) => $"{fingerprint} {Layout}";

    private string Stamps => Path.Combine(workspace.Root, "build", "stamps");

    /// <summary>Holds the version of the installed result, then the files that belong to it.</summary>
    private string StampOf(IMaker maker) => Path.Combine(Stamps, maker.Name);

    private IEnumerable<string> FilesIn(string[] stamp) => stamp.Skip(1).Select(file => Path.Combine(workspace.Output, file));

    /// <summary>What a maker made that is gone would go to players for ever. The names of the scripts' own stamps have an extension.</summary>
    private void RemoveLeftovers()
    {
        Directory.CreateDirectory(Stamps);
        var leftovers = Directory.GetFiles(Stamps).Where(file => !Path.HasExtension(file))
            .ExceptBy(All<IMaker>().Select(maker => maker.Name), Path.GetFileName);
        foreach (var stamp in leftovers)
        {
            Remove(stamp);
            File.Delete(stamp);
        }
    }

    private bool IsInstalled(IMaker maker, string fingerprint) =>
        File.Exists(StampOf(maker)) && File.ReadAllLines(StampOf(maker)) is [var version, ..] stamp
        && version == VersionOf(fingerprint) && FilesIn(stamp).All(File.Exists);

    private int Install(IMaker maker, string fingerprint)
    {
        var result = _cache.Obtain(maker, fingerprint);
        var files = Directory.EnumerateFiles(result, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(result, file)).ToList();
        var stamp = StampOf(maker);
        if (File.Exists(stamp))
            Remove(stamp);
        foreach (var file in files)
            FileCopy.To(Path.Combine(workspace.Output, file), Path.Combine(result, file));

        File.WriteAllLines(stamp, [VersionOf(fingerprint), .. files]);
        return files.Count;
    }

    private void Remove(string stamp)
    {
        foreach (var file in FilesIn(File.ReadAllLines(stamp)).Where(File.Exists))
            File.Delete(file);
    }
}
