/*
 * Gives a test its own Workspace on disk: Write creates missing folders and replaces a file that
 * exists, and Dispose deletes the whole tree.
 */
namespace Content.Tests;

/// <summary>An empty checkout in a temporary folder.</summary>
public sealed class ScratchCheckout : IDisposable
{
    public Workspace Workspace { get; } = new(Directory.CreateTempSubdirectory("content-test-").FullName);

    public void Write(string path, string text)
    {
        var file = new FileInfo(Path.Combine(Workspace.Root, path));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, text);
    }

    public void Dispose() => Directory.Delete(Workspace.Root, recursive: true);
}
