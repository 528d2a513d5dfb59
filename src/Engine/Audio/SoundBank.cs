using System.Text.Json;

namespace Engine;

/// <summary>A bank file: what each event does, and the values that states and parameters have until they are set.</summary>
internal sealed class SoundBank
{
    public Dictionary<string, List<SoundAction>> Events { get; } = [];

    public Dictionary<string, string> States { get; } = [];

    public Dictionary<string, float> Parameters { get; } = [];

    public static SoundBank Read(string path)
    {
        using var json = JsonDocument.Parse(File.ReadAllBytes(path));
        var bank = new SoundBank();
        foreach (var state in Members(json.RootElement, "states"))
            bank.States[state.Name] = state.Value.GetString()!;
        foreach (var parameter in Members(json.RootElement, "parameters"))
            bank.Parameters[parameter.Name] = parameter.Value.GetSingle();
        foreach (var entry in Members(json.RootElement, "events"))
            bank.Events[entry.Name] = [.. entry.Value.EnumerateArray().Select(action => ReadAction(action, Path.GetDirectoryName(path)!))];
        return bank;
    }

    private static SoundAction ReadAction(JsonElement json, string folder) => new()
    {
        Files = json.TryGetProperty("play", out var files)
            ? [.. files.EnumerateArray().Select(file => Path.Combine(folder, file.GetString()!))] : [],
        Slot = json.TryGetProperty("slot", out var slot) ? slot.GetString() : null,
        IsLocal = json.TryGetProperty("local", out var local) && local.GetBoolean(),
        IsLooped = json.TryGetProperty("loop", out var loop) && loop.GetBoolean(),
        Volume = Number(json, "volume", 1),
        PitchSpread = Number(json, "spread", 0),
        Fade = Number(json, "fade", 0),
        Range = Number(json, "range", 0),
        States = [.. Members(json, "set").Select(state => (state.Name, state.Value.GetString()!))],
        Conditions = [.. Members(json, "when").Select(when => (when.Name, when.Value.GetString()!))],
        Scales = [.. Members(json, "scale").Select(scale => (scale.Name, Curve.Parse(scale.Value.GetString()!)))],
    };

    private static float Number(JsonElement json, string name, float fallback) =>
        json.TryGetProperty(name, out var number) ? number.GetSingle() : fallback;

    private static IEnumerable<JsonProperty> Members(JsonElement json, string name) =>
        json.TryGetProperty(name, out var members) ? members.EnumerateObject() : Enumerable.Empty<JsonProperty>();
}

/// <summary>One thing that an event does: it takes a slot from whatever other event plays there, and plays a sound if it has one.</summary>
internal sealed class SoundAction
{
    /// <summary>One of these is played, by chance.</summary>
    public string[] Files { get; init; } = [];

    /// <summary>A place that holds one event at a time, such as the music.</summary>
    public string? Slot { get; init; }

    /// <summary>Each object has the slot for itself.</summary>
    public bool IsLocal { get; init; }

    public bool IsLooped { get; init; }

    public float Volume { get; init; }

    /// <summary>Semitones by which a playing may differ, so that repeats do not sound like a machine.</summary>
    public float PitchSpread { get; init; }

    /// <summary>Seconds in which the sound comes and goes.</summary>
    public float Fade { get; init; }

    /// <summary>The distance from the listener at which it falls silent; 0 is heard everywhere.</summary>
    public float Range { get; init; }

    /// <summary>The event gives these states a value.</summary>
    public (string Group, string Value)[] States { get; init; } = [];

    /// <summary>It is heard only while these switches of its object, or else these states, hold.</summary>
    public (string Group, string Value)[] Conditions { get; init; } = [];

    /// <summary>Its volume is multiplied by each curve at its parameter's value.</summary>
    public (string Parameter, Curve Curve)[] Scales { get; init; } = [];
}
