namespace Tables;

/// <summary>A table keyed by its first column. A row whose key is no number or is taken gets the number of keys before it.</summary>
public abstract class TableSingleKey<T>(string tableName) : TableBase<T>(tableName)
    where T : class
{
    private readonly Dictionary<int, int> _mapIdx = [];

    public override void LoadTable(byte[] bytes, int start)
    {
        var rows = ReadRows(bytes, start);
        _mapIdx.EnsureCapacity(rows.Length);
        for (var row = 0; row < rows.Length; row++)
        {
            if (TryReadKey(rows[row], 0, out var key) && _mapIdx.TryAdd(key, row))
                continue;
            if (!_mapIdx.TryAdd(_mapIdx.Count, row))
                throw Fault($"has no free key for row {row}");
        }
    }

    public override T? QueryRecord(int id) => _mapIdx.TryGetValue(id, out var row) ? RecordAt(row) : null;
}

/// <summary>A table with one key, from a shipped file.</summary>
public sealed class TableBinarySignleKey<T>(string tableName) : TableSingleKey<T>(tableName)
    where T : class;

/// <summary>A table with one key, from the cache of the workbooks.</summary>
public sealed class TableExcelBinarySignleKey<T>(string tableName) : TableSingleKey<T>(tableName)
    where T : class;
