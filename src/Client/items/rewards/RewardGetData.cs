namespace Client;

/// <summary>The body of <see cref="CmdConstant.RewardGet"/>.</summary>
public sealed class RewardGetData
{
    public string? title;
    public List<RewardGroupData>? rewardGroupDataList;
    public bool playSound;

    /// <summary>The title flashes whenever the window comes to the front.</summary>
    public bool playTitleEffect;

    /// <summary>1 names items by their short names, 2 by their full ones.</summary>
    public int nameType = 2;

    /// <summary>Runs once, however the window closes.</summary>
    public Action? CloseCallback;
}

/// <summary>Announces received rewards in their window, after those that it shows already or still loads with.</summary>
public sealed class RewardGetCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        if (FindMediator<UI_Win_RewardGetMediator>() is { } window)
            window.ShowNext((RewardGetData)notification.Body!);
        else if (UI.s_rewardGet.IsOpen)
            Timer.Start(0, () => Execute(notification), realTime: true);
        else
            UI.s_rewardGet.Show(notification.Body);
    }
}
