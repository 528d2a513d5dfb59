namespace Client;

public enum EnumQueueType
{
    Training = 1,
    Studying,
    Treatmenting,
    Upgradeing,
}

/// <summary>A bar that <see cref="CityHudCountDownManager"/> drives. Times are the server's seconds.</summary>
public sealed record CityHudTimerItem(GameSlider Slider, LanguageText TextTime, long startTime, long finishTime, long firstFinishTime)
{
    public LanguageText? TextDesc { get; init; }

    public SceneObject SliderObject => Slider.Object;

    public long buildingIndex { get; init; }

    public EnumQueueType Status { get; init; }

    /// <summary>Its description and its time take turns.</summary>
    public bool IsChangeShow { get; init; }

    /// <summary>A text that takes the time as its argument; 0 for the time alone.</summary>
    public int TimeLanguageId { get; init; }

    public Action? SecondCallback { get; init; }

    public Action<long>? EndCallback { get; init; }

    /// <summary>The bar is measured against the first end, so a speed-up moves it on at once.</summary>
    public void Draw(long now, bool isShowTime)
    {
        var total = Math.Max(1, firstFinishTime - startTime);
        var remaining = Math.Clamp(finishTime - now, 0, total);
        var clock = ClientUtils.FormatCountDown(int.CreateSaturating(remaining));
        TextTime.text = TimeLanguageId > 0 ? Text(TimeLanguageId, clock) : clock;
        Slider.Value = (float)(total - remaining) / total;
        TextDesc?.SetVisible(!isShowTime);
        if (IsChangeShow)
            TextTime.SetVisible(isShowTime);
    }
}
