using System.Reflection;

namespace Client.Tests;

/// <summary>Stands in for the audio service, and takes down the events that it is asked for.</summary>
public class SoundRecorder : DispatchProxy
{
    private readonly List<string> _events = [];

    /// <summary>From now on.</summary>
    public static List<string> Start()
    {
        CoreUtils.audioService = Create<IAudioService, SoundRecorder>();
        return ((SoundRecorder)CoreUtils.audioService)._events;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? args)
    {
        if (method?.Name == nameof(IAudioService.WwPlayEvent))
            _events.Add((string)args![0]!);
        return method?.ReturnType == typeof(bool) ? false : null;
    }
}
