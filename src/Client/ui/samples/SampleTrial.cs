namespace Client;

/// <summary>The events window with a trial by fire, which no server runs.</summary>
public static class SampleTrial
{
    private const int Id = 8001, Hour = 3600;

    public static void Open()
    {
        UI_Sample_ItemsMediator.RegisterModels();
        if (FindProxy<ActivityProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new ActivityProxy());

        var trial = new ActivityServerInfo
        {
            activityId = Id, ids = [.. Data.All<ActivityInfernalDefine>().Select(row => (long)row.ID)], score = 1_250, rank = 7,
            rewards = { [1] = new() }, TimeBegin = ServerNow - Hour, TimeEnd = ServerNow + Hour,
        };
        Proxy<PlayerProxy>().AddActivityTimeInfos(new ActivityTime(Id, trial.TimeBegin, trial.TimeEnd));
        Proxy<ActivityProxy>().UpdateSchedule([new(Id, trial)]);
        UI.s_eventDate.Show();
    }
}
