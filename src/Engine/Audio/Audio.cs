using System.Text.Json;

namespace Engine;

/// <summary>Plays the named events of the loaded banks. What an event, a state or a parameter does is written in the bank.</summary>
public static class Audio
{
    /// <summary>With so many to be heard, what sounds somewhere on the map is left out. A click or an alarm never is.</summary>
    private const int MostSounds = 48;

    /// <summary>The same sound sooner than this would only be louder.</summary>
    private const double ShortestRepeat = 0.04;

    private static readonly Dictionary<string, SoundBank> s_banks = [];
    private static readonly Dictionary<SceneObject, SoundSource> s_sources = [];
    private static readonly List<PlayingSound> s_sounds = [];

    /// <summary>Those whose end somebody waits for.</summary>
    private static readonly List<PostedEvent> s_events = [];

    private static readonly HashSet<string> s_unknown = [];
    private static SoundSource s_global = new(null, null);

    static Audio()
    {
        GameLoop.Add(FramePhase.Effects, Update);
        GameLoop.Resetting += Reset;
    }

    /// <summary>The names of the sound files that can be heard now.</summary>
    public static IEnumerable<string> Audible => s_sounds.Where(sound => sound.IsAudible).Select(sound => sound.Name);

    private static bool IsCrowded => s_sounds.Count(static sound => sound.IsAudible) >= MostSounds;

    /// <summary>Loads <c>audio/NAME.json</c> and tells later in the loop, never inside the call, whether that has worked.</summary>
    public static void LoadBank(string name, Action<bool> onDone) => MainThread.Post(() => onDone(Load(name)));

    /// <summary>Its events become unknown; what is playing goes on.</summary>
    public static void UnloadBank(string name) => s_banks.Remove(name);

    /// <summary>Runs an event. An unknown one is silent and logged once.</summary>
    /// <param name="name">The event.</param>
    /// <param name="sceneObject">Becomes registered; the sounds end with it.</param>
    /// <param name="onEnd">Called once, in a later frame: when the sounds end or are stopped, or at once if there are none.</param>
    public static void Post(string name, SceneObject? sceneObject = null, Action? onEnd = null)
    {
        var posted = new PostedEvent(name, SourceOf(sceneObject), onEnd);
        posted.Source.IsRegistered = true;
        if (onEnd != null)
            s_events.Add(posted);

        foreach (var action in ActionsOf(name))
        {
            foreach (var (group, state) in action.States)
                SetState(group, state);
            if (IsEcho(action))
                continue;
            var isPlaying = action.Slot != null && TakeSlot(action, posted);
            if (action.Files.Length > 0 && !isPlaying && (action.IsLooped || action.Range <= 0 || !IsCrowded))
                Play(action, posted);
        }
    }

    public static void SetState(string group, string state) => s_global.Switches[group] = state;

    /// <summary>For its object a switch takes the place of the state of that name.</summary>
    public static void SetSwitch(string group, string value, SceneObject sceneObject) => SourceOf(sceneObject).Switches[group] = value;

    public static void SetParameter(string name, float value, SceneObject? sceneObject = null) =>
        SourceOf(sceneObject).Parameters[name] = value;

    public static bool IsRegistered(SceneObject sceneObject) =>
        s_sources.GetValueOrDefault(sceneObject) is { IsRegistered: true, HasEnded: false };

    /// <summary>Forgets the object's switches and parameters and ends its sounds.</summary>
    public static void Unregister(SceneObject sceneObject)
    {
        if (s_sources.Remove(sceneObject, out var source))
            source.IsUnregistered = true;
    }

    private static bool Load(string name)
    {
        try
        {
            var bank = s_banks[name] = SoundBank.Read(Path.Combine(AppFolders.Content, "audio", $"{name}.json"));
            foreach (var (group, state) in bank.States)
                s_global.Switches.TryAdd(group, state);
            foreach (var (parameter, value) in bank.Parameters)
                s_global.Parameters.TryAdd(parameter, value);
            return true;
        }
        catch (Exception error) when (error is IOException or JsonException or FormatException or InvalidOperationException)
        {
            Log.Warning($"The sound bank \"{name}\" could not be loaded: {error.Message}");
            return false;
        }
    }

    private static List<SoundAction> ActionsOf(string name)
    {
        foreach (var bank in s_banks.Values)
        {
            if (bank.Events.TryGetValue(name, out var actions))
                return actions;
        }

        if (s_banks.Count > 0 && s_unknown.Add(name))
            Log.Warning($"No sound bank has the event \"{name}\".");
        return [];
    }

    private static SoundSource SourceOf(SceneObject? sceneObject) =>
        sceneObject == null ? s_global
        : s_sources.GetValueOrDefault(sceneObject) is { HasEnded: false } source ? source
        : s_sources[sceneObject] = new SoundSource(sceneObject, s_global);

    /// <summary>Stops what earlier events play in the slot. A loop of the same sound, even a fading one, goes on as the new event's.</summary>
    /// <returns>Whether there is such a loop.</returns>
    private static bool TakeSlot(SoundAction action, PostedEvent posted)
    {
        var actions = ActionsOf(posted.Name);
        var isPlaying = false;
        foreach (var sound in s_sounds)
        {
            if (sound.Event.Source.HasEnded || sound.Action.Slot != action.Slot || ReferenceEquals(sound.Event, posted)
                || (action.IsLocal && sound.Event.Source != posted.Source))
                continue;
            sound.IsStopped = !actions.Exists(other => IsSameLoop(other, sound.Action));
            if (IsSameLoop(action, sound.Action))
            {
                isPlaying = true;
                sound.Event = posted;
                posted.Sounds.Add(sound);
            }
        }

        return isPlaying;
    }

    private static bool IsSameLoop(SoundAction a, SoundAction b) =>
        a.IsLooped && b.IsLooped && a.Files.SequenceEqual(b.Files) && a.Conditions.SequenceEqual(b.Conditions);

    private static bool IsEcho(SoundAction action) => !action.IsLooped && s_sounds.Exists(other =>
        other.IsAudible && Time.UnscaledNow - other.Event.Start < ShortestRepeat && other.Action.Files.SequenceEqual(action.Files));

    private static void Play(SoundAction action, PostedEvent posted)
    {
        try
        {
            var sound = new PlayingSound(posted, action);
            posted.Sounds.Add(sound);
            s_sounds.Add(sound);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"A sound of \"{posted.Name}\" could not be read: {error.Message}");
        }
    }

    private static void Update()
    {
        s_sounds.RemoveAll(static sound => !sound.Update());
        foreach (var (sceneObject, source) in s_sources)
        {
            if (source.HasEnded)
                s_sources.Remove(sceneObject);
        }

        for (var i = 0; i < s_events.Count; i++)
        {
            var posted = s_events[i];
            if (posted.Frame == Time.Frame || !posted.Sounds.TrueForAll(static sound => sound.HasEnded))
                continue;
            s_events.RemoveAt(i--);
            Guard.Run(posted.OnEnd);
        }
    }

    private static void Reset()
    {
        s_sounds.ForEach(sound => sound.Silence());
        s_sounds.Clear();
        s_events.Clear();
        s_banks.Clear();
        s_sources.Clear();
        s_unknown.Clear();
        s_global = new SoundSource(null, null);
    }
}
