using System.Collections;

namespace Client;

/// <summary>
/// One connected block of an alliance's land as a grid of client units, whose outline it traces: a line around the block and one
/// around each hole. A slice takes a bounded number of steps, so that a trace can be given up in between.
/// </summary>
public sealed class DomainMapItem
{
    /// <summary>The steps of one slice.</summary>
    private const int m_loopCallMax = 10_000;

    private const int Left = 3;

    /// <summary>By quarter turns, clockwise from north.</summary>
    private static readonly (int X, int Y)[] s_steps = [(0, 1), (1, 0), (0, -1), (-1, 0)];

    private readonly BitArray m_map, m_discard_map;
    private readonly int m_width, m_height, m_x_min, m_y_min;
    private readonly List<(int X, int Y)> m_outter_territory_line = [];
    private readonly List<List<(int X, int Y)>> m_inner_territory_line_list = [];

    /// <summary>The trace under way: where it is, the first direction that it tries there, and where it began.</summary>
    private (int X, int Y) m_current, m_start;
    private int m_searchDirection;
    private List<(int X, int Y)> m_line;

    /// <summary>No hole begins in a row below this one.</summary>
    private int m_nextRow = 1;
    private volatile bool m_isOutterLineFinished, m_isInnerLineFinished;

    /// <param name="width">Like the height, from the first to the last vertex.</param>
    /// <param name="height">See the width.</param>
    /// <param name="x_min">The place of the lower left vertex in the world.</param>
    /// <param name="y_min">See x_min.</param>
    /// <param name="state">The style of its lines.</param>
    public DomainMapItem(int width, int height, int x_min, int y_min, TerritoryType state)
    {
        // One more column and row stay empty, so that no trace can leave the grid.
        (m_width, m_height, m_x_min, m_y_min, State) = (width + 2, height + 2, x_min, y_min, state);
        (m_map, m_discard_map) = (new BitArray(m_width * m_height), new BitArray(m_width * m_height));
        m_line = m_outter_territory_line;
    }

    public TerritoryType State { get; }

    public Color lineColor { get; private set; } = new(0, 0, 1);

    /// <summary>Ends the trace before its next slice. Set by the main thread.</summary>
    public bool IsStopCalculateLine { get; set => Volatile.Write(ref field, value); }

    public bool IsCalculateLineFinished => m_isOutterLineFinished && m_isInnerLineFinished;

    public void AddTerritoryItem(DomainItem item)
    {
        lineColor = item.color;
        for (var y = item.startPosY - m_y_min; y <= item.endPosY - m_y_min; y++)
        {
            for (var x = item.startPosX - m_x_min; x <= item.endPosX - m_x_min; x++)
                SetAsTerritoryVertex(x, y);
        }
    }

    public bool IsTerritoryVertex(int x, int y) => IsInside(x, y) && m_map[x + y * m_width];

    public bool IsDiscardVertex(int x, int y) => IsInside(x, y) && m_discard_map[x + y * m_width];

    public void SetAsTerritoryVertex(int x, int y) => m_map[x + y * m_width] = true;

    public void SetAsDiscardVertex(int x, int y)
    {
        if (x + y * m_width is var index && index < m_discard_map.Length)
            m_discard_map[index] = true;
        else
            Log.Error($"SetAsDiscardVertex failed x:{x} y:{y} length:{m_discard_map.Length}");
    }

    public (int X, int Y) GetWorldPos((int X, int Y) local) => (local.X + m_x_min, local.Y + m_y_min);

    /// <summary>Clockwise, from the middle of its last side; world coordinates.</summary>
    public IReadOnlyList<(int X, int Y)> GetOutterTerritoryLine() => m_outter_territory_line;

    /// <summary>Anticlockwise. A further piece of the block counts among them, and runs clockwise.</summary>
    public IReadOnlyList<IReadOnlyList<(int X, int Y)>> GetInnerTerritoryLines() => m_inner_territory_line_list;

