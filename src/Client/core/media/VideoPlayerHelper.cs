using Engine.UI;

namespace Client;

/// <summary>The scene's one film player. Each call replaces the callbacks that it takes.</summary>
public sealed class VideoPlayerHelper : MonoSingleton<VideoPlayerHelper>
{
    private FilmPlayer? m_videoPlayer;
    private Action? m_errorAction;
    private Action? m_prepaedAciton;
    private Action? m_finishAction;

    /// <param name="video">A file in the content's folder "Video".</param>
    public void Prepare(string video, Action? onPrepared, Action? onError)
    {
        (m_prepaedAciton, m_errorAction) = (onPrepared, onError);
        if (FindPlayer() is not { } player)
            return;

        player.Source = Path.Combine(AppFolders.Content, "Video", video);
        player.Prepare();
    }

    /// <param name="rt">The widget that shows the film.</param>
    public void Play(RawImage? rt, Action? onFinish, Action? onError)
    {
        (m_finishAction, m_errorAction) = (onFinish, onError);
        if (FindPlayer() is not { } player)
            return;

        player.Target = rt;
        player.Play();
    }

    public void Stop()
    {
        if (m_videoPlayer.IsMissing())
            return;

        m_videoPlayer.Stop();
        m_videoPlayer.Target = null;
    }

    protected override void Init()
    {
        m_videoPlayer = Get<FilmPlayer>();
        m_videoPlayer?.Prepared += OnPrepaerd;
        m_videoPlayer?.Failed += OnError;
        m_videoPlayer?.Finished += OnLoopPointReached;
    }

    // Whoever waits for a film must get on without one.
    private FilmPlayer? FindPlayer()
    {
        if (m_videoPlayer.IsMissing())
            Timer.Start(0, () => OnError("There is no film player."), owner: this);
        return m_videoPlayer.OrNull();
    }

    private void OnError(string message)
    {
        Log.Error($"Video Play Failed:{message}");
        m_errorAction?.Invoke();
    }

    private void OnPrepaerd() => m_prepaedAciton?.Invoke();

    private void OnLoopPointReached() => m_finishAction?.Invoke();
}
