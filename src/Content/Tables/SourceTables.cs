using Tables;

namespace Content;

/// <summary>The rules' view of tables as they are written, each compiled at its first query.</summary>
internal sealed class SourceTables(IReadOnlyDictionary<string, TableSource> sources) : ITables
{
    private readonly Dictionary<Type, object> _tables = [];

    public T? Find<T>(int id)
        where T : class => Table<T>().QueryRecord(id);

    public T? Find<T>(int id1, int id2)
        where T : class => Table<T>().QueryRecord(id1, id2);

    public IReadOnlyList<T> All<T>()
        where T : class => Table<T>().QueryRecords();

    /// <summary>Each record with the row that it is made from.</summary>
    public IEnumerable<(T Row, SourceRow Source)> WithSources<T>()
        where T : class => All<T>().Zip(sources[TableNames.Of(typeof(T))].Rows);

    private ITable<T> Table<T>()
        where T : class
    {
        if (!_tables.TryGetValue(typeof(T), out var table))
        {
            var name = TableNames.Of(typeof(T));
            var file = sources[name].Compile();
            Scramble.Apply(file);
            _tables.Add(typeof(T), table = TableFile.Load<T>(file, name)!);
        }

        return (ITable<T>)table;
    }
}
