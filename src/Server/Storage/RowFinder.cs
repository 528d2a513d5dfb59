/*
 * Looks up rows by one integer column through prepared statements that are kept for reuse. Where
 * prepares a statement the first time a type and column are asked for, binds the value, steps
 * through the result and passes each row to Reader<T>.Read, a delegate built once per type from
 * its columns; Find is the same search on the primary key. Since calls share a statement, two
 * searches must not run on one finder at the same time.
 */
using System.Linq.Expressions;
using SQLite;
using SQLitePCL;

namespace Server;

/// <summary>
/// Reads rows by their key, or by whose they are. The connection's own queries prepare their statement and reflect on every column each
/// time, which would be half of the server's work.
/// </summary>
internal sealed class RowFinder(SQLiteConnection db) : IDisposable
{
    private readonly Dictionary<(Type, string), sqlite3_stmt> _statements = [];

    public T? Find<T>(long id) where T : class, new() => Where<T>(Reader<T>.Key, id).FirstOrDefault();

    /// <summary>In the order of their keys.</summary>
    public List<T> Where<T>(string column, long value) where T : class, new()
    {
        if (!_statements.TryGetValue((typeof(T), column), out var statement))
        {
            // Only the value can be a parameter, so the column becomes part of the text and must
            // name one of T's columns.
            _statements[(typeof(T), column)] = statement =
                SQLite3.Prepare2(db.Handle, $"{Reader<T>.Select} where \"{column}\" = ? order by \"{Reader<T>.Key}\"");
        }

        try
        {
            SQLite3.BindInt64(statement, 1, value);
            var rows = new List<T>();
            while (true)
            {
                switch (SQLite3.Step(statement))
                {
                    case SQLite3.Result.Row:
                        rows.Add(Reader<T>.Read(statement));
                        break;
                    case SQLite3.Result.Done:
                        return rows;
                    case var failure:
                        throw SQLiteException.New(failure, SQLite3.GetErrmsg(db.Handle));
                }
            }
        }
        finally
        {
            // Runs after a failure too: SQLite refuses to bind a statement that is still under
            // way, and the open read would linger.
            SQLite3.Reset(statement);
        }
    }

    public void Dispose()
    {
        // The statements belong to the connection, so this must happen before it closes.
        foreach (var statement in _statements.Values)
            SQLite3.Finalize(statement);
        _statements.Clear();
    }

    /// <summary>A column that is null, as one added to an old file is, leaves its property as it was made.</summary>
    private static ConditionalExpression ReadInto(MemberExpression property, Expression statement, int column)
    {
        var type = Nullable.GetUnderlyingType(property.Type) ?? property.Type;
        // Whole numbers and enums take the last branch and are cast from long; for a bool, any
        // value but 0 is true.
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
        /// <summary>
        /// Must stay first: static initialisers run in the order of the text, and Select and Read
        /// need the mapping.
        /// </summary>
        private static readonly TableMapping s_table = new(typeof(T));

        public static string Key => s_table.PK.Name;

        /// <summary>
        /// A column's place in this list is the index that Compile passes to ReadInto, so both must
        /// go through s_table.Columns in the same order.
        /// </summary>
        public static string Select { get; } =
            $"select {string.Join(", ", s_table.Columns.Select(column => $"\"{column.Name}\""))} from \"{s_table.TableName}\"";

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
            // The block yields its last step, the filled row.
            return Expression.Lambda<Func<sqlite3_stmt, T>>(Expression.Block([row], steps), statement).Compile();
        }
    }
}
