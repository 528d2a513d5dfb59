namespace Client;

/// <summary>The window as the hosting activity. It has every permission, starts no other, and notifies while the game runs.</summary>
internal sealed class StandInActivity : ISdkObject
{
    private const int ResultCancelled = 0;

    private readonly List<Timer> m_notifications = [];

    public ISdkObject CurrentActivity => this;

    public ISdkObject Application => this;

    public ISdkObject? Intent => null;

    public SdkListener? ActivityListener { get; set; }

    public void StartActivityForResult(ISdkObject? intent, int requestCode) =>
        ActivityListener?.Receive("onActivityResult", requestCode, ResultCancelled, null);

    /// <summary>Serves both classes: one takes the activity, names and code, the other names, code and a listener.</summary>
    public void RequestPermissions(object? first, object second, object third)
    {
        var (names, code, listener) = first is string[] asked
            ? (asked, (int)second, (SdkListener)third)
            : ((string[])second, (int)third, ActivityListener);
        listener?.Receive("onRequestPermissionsResult", code, names, new int[names.Length]);
    }

    public void GotoSetting(string message) => Device.ShowToast(message);

    /// <summary>The id is that of a kind, and several of a kind can wait: two builders finish at two times.</summary>
    public void ShowNotification(int id, string text, int delaySeconds) =>
        m_notifications.Add(Timer.Start(delaySeconds, () => Device.Notify(text), realTime: true));

    public void ClearAllNotifications()
    {
        m_notifications.ForEach(static timer => timer.Cancel());
        m_notifications.Clear();
    }
}
