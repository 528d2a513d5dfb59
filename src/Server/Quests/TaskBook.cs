/*
 * Arranges the task rows of a table set by id, line and age, once for each set, so that later
 * calls of Of with the same set share one book.
 */
using System.Runtime.CompilerServices;

namespace Server;

/// <summary>The tables of the tasks, arranged for look-ups.</summary>
internal sealed class TaskBook
{
    /// <summary>
    /// The keys are weak: a book does not keep its table set alive, and goes with it.
    /// </summary>
    private static readonly ConditionalWeakTable<TableSet, TaskBook> s_books = [];

    private readonly Dictionary<uint, TaskRow> _rows;

    private TaskBook(TableSet tables)
    {
        // Throws on a duplicate id, so the ids of the three tables must not overlap.
        _rows = TaskRow.All(tables).ToDictionary(row => (uint)row.Id);
        Main = [.. _rows.Values.Where(row => row.Line == TaskLine.Main)];
        Side = [.. _rows.Values.Where(row => row.Line == TaskLine.Side)];
        Daily = _rows.Values.Where(row => row.Line == TaskLine.Daily).ToLookup(row => row.Age);
    }

    /// <summary>In the order of the line.</summary>
    public TaskRow[] Main { get; }

    public TaskRow[] Side { get; }

    /// <summary>By age.</summary>
    public ILookup<int, TaskRow> Daily { get; }

    public static TaskBook Of(TableSet tables) => s_books.GetValue(tables, set => new TaskBook(set));

    public TaskRow? Find(uint id) => _rows.GetValueOrDefault(id);
}
