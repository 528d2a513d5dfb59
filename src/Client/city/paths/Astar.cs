namespace Client;

/// <summary>
/// Finds ways on a grid of rows in which 0 is walkable. A diagonal step costs as much as a straight one, and the first way to reach a cell
/// keeps it. A search allocates nothing once the grid's size has been seen.
/// </summary>
public sealed class Astar
{
    public const string Diagonal = "Diagonal", DiagonalFree = "DiagonalFree", Euclidean = "Euclidean", EuclideanFree = "EuclideanFree";

    private const int Unseen = -1;

    /// <summary>In the order in which they are tried, which settles ties.</summary>
    private static readonly (int X, int Y)[] s_straight = [(0, -1), (1, 0), (0, 1), (-1, 0)];
    private static readonly (int X, int Y)[] s_withinCorners = [.. s_straight, (1, -1), (-1, -1), (1, 1), (-1, 1)];
    private static readonly (int X, int Y)[] s_acrossCorners = [.. s_straight, (1, -1), (1, 1), (-1, -1), (-1, 1)];

    private readonly List<Vector2> m_result = [];
    private readonly PriorityQueue<(int X, int Y, int Cost), long> m_open = new();
    private int[] m_parents = [];
    private int m_row, m_col;

    public static int diagonal(int x0, int y0, int x1, int y1) => Math.Max(Math.Abs(x0 - x1), Math.Abs(y0 - y1));

    /// <summary>
    /// The start, every cell where the way turns, and the end, as column and row; empty if there is no way. Start and end may be blocked.
    /// The next search overwrites the list.
    /// </summary>
    /// <param name="grid">Its rows.</param>
    /// <param name="start">A column and a row.</param>
    /// <param name="end">The same.</param>
    /// <param name="mode">The free modes cut corners between blocked cells; an unknown one takes straight steps only.</param>
    public List<Vector2> GetPath(int[][]? grid, (int X, int Y) start, (int X, int Y) end, string? mode = null)
    {
        m_result.Clear();
        (m_row, m_col) = (grid?.Length ?? 0, grid is [var first, ..] ? first.Length : 0);
        if (grid == null || !IsInside(start.X, start.Y) || !IsInside(end.X, end.Y))
            return m_result;

        var code = grid[end.Y][end.X];
        grid[end.Y][end.X] = 0;
        if (Search(grid, start, end, mode ?? Diagonal))
            Trace(KeyOf(start.X, start.Y), KeyOf(end.X, end.Y));
        grid[end.Y][end.X] = code;
        return m_result;
    }

    private bool Search(int[][] grid, (int X, int Y) start, (int X, int Y) end, string mode)
    {
        if (m_parents.Length != m_row * m_col)
            m_parents = new int[m_row * m_col];
        Array.Fill(m_parents, Unseen);
        m_parents[KeyOf(start.X, start.Y)] = KeyOf(start.X, start.Y);
        m_open.Clear();
        m_open.Enqueue((start.X, start.Y, 0), 0);

        var cutsCorners = mode is DiagonalFree or EuclideanFree;
        var steps = cutsCorners ? s_acrossCorners : mode is Diagonal or Euclidean ? s_withinCorners : s_straight;
        var seen = 0;
        while (m_open.TryDequeue(out var cell, out _))
        {
            if ((cell.X, cell.Y) == end)
                return true;

            foreach (var step in steps)
            {
                var (x, y) = (cell.X + step.X, cell.Y + step.Y);
                if (!IsInside(x, y) || grid[y][x] != 0 || m_parents[KeyOf(x, y)] != Unseen)
                    continue;
                if (!cutsCorners && step is (not 0, not 0) && (grid[cell.Y][x] != 0 || grid[y][cell.X] != 0))
                    continue;

                m_parents[KeyOf(x, y)] = KeyOf(cell.X, cell.Y);
                m_open.Enqueue((x, y, cell.Cost + 1), ((long)(cell.Cost + 1 + diagonal(x, y, end.X, end.Y)) << 32) + ++seen);
            }
        }

        return false;
    }

    private void Trace(int start, int end)
    {
        var lastStep = 0;
        for (var key = end; key != start; key = m_parents[key])
        {
            if (lastStep != (lastStep = m_parents[key] - key))
                m_result.Add(new Vector2(key % m_col, key / m_col));
        }

        m_result.Add(new Vector2(start % m_col, start / m_col));
        m_result.Reverse();
    }

    private bool IsInside(int x, int y) => (uint)x < m_col && (uint)y < m_row;

    private int KeyOf(int x, int y) => x + (y * m_col);
}
