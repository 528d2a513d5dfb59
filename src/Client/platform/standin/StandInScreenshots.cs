namespace Client;

/// <summary>A desktop does not tell a program of screenshots, so only <see cref="Report"/> makes one known.</summary>
internal sealed class StandInScreenshots : ISdkObject
{
    public ISdkObject Instance => this;

    public SdkListener? Listener { get; set; }

    public bool IsListening { get; private set; }

    public void StartListen() => IsListening = true;

    public void StopListen() => IsListening = false;

    public void Report(string path)
    {
        if (IsListening)
            Listener?.Receive("onShot", path);
    }
}
