/*
 * Describes one scoring rule per row, whose type is declared as a TaskConditionType member.
 */
namespace Tables;

/// <summary>Point rules of an activity.</summary>
public class ActivityIntegralTypeDefine
{
    [ScoresInEvent]
    public int ID;
    public int group;
    [Member("TaskConditionType")]
    public int type;
    public int data;
    public int num;
    public int point;
}
