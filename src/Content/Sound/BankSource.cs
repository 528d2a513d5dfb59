/*
 * Compiles the parsed lines of a sound bank into a JSON object of states, parameters and events.
 * Compile sorts each line: those under [defaults] give first values, and the others go through
 * ActionOf, which builds one action for each event name. The caller must first gather KnownIn over
 * the lines of all banks and hand the result to Compile, since a bank may use a state or parameter
 * that another one declares.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Engine;

namespace Content;

/// <summary>
/// Turns the lines of a <c>*.bank.txt</c> file into the bank that the engine loads. The form is explained in global.bank.txt.
/// </summary>
internal static class BankSource
{
    public const string Pattern = "*.bank.txt";

    /// <summary>The names of the events that a bank's lines describe.</summary>
    public static IEnumerable<string> EventsOf(IEnumerable<RecipeLine> lines) =>
        lines.Where(line => line.Section != "defaults").SelectMany(line => line.Words);

    /// <summary>The states and parameters that a bank's lines give a first value.</summary>
    public static IEnumerable<string> KnownIn(IEnumerable<RecipeLine> lines) =>
        lines.Where(line => line.Section == "defaults").SelectMany(line => line.Settings.Keys);

    /// <param name="lines">The bank's.</param>
    /// <param name="scores">All sounds, by name.</param>
    /// <param name="known">The states and parameters of all banks.</param>
    public static JsonObject Compile(
        IEnumerable<RecipeLine> lines, IReadOnlyDictionary<string, Score> scores, IReadOnlyCollection<string> known)
    {
        JsonObject states = [], parameters = [], events = [];
        foreach (var line in lines)
        {
            if (line.Section == "defaults")
            {
                line.AllowWords(0);
                foreach (var (name, value) in line.Settings)
                {
                    // The form of the value decides its kind: "0.5" makes a parameter, "calm" a
                    // state.
                    if (float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
                        parameters[name] = number;
                    else
                        states[name] = value;
                }

                continue;
            }

            // An event named on several lines collects their actions in line order. ActionOf runs
            // anew for each name because a JsonNode can have only one parent.
            foreach (var name in line.Words)
                (events[name] ??= new JsonArray()).AsArray().Add(ActionOf(line, scores, known));
        }

        return new JsonObject { ["states"] = states, ["parameters"] = parameters, ["events"] = events };
    }

    private static JsonObject ActionOf(RecipeLine line, IReadOnlyDictionary<string, Score> scores, IReadOnlyCollection<string> known)
    {
        // An unknown sound stops the build here instead of leaving a bank that points to a missing
        // file.
        var played = line.List("play")
            .Select(name => scores.GetValueOrDefault(name) ?? throw line.Error($"there is no sound '{name}'")).ToList();
        // One looping sound among those played makes the whole action loop. The three groups are
        // created even if they stay empty, as the cases below write into them.
        var action = new JsonObject
        {
            ["play"] = new JsonArray([.. played.Select(score => (JsonNode)$"{score.Name}.wav")]),
            ["loop"] = played.Exists(score => score.IsLoop),
            ["set"] = new JsonObject(),
            ["when"] = new JsonObject(),
            ["scale"] = new JsonObject(),
        };
        foreach (var (key, value) in line.Settings.Where(setting => setting.Key != "play"))
        {
            switch (key.Split('.'))
            {
                // This case must stay first: the cases for scale, set and when match the same keys
                // and would let an undeclared name through.
                case ["set" or "when" or "scale", var name] when !known.Contains(name):
                    throw line.Error($"'{name}' has no first value under [defaults]: {string.Join(", ", known)} have one");
                case ["scale", var name]:
                    // Parsed only as a check; the bank gets the text as written.
                    line.Convert(value, Curve.Parse);
                    action["scale"]![name] = value;
                    break;
                case [var group and ("set" or "when"), var name]:
                    action[group]![name] = value;
                    break;
                case ["volume" or "spread" or "fade" or "range"]:
                    action[key] = line.Number(key);
                    break;
                // Both keys fill "slot", and "local" tells them apart.
                case ["slot" or "ownslot"]:
                    (action["slot"], action["local"]) = (value, key == "ownslot");
                    break;
                default:
                    throw line.Error($"'{key}' is no setting of an event: play, slot, ownslot, set.X, when.X, scale.X, volume, fade, spread, range");
            }
        }

        return action;
    }
}
