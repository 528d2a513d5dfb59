/*
 * Turns one configuration row of a main, side or daily task into the fields that windows show, and
 * carries the state and progress that change later. The constructors that take a row go through
 * the private one and then fill in the text. A title row is built from an itemType alone. Rewards
 * are worked out at the first read and kept until ResetRewardGroupData.
 */
namespace Client;

/// <summary>One task as the windows show it, or a title row between tasks.</summary>
public sealed class TaskInfo
{
    /// <summary>
    /// Sorts by group first, then by place in the group: group2 3 with order 12 becomes 30012.
    /// Groups stay apart as long as row.order is below 10000.
    /// </summary>
    private const int OrdersPerGroup = 10000;
    private const int DescriptionText = 700014, ProgressText = 181104;

    public TaskItemType itemType;
    public int taskID;
    public TaskState taskState;

    /// <summary>A claim of its reward is on its way.</summary>
    public bool sendRequest;

    public TaskMainDefine? taskMainDefine;
    public TaskSideDefine? taskSideDefine;
    public TaskDailyDefine? taskDailyDefine;
    public EnumTaskPageType taskPageType;
    public int l_nameId;
    public int needNum;
    public int Num;
    public EnumTaskType type;
    public int order;
    public string desc = "";

    private List<RewardGroupData>? m_rewardGroupDataList;

    public TaskInfo(TaskItemType itemType = 0) => this.itemType = itemType;

    public TaskInfo(int id, TaskMainDefine row) : this(id, EnumTaskPageType.TaskMain, row.type, row.l_nameId, row.require) =>
        (taskMainDefine, itemType, desc) = (row, TaskItemType.MainTask, Describe(row.l_desc, row.param1, row.param2));

    public TaskInfo(int id, TaskSideDefine row) : this(id, EnumTaskPageType.TaskSide, row.type, row.l_nameId, row.require)
    {
        (taskSideDefine, itemType, desc) = (row, TaskItemType.SideTask, Describe(row.l_desc, row.param1, row.param2));
        order = row.group2 * OrdersPerGroup + row.order;
    }

    public TaskInfo(int id, TaskDailyDefine row) : this(id, EnumTaskPageType.TaskDaily, row.type, row.l_nameId, row.require) =>
        (taskDailyDefine, order, desc) = (row, row.order, Describe(row.l_desc, row.param1, row.param2));

    /// <summary>
    /// Runs before the bodies of the constructors that call it, so needNum and type are set when
    /// Describe and GetSn1 read them.
    /// </summary>
    private TaskInfo(int id, EnumTaskPageType page, int type, int nameId, int require) =>
        (taskID, taskPageType, this.type, l_nameId, needNum) = (id, page, (EnumTaskType)type, nameId, require);

    public List<RewardGroupData> rewardGroupDataList => m_rewardGroupDataList ??=
        (RewardGroup is { } group ? Proxy<RewardGroupProxy>().GetRewardDataByGroup(group, sort: true) : null) ?? [];

    /// <summary>
    /// A main task with at least one civilisation group leaves the choice to PlayerProxy. Otherwise
    /// the row that is set gives the group; a title row has none, so its reward list is empty and
    /// not null.
    /// </summary>
    private int? RewardGroup => taskMainDefine is { civilizationRewardGroup: [_, ..] groups }
        ? Proxy<PlayerProxy>().GetCivilizationRewardGroup(groups)
        : taskMainDefine?.rewardGroup ?? taskSideDefine?.rewardGroup ?? taskDailyDefine?.reward;

    /// <summary>What is asked for, and how far it is. The brackets belong to the sentence, which in Chinese has a full stop.</summary>
    public string DescWithProgress =>
        Text(DescriptionText, desc.TrimEnd('。'), Text(ProgressText, ClientUtils.FormatComma(Num), ClientUtils.FormatComma(needNum)));

    /// <summary>
    /// Limited before the cast, so a huge number cannot overflow int: 7 with a goal of 5 is kept as
    /// 5.
    /// </summary>
    public void SetCurNum(ulong num) => Num = (int)Math.Min(num, (ulong)needNum);

    public void SetSendRequest() => sendRequest = true;

    public void ResetSendRequest() => sendRequest = false;

    public void ResetRewardGroupData() => m_rewardGroupDataList = null;

    private string Describe(int textId, int param1, int param2) => Text(textId)
        .Fill("p1", ClientUtils.FormatComma(param1))
        .Fill("p2", ClientUtils.FormatComma(param2))
        .Fill("p3", ClientUtils.FormatComma(needNum))
        .Fill("sn1", GetSn1(param1));

    /// <summary>The text for the place "sn1": the technology that a task of research asks for, else the number.</summary>
    private string GetSn1(int param1)
    {
        if (param1 == 0 || type is not (EnumTaskType.TechnologyResearch or EnumTaskType.Research))
            return ClientUtils.FormatComma(param1);

        // The name is taken from level 1 of the technology, and is empty if there is no such
        // technology.
        var research = Proxy<ResearchProxy>();
        return research.GetTechnologyByLevel(param1, 1) is { } technology ? research.LooksOf(technology).Name : "";
    }
}
