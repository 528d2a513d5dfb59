namespace Content;

/// <summary>Copies the sources that the engine reads as they are written: templates, styles, materials, shaders and clips.</summary>
internal sealed class PlainFileMaker : IMaker
{
    private static readonly string[] s_folders = ["ui", "world", "fx", "scenes", "data", "materials", "scenarios"];

    public string Name => "plain";

    public IEnumerable<string> Inputs => s_folders.Select(folder => $"assets/{folder}");

    public void Make(Workspace workspace, string output)
    {
        foreach (var file in Inputs.SelectMany(input => workspace.Files(input)))
        {
            SourceFile.ReadText(file);
            FileCopy.To(Path.Combine(output, Path.GetRelativePath(workspace.Assets, file)), file);
        }
    }
}
