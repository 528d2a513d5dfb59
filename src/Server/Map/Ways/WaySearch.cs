using System.Numerics;

namespace Server;

/// <summary>Finds a short way round water and ridges, and pulls it straight. It keeps its arrays, so each thread needs its own.</summary>
internal sealed class WaySearch(WayMap map)
{
    private const int Start = -1;

    /// <summary>Overrating the rest of the way a little saves most of the search; pulling the way straight makes up for it.</summary>
    private const float Haste = 1.1f;

    private readonly PriorityQueue<int, float> _open = new();
    private readonly float[] _cost = new float[WayMap.Side * WayMap.Side];
    private readonly int[] _cameFrom = new int[WayMap.Side * WayMap.Side];
    private readonly bool[] _isDone = new bool[WayMap.Side * WayMap.Side];
    private Vector2 _goal;

    /// <returns>From the start to the goal; null if nothing leads there.</returns>
    public List<Vector2>? Find(Vector2 from, Vector2 to, Func<Gate, bool> isOpen)
    {
        Gate[] closed = [.. map.Gates.Where(gate => !isOpen(gate))];
        if (map.IsClear(from, to, closed))
            return [from, to];

        var crossings = map.Gates.Except(closed).SelectMany(CrossingsOf).ToLookup(crossing => crossing.From);
        if (Search(from, to, closed, crossings) is not { } last)
            return null;

        List<Vector2> points = [to];
        for (var block = last; block != Start; block = _cameFrom[block])
        {
            points.Add(WayMap.MiddleOf(block));
            points.AddRange(crossings[block].Where(crossing => crossing.To == _cameFrom[block]).Select(crossing => crossing.Via));
        }

        points.Add(from);
        return Straightened([.. Enumerable.Reverse(Straightened(points, closed))], closed);
    }

    private int? Search(Vector2 from, Vector2 to, Gate[] closed, ILookup<int, Crossing> crossings)
    {
        var ends = map.BlocksInSight(to, closed).ToHashSet();
        _goal = to;
        _open.Clear();
        Array.Clear(_isDone);
        Array.Fill(_cost, float.MaxValue);
        foreach (var block in map.BlocksInSight(from, closed))
            Reach(block, Start, Vector2.Distance(from, WayMap.MiddleOf(block)));

        while (ends.Count > 0 && _open.TryDequeue(out var block, out _))
        {
            if (_isDone[block])
                continue;

            if (ends.Contains(block))
                return block;

            _isDone[block] = true;
            var (y, x) = Math.DivRem(block, WayMap.Side);
            for (var around = 0; around < 9; around++)
            {
                var (nextX, nextY) = (x + (around % 3) - 1, y + (around / 3) - 1);
                if (map.CanStep(x, y, nextX, nextY))
                    Step(block, nextX + (nextY * WayMap.Side));
            }

            foreach (var crossing in crossings[block])
                Step(block, crossing.To);
        }

        return null;
    }

    private void Step(int from, int to)
    {
        if (!_isDone[to])
            Reach(to, from, _cost[from] + Vector2.Distance(WayMap.MiddleOf(from), WayMap.MiddleOf(to)));
    }

    private void Reach(int block, int from, float cost)
    {
        if (cost >= _cost[block])
            return;

        (_cost[block], _cameFrom[block]) = (cost, from);
        _open.Enqueue(block, cost + (Haste * Vector2.Distance(WayMap.MiddleOf(block), _goal)));
    }

    /// <summary>A gap is narrower than a block, so an open gate joins the nearest blocks of its two sides.</summary>
    private IEnumerable<Crossing> CrossingsOf(Gate gate)
    {
        var sides = map.BlocksInSight(gate.Middle, []).OrderBy(block => Vector2.Distance(WayMap.MiddleOf(block), gate.Middle))
            .DistinctBy(block => Vector2.Dot(WayMap.MiddleOf(block) - gate.Middle, gate.Through) > 0).ToList();
        return sides is [var one, var other] ? [new(one, other, gate.Middle), new(other, one, gate.Middle)] : [];
    }

    /// <summary>Keeps only the points at which the way has to bend.</summary>
    private List<Vector2> Straightened(List<Vector2> points, Gate[] closed)
    {
        List<Vector2> bends = [points[0]];
        for (var at = 0; at < points.Count - 1;)
        {
            var farthest = points.Count - 1;
            while (farthest > at + 1 && !map.IsClear(points[at], points[farthest], closed))
                farthest--;

            bends.Add(points[at = farthest]);
        }

        return bends;
    }

    private readonly record struct Crossing(int From, int To, Vector2 Via);
}
