namespace Client;

/// <summary>What the server has said of one event. Times are in seconds.</summary>
public sealed class ActivityServerInfo
{
    public long activityId;

    /// <summary>Rows of <see cref="ActivityInfernalDefine"/>.</summary>
    public List<long> ids = [];

    public long level;
    public long stage;

    /// <summary>The tasks whose reward has been claimed.</summary>
    public List<long> rewardId = [];

    public bool rewardBox;
    public Dictionary<long, Exchange> exchange = [];
    public long score;
    public Dictionary<long, Rewards> rewards = [];

    /// <summary>The progress of each task.</summary>
    public OrderedDictionary<long, ScheduleInfo> scheduleInfo = [];

    /// <summary>The stage that each task of the kingdom's opening belongs to.</summary>
    public OrderedDictionary<long, int> taskDay = [];

    public List<ActivityStageDefine> openStages = [];
    public bool isInitTaskDay;
    public long rank;
    public Dictionary<long, Rank> ranks = [];
    public long season;

    /// <summary>The times have been narrowed to the player's own.</summary>
    public bool isTimeSpecialDeal;

    public long TimeBegin;
    public long TimeEnd;

    public bool IsRunning => TimeBegin <= ServerNow && ServerNow < TimeEnd;

    /// <summary>Null while the server has reported none.</summary>
    public long? ProgressOf(long taskId, long condition) =>
        scheduleInfo.GetValueOrDefault(taskId)?.data.GetValueOrDefault(condition)?.count;

    public Exchange ExchangeOf(long id) => exchange.GetValueOrDefault(id) ?? (exchange[id] = new Exchange { id = id });

    public sealed class Exchange
    {
        public long id;
        public long count;
    }

    public sealed class Rank
    {
        public long index;
        public long rank;
        public long score;
    }

    public sealed class Rewards
    {
        public long index;
    }

    public sealed class ScheduleInfo
    {
        public Dictionary<long, ScheduleDataInfo> data = [];
    }

    public sealed class ScheduleDataInfo
    {
        public long condition;
        public long count;
    }
}
