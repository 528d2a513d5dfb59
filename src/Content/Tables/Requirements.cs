/*
 * Checks, for each column with an AwaitsAttribute, that all its rows can be reached. Verify builds
 * one Requirements for the column, whose constructor turns the rows into steps, and then climbs
 * from each step to the level before it and to all that it asks for. Climb goes depth first: _way
 * holds the steps it is still in the midst of, _reachable those it is done with, and all climbs
 * for one column share both. The first fault is thrown as an error at its row.
 */
using System.Reflection;
using Tables;

namespace Content;

/// <summary>What rows ask of others. Two that wait for each other, or one that waits for a level that there is not, could never be reached.</summary>
internal sealed class Requirements
{
    private readonly Dictionary<Step, (SourcePlace Place, List<Step> Needs)> _steps = [];
    private readonly HashSet<Step> _reachable = [];
    private readonly List<Step> _way = [];

    private Requirements(TableSource table, int needs, AwaitsAttribute by)
    {
        // Without a level column, -1 makes the step come from the id cell alone.
        var (id, level) = (table.PositionOf(by.Id), by.Level == "" ? -1 : table.PositionOf(by.Level));
        foreach (var row in table.Rows)
        {
            var step = Step.Parse(level < 0 ? row.Cells[id] : $"{row.Cells[id]}{Cell.PartSeparator}{row.Cells[level]}");
            var asked = row.Cells[needs].Split(Cell.EntrySeparator).Where(entry => entry is not ("" or "0")).Select(Step.Parse).ToList();
            if (!_steps.TryAdd(step, (row.Place, asked)))
                throw row.Place.Error($"{step} is already given at {_steps[step].Place}");
        }
    }

    public static void Verify(TableSource table)
    {
        foreach (var (index, column) in table.Columns.Index())
        {
            if (column.Member.GetCustomAttribute<AwaitsAttribute>() is not { } by)
                continue;

            var requirements = new Requirements(table, index, by);
            foreach (var step in requirements._steps.Keys)
                requirements.Climb(step);
        }
    }

    private void Climb(Step step)
    {
        if (_reachable.Contains(step))
            return;
        // A step that is still on the way closes a circle: with A, B, C on the way, coming to B
        // again gives B, C, B.
        if (_way.IndexOf(step) is >= 0 and var begin)
            throw Circle([.. _way[begin..], step]);

        _way.Add(step);
        // A level before that no row gives is passed over, unlike a step that is asked for, so a
        // first level needs nothing below it.
        if (_steps.ContainsKey(step.Before))
            Climb(step.Before);
        foreach (var needed in _steps[step].Needs)
        {
            if (!_steps.ContainsKey(needed))
                throw _steps[step].Place.Error($"{step} waits for {needed}, which no row gives");
            Climb(needed);
        }

        _way.RemoveAt(_way.Count - 1);
        _reachable.Add(step);
    }

    /// <summary>Names the rows that ask for something; a level's wait for the one before is no mistake.</summary>
    private ContentException Circle(List<Step> circle)
    {
        // The level falls with each wait for the one before, so a circle has at least one pair
        // that is asked for, and asking[0] exists.
        var asking = circle.Zip(circle.Skip(1)).Where(pair => _steps[pair.First].Needs.Contains(pair.Second)).ToList();
        var waits = asking.Select(pair => $"{pair.First} for {pair.Second} (line {_steps[pair.First].Place.Line})");
        return _steps[asking[0].First].Place.Error($"these rows wait for each other, so that none can be reached: {string.Join(", ", waits)}");
    }

    /// <summary>Something and its level; what has no levels is always at 1.</summary>
    private readonly record struct Step(int Id, int Level)
    {
        public Step Before => this with { Level = Level - 1 };

        public static Step Parse(string text) => Amount.TryParse(text, out var amount)
            ? new Step(amount.Id, (int)amount.Count)
            : new Step((int)Cell.Read(typeof(int), text)!, 1);

        public override string ToString() => $"{Id}{Cell.PartSeparator}{Level}";
    }
}
