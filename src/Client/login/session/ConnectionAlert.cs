namespace Client;

/// <summary>The one alert that tells of a lost link, a refused login or a kick-out. The first stays until it is closed.</summary>
internal sealed class ConnectionAlert
{
    private Alert? m_alert;
    private bool m_isShown;

    /// <param name="textId">The message.</param>
    /// <param name="onConfirm">The only way on: the back key does not close the alert.</param>
    /// <param name="code">Goes into the message unless it is 0.</param>
    public void Show(int textId, Action onConfirm, int code = 0)
    {
        if (m_isShown)
        {
            Log.Info($"已经显示网络状态了 {textId}");
            return;
        }

        var text = code < 1 ? Text(textId) : LanguageUtils.getTextFormat(textId, code);
        m_isShown = true;
        m_alert = Alert.CreateAlert(text, Alert.DefaultTitle())
            .SetLeftButton(onConfirm, Alert.DefaultRightText())
            .CanAndroidBack(false)
            .Show();
    }

    public void Close()
    {
        m_isShown = false;
        m_alert?.DestroySelf();
        m_alert = null;
    }
}
