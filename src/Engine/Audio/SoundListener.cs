namespace Engine;

/// <summary>The ears: sounds with a range are heard from its place. Of several, the one that began to run last listens.</summary>
public sealed class SoundListener : Component
{
    private static readonly List<SoundListener> s_running = [];

    internal static SoundListener? Current => s_running is [.., var last] ? last : null;

    protected override void OnRunningChanged()
    {
        s_running.Remove(this);
        if (IsRunning)
            s_running.Add(this);
    }
}
