/*
 * Fills the events window with two made-up activities and shows it. Open makes sure the models and
 * proxy are there, and Add gives each activity its times and enters it in both proxies.
 */
namespace Client;

/// <summary>The events window with what no server runs: a trial by fire, and the invitation to the community's pages.</summary>
public static class SampleTrial
{
    private const int Trial = 8001, Community = 9001, Hour = 3600;

    public static void Open()
    {
        UI_Sample_ItemsMediator.RegisterModels();
        if (FindProxy<ActivityProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new ActivityProxy());

        Add(new ActivityServerInfo
        {
            activityId = Trial, ids = [.. Data.All<ActivityInfernalDefine>().Select(row => (long)row.ID)], score = 1_250, rank = 7,
            rewards = { [1] = new() },
        });
        Add(new ActivityServerInfo { activityId = Community });
        UI.s_eventDate.Show();
    }

    /// <summary>
    /// The activity began an hour ago and ends in an hour, so it is running when the window opens.
    /// The player proxy and the schedule get the same times.
    /// </summary>
    private static void Add(ActivityServerInfo sample)
    {
        (sample.TimeBegin, sample.TimeEnd) = (ServerNow - Hour, ServerNow + Hour);
        Proxy<PlayerProxy>().AddActivityTimeInfos(new ActivityTime((int)sample.activityId, sample.TimeBegin, sample.TimeEnd));
        Proxy<ActivityProxy>().UpdateSchedule([new(sample.activityId, sample)]);
    }
}
