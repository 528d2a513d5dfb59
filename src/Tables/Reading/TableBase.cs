using System.Globalization;
using System.Reflection;

namespace Tables;

/// <summary>The rows of a table as texts, each turned into a record when it is first asked for.</summary>
public abstract class TableBase<T>(string tableName) : ITable<T>
    where T : class
{
    private static readonly PropertyInfo[] s_props = RecordSchema.Properties(typeof(T));
    private static readonly FieldInfo[] s_fields = RecordSchema.Fields(typeof(T));

    private string[][] _rows = [];
    private T?[] _records = [];
    private List<T>? _listRecords;

    /// <summary>Whether every row has been converted for <see cref="QueryRecords"/>.</summary>
    public bool fullRecords => _listRecords != null;

    /// <summary>Reads the body that starts at <paramref name="start"/>, behind any header, and indexes its rows.</summary>
    public abstract void LoadTable(byte[] bytes, int start);

    public virtual T? QueryRecord(int id) => null;

    public virtual T? QueryRecord(int id1, int id2) => null;

    public virtual List<T> QueryRecords() => _listRecords ??= [.. Enumerable.Range(0, _rows.Length).Select(RecordAt)];

    /// <summary>A new record, filled as far as the cells go.</summary>
    public T ConvertToObject(string[] cells)
    {
        var record = Instantiate();
        var members = s_props.Length + s_fields.Length;
        if (members != cells.Length)
            TableLog.Error($"{typeof(T).FullName} dataCols: {cells.Length} != cs.fields:{members}id:{cells.FirstOrDefault()}");

        for (var i = 0; i < s_props.Length && i < cells.Length; i++)
            s_props[i].SetValue(record, ReadValue(s_props[i].PropertyType, cells[i]));
        for (var i = 0; i < s_fields.Length && s_props.Length + i < cells.Length; i++)
            s_fields[i].SetValue(record, ReadValue(s_fields[i].FieldType, cells[s_props.Length + i]));
        return record;
    }

    /// <summary>The value of a cell. An unreadable list or JSON cell is logged and gives null; an unreadable scalar throws.</summary>
    public object? ReadValue(Type type, string text)
    {
        try
        {
            return Cell.Read(type, text);
        }
        catch (Exception error) when (!Cell.IsScalar(type))
        {
            TableLog.Error($"{error.Message} \n {tableName}读取配置表错误 {type.Name}:{text}");
            return null;
        }
    }

    protected static bool TryReadKey(string[] cells, int column, out int key)
    {
        key = 0;
        return column < cells.Length && int.TryParse(cells[column], NumberStyles.Integer, CultureInfo.InvariantCulture, out key);
    }

    protected string[][] ReadRows(byte[] bytes, int start)
    {
        _rows = TableFile.ReadRows(bytes.AsSpan(start));
        _records = new T?[_rows.Length];
        return _rows;
    }

    protected T RecordAt(int row) => _records[row] ??= ConvertToObject(_rows[row]);

    protected InvalidDataException Fault(string problem) => new($"The table {tableName} {problem}.");

    private static T Instantiate() => Activator.CreateInstance<T>();
}
