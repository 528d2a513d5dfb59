namespace Content;

/// <summary>Copies a file to a place whose folders may not exist yet.</summary>
public static class FileCopy
{
    public static void To(string target, string source)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.Copy(source, target, overwrite: true);
    }
}
