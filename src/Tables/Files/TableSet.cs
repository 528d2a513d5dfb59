namespace Tables;

/// <summary>The tables of one content folder, each loaded at its first query, for the server and the tools. One thread at a time.</summary>
/// <param name="contentFolder">Where they are.</param>
/// <param name="language">That of the texts.</param>
/// <param name="hotfix">The folder of an installed hot fix, whose tables take the place of the others.</param>
public sealed class TableSet(string contentFolder, SystemLanguage language = SystemLanguage.English, string? hotfix = null) : ITables
{
    private readonly Dictionary<Type, object> _tables = [];

    /// <summary>The game's global constants.</summary>
    public ConfigDefine Config => Get<ConfigDefine>(0);

    /// <summary>The record with this key, or null: for keys that come from a player.</summary>
    public T? Find<T>(int id)
        where T : class => Table<T>().QueryRecord(id);

    public T? Find<T>(int id1, int id2)
        where T : class => Table<T>().QueryRecord(id1, id2);

    /// <summary>The record with this key, which the content has to hold.</summary>
    public T Get<T>(int id)
        where T : class => Find<T>(id) ?? throw new KeyNotFoundException($"The table {TableNames.Of(typeof(T))} has no row {id}.");

    /// <summary>All records in the order of the file.</summary>
    public IReadOnlyList<T> All<T>()
        where T : class => Table<T>().QueryRecords();

    private ITable<T> Table<T>()
        where T : class
    {
        if (_tables.TryGetValue(typeof(T), out var loaded))
            return (ITable<T>)loaded;

        var name = TableNames.Of(typeof(T), (int)language);
        var bytes = File.ReadAllBytes(ContentFolder.FileOf(contentFolder, hotfix, TableNames.PathOf(name)));
        Scramble.Apply(bytes);
        var table = TableFile.Load<T>(bytes, name) ?? throw new InvalidDataException($"The file of the table {name} holds no table.");
        _tables.Add(typeof(T), table);
        return table;
    }
}
