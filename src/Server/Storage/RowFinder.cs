using System.Linq.Expressions;
using SQLite;
using SQLitePCL;

namespace Server;

/// <summary>
/// Reads rows by their key. The connection's own look-up prepares its statement and reflects on every column each time, which
/// would be half the cost of a round of battle.
/// </summary>
internal sealed class RowFinder(SQLiteConnection db) : IDisposable
{
    private readonly Dictionary<Type, sqlite3_stmt> _statements = [];

    public T? Find<T>(long id) where T : class, new()
    {
        if (!_statements.TryGetValue(typeof(T), out var statement))
            _statements[typeof(T)] = statement = SQLite3.Prepare2(db.Handle, Reader<T>.Query);

        try
        {
            SQLite3.BindInt64(statement, 1, id);
            return SQLite3.Step(statement) switch
            {
                SQLite3.Result.Row => Reader<T>.Read(statement),
                SQLite3.Result.Done => null,
                var failure => throw SQLiteException.New(failure, SQLite3.GetErrmsg(db.Handle)),
            };
        }
        finally
        {
            SQLite3.Reset(statement);
        }
    }

    public void Dispose()
    {
        foreach (var statement in _statements.Values)
            SQLite3.Finalize(statement);
        _statements.Clear();
    }

    /// <summary>A column that is null, as one added to an old file is, leaves its property as it was made.</summary>
    private static ConditionalExpression ReadInto(MemberExpression property, Expression statement, int column)
    {
        var type = Nullable.GetUnderlyingType(property.Type) ?? property.Type;
        Expression value = type == typeof(string) ? Column(nameof(SQLite3.ColumnString))
            : type == typeof(byte[]) ? Column(nameof(SQLite3.ColumnByteArray))
            : type == typeof(double) || type == typeof(float) ? Column(nameof(SQLite3.ColumnDouble))
            : type == typeof(bool) ? Expression.NotEqual(Column(nameof(SQLite3.ColumnInt64)), Expression.Constant(0L))
            : Column(nameof(SQLite3.ColumnInt64));
        return Expression.IfThen(
            Expression.NotEqual(Column(nameof(SQLite3.ColumnType)), Expression.Constant(SQLite3.ColType.Null)),
            Expression.Assign(property, Expression.Convert(value, property.Type)));

        MethodCallExpression Column(string method) =>
            Expression.Call(typeof(SQLite3), method, null, statement, Expression.Constant(column));
    }

    private static class Reader<T> where T : class, new()
    {
        private static readonly TableMapping s_table = new(typeof(T));

        public static string Query { get; } =
            $"select {string.Join(", ", s_table.Columns.Select(column => $"\"{column.Name}\""))} from \"{s_table.TableName}\" "
            + $"where \"{s_table.PK.Name}\" = ?";

        public static Func<sqlite3_stmt, T> Read { get; } = Compile();

        private static Func<sqlite3_stmt, T> Compile()
        {
            var (statement, row) = (Expression.Parameter(typeof(sqlite3_stmt)), Expression.Variable(typeof(T)));
            Expression[] steps =
            [
                Expression.Assign(row, Expression.New(typeof(T))),
                .. s_table.Columns.Select((column, index) => ReadInto(Expression.Property(row, column.PropertyName), statement, index)),
                row,
            ];
            return Expression.Lambda<Func<sqlite3_stmt, T>>(Expression.Block([row], steps), statement).Compile();
        }
    }
}
