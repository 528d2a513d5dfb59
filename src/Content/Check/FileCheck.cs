using System.Globalization;
using Tables;

namespace Content;

/// <summary>Files that rows name and that the build has not made.</summary>
internal sealed class FileCheck : ICheck
{
    public string Kind => "file";

    public IEnumerable<Mention> FindMissing(Sources sources) => sources.Named<BuiltFileAttribute>()
        .Select(file => file.Entry with { Name = string.Format(CultureInfo.InvariantCulture, file.By.Path, file.Entry.Name) })
        .Where(file => !File.Exists(Path.Combine(sources.Workspace.Output, file.Name)));
}
