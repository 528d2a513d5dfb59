namespace Client;

/// <summary>Reads a shipped table file, or the copy that a hot update has installed in its place.</summary>
public static class TableBinaryHelper
{
    public const string Version = TableFile.Version;

    /// <summary>The unscrambled bytes of a record class's table, or null if it has no file.</summary>
    public static byte[]? ReadTable(Type type)
    {
        var path = Path.Combine(AppFolders.Content, TableNames.PathOf(DataService.GetTableName(type)));
        var bytes = CoreUtils.assetService.LoadFile(path, readHotfix: true);
        if (bytes != null)
            CoreUtils.Decrypt(bytes);
        return bytes;
    }

    /// <summary>Builds a table anew, past the cache of the data service.</summary>
    public static ITable<T>? LoadTable<T>() where T : class => TableFile.Load<T>(ReadTable(typeof(T)), DataService.GetTableName(typeof(T)));
}
