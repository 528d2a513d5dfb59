namespace Tables;

/// <summary>A table keyed by its first two columns. A row without a free pair of numbers is only in the list of all records.</summary>
public abstract class TableDobuleKey<T>(string tableName) : TableBase<T>(tableName)
    where T : class
{
    private readonly Dictionary<(int First, int Second), int> _mapIdx = [];

    public override void LoadTable(byte[] bytes, int start)
    {
        var rows = ReadRows(bytes, start);
        _mapIdx.EnsureCapacity(rows.Length);
        for (var row = 0; row < rows.Length; row++)
        {
            if (TryReadKey(rows[row], 0, out var first) && TryReadKey(rows[row], 1, out var second))
                _mapIdx.TryAdd((first, second), row);
        }
    }

    public override T? QueryRecord(int id1, int id2) => GetRowIdx(id1, id2, out var row) ? RecordAt(row) : null;

    public bool GetRowIdx(int id1, int id2, out int row) => _mapIdx.TryGetValue((id1, id2), out row);
}

/// <summary>A table with two keys, from a shipped file.</summary>
public sealed class TableBinaryDoubleKey<T>(string tableName) : TableDobuleKey<T>(tableName)
    where T : class;

/// <summary>A table with two keys, from the cache of the workbooks.</summary>
public sealed class TableExcelBinaryDoubleKey<T>(string tableName) : TableDobuleKey<T>(tableName)
    where T : class;
