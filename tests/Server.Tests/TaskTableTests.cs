/*
 * Goes through the content tables and fails, listing the ids, when a row asks for a kind of
 * condition for which TaskKinds knows no deed.
 */
using static Protomsg.TaskConditionType;

namespace Server.Tests;

public sealed class TaskTableTests
{
    private static readonly TaskConditionType[] s_scores = [KTaskConditionSessionActivityScore, KTaskConditionSessionActivityStageScore];

    /// <summary>A main task that nobody counts would end the line for everybody.</summary>
    [Fact]
    public void Whatever_a_task_asks_for_is_counted()
    {
        var tables = new TableSet(ContentFolder.Find());
        // Rows without a condition and the two kinds of score are exempt.
        var events = tables.All<ActivityTaskDefine>().Where(row => row.condition != 0 && !s_scores.Contains((TaskConditionType)row.condition));

        // A task also passes if TaskStates has its kind; the rows of the other tables need a deed.
        Assert.Empty(TaskRow.All(tables).Where(task => !TaskStates.Has(task.Kind) && !IsCounted((int)task.Kind)).Select(task => (task.Line, task.Id)));
        Assert.Empty(events.Where(row => !IsCounted(row.condition)).Select(row => row.id));
        Assert.Empty(tables.All<ActivityIntegralTypeDefine>().Where(row => !IsCounted(row.type)).Select(row => row.ID));
        Assert.Empty(tables.All<EvolutionMilestoneDefine>().Where(row => !IsCounted(row.type)).Select(row => row.id));
    }

    private static bool IsCounted(int kind) => TaskKinds.DeedsOf((TaskConditionType)kind).Count > 0;
}
