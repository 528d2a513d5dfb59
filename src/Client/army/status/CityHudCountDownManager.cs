namespace Client;

/// <summary>Drives the bars of the city's queues, over buildings and in windows, from one timer that rests while there are none.</summary>
public sealed class CityHudCountDownManager : TSingleton<CityHudCountDownManager>
{
    private const int TurnSeconds = 5;

    private readonly List<CityHudTimerItem> m_itemList = [], m_itemUiList = [];
    private Timer? m_timer;

    /// <summary>Whether the bars over buildings show their time now, or their description.</summary>
    public bool IsShowTime { get; private set; }

    /// <summary>A bar over a building. One that is known already gets the new values.</summary>
    public void AddQueue(
        LanguageText? description, LanguageText time, GameSlider slider, EnumQueueType kind, long buildingIndex, long firstFinishTime,
        long finishTime, long startTime, Action<long>? ended) =>
        Register(m_itemList, new CityHudTimerItem(slider, time, startTime, finishTime, firstFinishTime)
        {
            TextDesc = description,
            buildingIndex = buildingIndex,
            Status = kind,
            IsChangeShow = kind != EnumQueueType.Upgradeing,
            EndCallback = ended,
        });

    /// <summary>A bar in a window, which always shows its time.</summary>
    public void AddUiQueue(
        LanguageText? description, LanguageText time, GameSlider slider, EnumQueueType kind, long buildingIndex, long firstFinishTime,
        long finishTime, long startTime, Action? eachSecond, Action<long>? ended, int timeTextId = 0) =>
        Register(m_itemUiList, new CityHudTimerItem(slider, time, startTime, finishTime, firstFinishTime)
        {
            TextDesc = description,
            buildingIndex = buildingIndex,
            Status = kind,
            SecondCallback = eachSecond,
            EndCallback = ended,
            TimeLanguageId = timeTextId,
        });

    public void RemoveUiQueue(GameSlider slider) => m_itemUiList.RemoveAll(item => item.Slider == slider);

    public void SyncRefresh(CityHudTimerItem item) => item.Draw(ServerNow, IsShowTime);

    public void StartCountDown()
    {
        if (m_timer is { IsDone: false })
            m_timer.Resume();
        else
            m_timer = Timer.Start(1, UpdateCountDown, looped: true, realTime: true);
    }

    public void PauseCountDown() => m_timer?.Pause();

    public void CancelCountDown() => m_timer?.Cancel();

    public void UpdateCountDown()
    {
        var now = ServerNow;
        Tick(m_itemUiList, now);
        IsShowTime ^= now % TurnSeconds == 0;
        Tick(m_itemList, now);
        if (m_itemList.Count + m_itemUiList.Count == 0)
            PauseCountDown();
    }

    public override void Destroy()
    {
        CancelCountDown();
        base.Destroy();
    }

    private void Register(List<CityHudTimerItem> items, CityHudTimerItem item)
    {
        if (items.FindIndex(known => known.Slider == item.Slider) is >= 0 and var index)
            items[index] = item;
        else
            items.Add(item);
        SyncRefresh(item);
        StartCountDown();
    }

    /// <summary>A bar leaves before its end is told, so that the callback may register it again.</summary>
    private void Tick(List<CityHudTimerItem> items, long now)
    {
        items.RemoveAll(item => item.SliderObject.IsMissing());
        foreach (var item in items.ToArray().Where(items.Contains))
        {
            item.Draw(now, IsShowTime);
            item.SecondCallback?.Invoke();
            if (now >= item.finishTime && items.Remove(item))
                item.EndCallback?.Invoke(item.buildingIndex);
        }
    }
}
