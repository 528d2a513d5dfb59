// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Reads events from a role's record.</summary>
public static class ActivityRecords
{
    /// <summary>
    /// Of is called on the type itself, as ActivityServerInfo.Of(record), and builds a new info.
    /// Collections the record lacks become empty ones, so readers need no test for null. Each
    /// dictionary keeps the record's keys and also writes the key into the entry: an exchange under
    /// key 7 with count 2 becomes entry 7 with id 7 and count 2. Of a reward only the key is taken
    /// over. The schedule goes one level deeper, where each part's key becomes its condition.
    /// </summary>
    extension(ActivityServerInfo)
    {
        /// <summary>What a role's record says of an event.</summary>
        public static ActivityServerInfo Of(SprotoType.Activity record) => new()
        {
            activityId = record.activityId,
            TimeBegin = record.startTime,
            ids = record.ids ?? [],
            level = record.level,
            stage = record.stage,
            season = record.season,
            score = record.score,
            rank = record.rank,
            rewardId = record.rewardId ?? [],
            rewardBox = record.rewardBox,
            exchange = (record.exchange ?? []).ToDictionary(each => each.Key, each => new ActivityServerInfo.Exchange { id = each.Key, count = each.Value.count }),
            rewards = (record.rewards ?? []).ToDictionary(each => each.Key, each => new ActivityServerInfo.Rewards { index = each.Key }),
            ranks = (record.ranks ?? []).ToDictionary(
                each => each.Key, each => new ActivityServerInfo.Rank { index = each.Key, rank = each.Value.rank, score = each.Value.score }),
            scheduleInfo = new((record.scheduleInfo ?? []).Select(each => KeyValuePair.Create(each.Key, new ActivityServerInfo.ScheduleInfo
            {
                data = (each.Value.data ?? []).ToDictionary(
                    part => part.Key, part => new ActivityServerInfo.ScheduleDataInfo { condition = part.Key, count = part.Value.count }),
            }))),
        };
    }
}