    /// <summary>Begins the trace with its first slice.</summary>
    public void StartCalculateLine()
    {
        (m_isOutterLineFinished, m_isInnerLineFinished) = (false, false);
        CalculateOutterTerritoryLine();
    }

    /// <summary>The next slice of a trace that is not finished.</summary>
    public void ContinueCalculateLine()
    {
        if (!IsCalculateLineFinished)
            GetNextPosLoop();
    }

    /// <summary>The whole trace in one go, unless it is stopped.</summary>
    public void CalculateTerritoryLine()
    {
        for (StartCalculateLine(); !IsCalculateLineFinished && !IsStopCalculateLine;)
            ContinueCalculateLine();
    }

    private bool IsInside(int x, int y) => x >= 0 && x < m_width && y >= 0 && y < m_height;

    /// <summary>Its first corner is the leftmost vertex of the lowest row.</summary>
    private void CalculateOutterTerritoryLine()
    {
        var first = 0;
        while (first < m_map.Length && !m_map[first])
            m_discard_map[first++] = true;
        Begin(m_outter_territory_line, first < m_map.Length ? (first % m_width, first / m_width) : default, Left);
        GetNextPosLoop();
    }

    /// <summary>A hole begins above the lowest vertex of its lower side that no trace has passed.</summary>
    private void CalculateInnerTerritoryLine()
    {
        for (; m_nextRow < m_height; m_nextRow++)
        {
            for (var x = 0; x < m_width; x++)
            {
                if (IsTerritoryVertex(x, m_nextRow) || !IsTerritoryVertex(x, m_nextRow - 1) || IsDiscardVertex(x, m_nextRow - 1))
                    continue;

                m_inner_territory_line_list.Add([]);
                Begin(m_inner_territory_line_list[^1], (x, m_nextRow - 1), 0);
                return;
            }
        }

        m_isInnerLineFinished = true;
    }

    private void Begin(List<(int X, int Y)> line, (int X, int Y) start, int searchDirection)
    {
        (m_line, m_start, m_current, m_searchDirection) = (line, start, start, searchDirection);
        line.Add(GetWorldPos(start));
        SetAsDiscardVertex(start.X, start.Y);
    }

    /// <summary>Follows the line for as many steps as one call may take.</summary>
    private void GetNextPosLoop()
    {
        for (var step = 0; step < m_loopCallMax; step++)
        {
            if (!GetNextPos())
                continue;

            m_isOutterLineFinished = true;
            CalculateInnerTerritoryLine();
            return;
        }
    }

    /// <summary>Goes one vertex on and keeps free ground on the left.</summary>
    /// <returns>Whether the line has ended.</returns>
    private bool GetNextPos()
    {
        for (var turn = 0; turn < s_steps.Length; turn++)
        {
            var (dx, dy) = s_steps[(m_searchDirection + turn) % s_steps.Length];
            var next = (X: m_current.X + dx, Y: m_current.Y + dy);
            if (!IsTerritoryVertex(next.X, next.Y))
                continue;

            SetAsDiscardVertex(next.X, next.Y);
            if (next == m_start)
            {
                Close();
                return true;
            }

            if (turn != 1)
            {
                m_searchDirection = (m_searchDirection + turn + Left) % s_steps.Length;
                m_line.Add(GetWorldPos(m_current));
            }

            m_current = next;
            return false;
        }

        return true;
    }

    private void Close()
    {
        // A hole with four corners was begun one unit beside its first.
        if (m_line.Count == 4 && m_line[0].X % TerritoryRules.CellSize == 1)
            m_line[0] = (m_line[^1].X, m_line[0].Y);

        var middle = ((m_line[^1].X + m_line[0].X) / 2, (m_line[^1].Y + m_line[0].Y) / 2);
        m_line.Insert(0, middle);
        m_line.Add(middle);
    }
}
