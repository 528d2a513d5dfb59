using System.Globalization;
using Tables;

namespace Content;

/// <summary>What rows ask of others. Two that wait for each other, or one that waits for a level that there is not, could never be reached.</summary>
internal sealed class Requirements
{
    private readonly Dictionary<Step, (SourcePlace Place, List<Step> Needs)> _steps = [];
    private readonly HashSet<Step> _reachable = [];
    private readonly List<Step> _way = [];

    private Requirements(TableSource table, string idColumn, string? levelColumn, string needsColumn, Func<Step, int>? keyOf)
    {
        var (id, level, needs) = (table.IndexOf(idColumn), levelColumn == null ? -1 : table.IndexOf(levelColumn), table.IndexOf(needsColumn));
        foreach (var row in table.Rows)
        {
            var step = Step.Parse(level < 0 ? row.Cells[id] : $"{row.Cells[id]}{Cell.PartSeparator}{row.Cells[level]}");
            var asked = row.Cells[needs].Split(Cell.EntrySeparator).Where(entry => entry is not ("" or "0")).Select(Step.Parse).ToList();
            if (!_steps.TryAdd(step, (row.Place, asked)))
                throw row.Place.Error($"{step} is already given at {_steps[step].Place}");
            if (keyOf != null && row.Cells[0] != keyOf(step).ToString(CultureInfo.InvariantCulture))
                throw row.Place.Error($"level {step.Level} of {step.Id} has the key {keyOf(step)}, not {row.Cells[0]}");
        }
    }

    public static void Verify(IReadOnlyDictionary<string, TableSource> tables)
    {
        Verify("AllianceStudy", "studyType", "studyLv", "preconditionStudy", KeyInTrees);
        Verify("CityBuildingLevel", "id", "level", "request_building", step => (step.Id * 100) + step.Level);
        Verify("HeroTalentGainTree", "ID", "level", "pre_id");
        Verify("Science", "id", "lv", "request_science", KeyInTrees);
        Verify("AllianceBuildingType", "id", null, "preBuilding1");
        Verify("Expedition", "ID", null, "frontNumber");
        Verify("RechargeFirst", "id", null, "next_id");
        Verify("RechargeList", "type", null, "preposition");

        void Verify(string table, string id, string? level, string needs, Func<Step, int>? keyOf = null)
        {
            var requirements = new Requirements(tables[table], id, level, needs, keyOf);
            foreach (var step in requirements._steps.Keys)
                requirements.Climb(step);
        }
    }

    /// <summary>The client finds a level by this sum.</summary>
    private static int KeyInTrees(Step step) => (step.Id * 100) + (step.Id / 100 * 100_000) + step.Level;

    private void Climb(Step step)
    {
        if (_reachable.Contains(step))
            return;
        if (_way.IndexOf(step) is >= 0 and var begin)
            throw Circle([.. _way[begin..], step]);

        _way.Add(step);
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
