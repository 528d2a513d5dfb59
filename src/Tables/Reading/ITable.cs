namespace Tables;

/// <summary>One loaded table. Its records and its list are shared between all callers, who never change them.</summary>
public interface ITable<T>
    where T : class
{
    /// <summary>The record with this key; null if there is none or the table has two keys.</summary>
    T? QueryRecord(int id);

    /// <summary>The record with these keys; null if there is none or the table has one key.</summary>
    T? QueryRecord(int id1, int id2);

    /// <summary>All records in the order of the file.</summary>
    List<T> QueryRecords();
}
