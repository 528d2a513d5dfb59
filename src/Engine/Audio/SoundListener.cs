namespace Engine;

/// <summary>The ears: sounds with a range are heard from its place. Of several, the one that began to run last listens.</summary>
public sealed class SoundListener : Component
{
    internal static SoundListener? Current { get; private set; }

    protected override void OnRunningChanged()
    {
        if (IsRunning || Current == this)
            Current = IsRunning ? this : null;
    }
}
