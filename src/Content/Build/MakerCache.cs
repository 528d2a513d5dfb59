using System.Security.Cryptography;
using System.Text;

namespace Content;

/// <summary>
/// Keeps the makers' results by the fingerprint of their inputs, for all checkouts of a user, so that a new branch or clone
/// draws nothing twice. The environment variable CONTENT_CACHE names another folder.
/// </summary>
internal sealed class MakerCache(Workspace workspace)
{
    private const int KeptResults = 10;

    private readonly string _root =
        Environment.GetEnvironmentVariable("CONTENT_CACHE") ?? FolderOfUser() ?? Path.Combine(workspace.Root, "build", "cache");

    public string Fingerprint(IMaker maker)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var (input, file) in maker.Inputs.SelectMany(input => workspace.Files(input), (input, file) => (input, file)))
        {
            var name = Path.GetRelativePath(workspace.Root, file).Replace('\\', '/');
            if (name != input && (name.Contains("/obj/") || name.Contains("/bin/")))
                continue;
            hash.AppendData(Encoding.UTF8.GetBytes(name + '\0'));
            hash.AppendData(File.ReadAllBytes(file));
        }

        foreach (var recipe in NamedRecipes.Of(maker, workspace))
            hash.AppendData(Encoding.UTF8.GetBytes(recipe));
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 12));
    }

    /// <summary>The folder with the maker's result, made now unless it is kept already.</summary>
    public string Obtain(IMaker maker, string fingerprint)
    {
        var result = Path.Combine(_root, maker.Name, fingerprint);
        if (!Directory.Exists(result))
            Make(maker, result);
        HalvedPages.Complete(result);
        Directory.SetLastWriteTimeUtc(result, DateTime.UtcNow);
        foreach (var old in Directory.GetParent(result)!.GetDirectories().OrderByDescending(folder => folder.LastWriteTimeUtc)
            .Skip(KeptResults))
            Discard(old.FullName);
        return result;
    }

    /// <summary>Null for a user without a home that can be written to, whose checkout keeps its own cache.</summary>
    private static string? FolderOfUser()
    {
        const Environment.SpecialFolderOption OnlyNamed = Environment.SpecialFolderOption.DoNotVerify;
        try
        {
            var data = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, OnlyNamed);
            return Directory.CreateDirectory(Path.Combine(data, "hearthmarch-build")).FullName;
        }
        catch (Exception error) when (error is UnauthorizedAccessException or IOException)
        {
            return null;
        }
    }

    private void Make(IMaker maker, string result)
    {
        var works = Directory.CreateDirectory(Path.Combine(_root, "work"));
        foreach (var left in works.GetDirectories().Where(folder => folder.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1)))
            Discard(left.FullName);
        var work = works.CreateSubdirectory(Path.GetRandomFileName()).FullName;
        try
        {
            maker.Make(workspace, work);
            Directory.GetParent(result)!.Create();
            Directory.Move(work, result);
        }
        catch (IOException) when (Directory.Exists(result))
        {
            // A build in another checkout has made the same result meanwhile.
        }
        finally
        {
            Discard(work);
        }
    }

    private static void Discard(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (IOException)
        {
            // Moved into place, or being removed by another build.
        }
    }
}
