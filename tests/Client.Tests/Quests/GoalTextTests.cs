/*
 * Reads the texts and numbers of the tables without opening a window. The first test words the
 * goals and searches them for faults with WrongNumber, the second compares login tasks with the
 * length of their event, and the third compares neighbouring chapters.
 */
using System.Text.RegularExpressions;
using Protomsg;
using Tables;

namespace Client.Tests;

/// <summary>The goals of all tasks, events and chapters of the kingdom, worded as the player reads them.</summary>
public sealed partial class GoalTextTests : ModelTest
{
    private const int Day = 86400;

    /// <summary>
    /// Finds a plural after a lone 1, a placeholder left unfilled, or a missing text. It catches 1
    /// farms but not 11 farms or 0.1 points, because no digit, point, comma or colon may stand
    /// before the 1.
    /// </summary>
    [GeneratedRegex(@"(?<![.,:\d])\b1 [a-z]+s\b|\{|Not Found")]
    private static partial Regex WrongNumber { get; }

    [Fact]
    public void Every_sentence_carries_its_number()
    {
        // The contribution texts are filled with 1, the number that brings a wrong plural to
        // light. A text id of 0 stands for no text and is left out.
        IEnumerable<string> goals =
        [
            .. Data.All<TaskMainDefine>().Select(row => new TaskInfo(row.id, row).desc),
            .. Data.All<TaskSideDefine>().Select(row => new TaskInfo(row.id, row).desc),
            .. Data.All<TaskDailyDefine>().Select(row => new TaskInfo(row.id, row).desc),
            .. Data.All<ActivityTaskDefine>().Where(row => row.desc != 0).Select(ActivityTaskText.Describe),
            .. Data.All<EvolutionMilestoneDefine>().SelectMany(row => new[] { row.contributeP0, row.contributeP1, row.contributeP2 })
                .Where(text => text != 0).Select(text => Text(text, 1)),
        ];

        Assert.Equal([], goals.Distinct().Where(goal => WrongNumber.IsMatch(goal)));
    }

    [Fact]
    public void An_event_lasts_as_many_days_as_its_tasks_ask_for()
    {
        var lengths = Data.All<ActivityDefine>().ToLookup(row => row.id, row => row.durationTime / Day);

        // The last parameter is the number of login days. A task whose event has no row finds no
        // lengths and passes.
        Assert.All(
            Data.All<ActivityTaskDefine>().Where(task => (TaskConditionType)task.condition == TaskConditionType.KTaskConditionSessionLoginDayCount),
            task => Assert.All(lengths[task.activityType], days => Assert.InRange(task.param[^1], 1, days)));
    }

    [Fact]
    public void Each_chapter_of_the_kingdom_announces_the_next()
    {
        var chapters = Data.All<EvolutionMilestoneDefine>().OrderBy(row => row.order).ToList();

        // Zip pairs neighbours, hence the sorting by order; the last chapter has no successor and
        // is not checked.
        Assert.All(chapters.Zip(chapters.Skip(1)), pair => Assert.Contains(Text(pair.Second.l_nameId), Text(pair.First.fogOpenDesc1)));
    }
}
