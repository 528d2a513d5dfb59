/*
 * Parses clip text line by line into states, and gives format errors the file and line. A clip
 * line opens a new state; the event, behaviour and track lines below it go to that latest state,
 * so their order matters. Keys and events stretch the clip unless its length is given. After the
 * last line the named successors are checked. The states and the line count are fields that are
 * not reset, so a reader serves one text.
 */
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Reads the lines of a clip file.</summary>
internal sealed partial class ClipSetReader(string path)
{
    private readonly List<AnimatorState> _states = [];
    /// <summary>
    /// Runs parallel to the states: the line on which each clip began, for errors found after
    /// reading.
    /// </summary>
    private readonly List<int> _firstLines = [];
    private bool _lengthIsGiven;
    private int _line;

    private AnimatorState Current => _states.Count > 0 ? _states[^1] : throw new FormatException("A 'clip' line must come first.");

    public ClipSet Read(string text)
    {
        try
        {
            foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries))
            {
                _line++;
                if (line.Length > 0 && line[0] != '#')
                    ReadLine(line);
            }
            var set = new ClipSet(Path.GetFileNameWithoutExtension(path), [.. _states]);
            CheckSuccessors(set);
            return set;
        }
        catch (FormatException error)
        {
            throw new FormatException($"{path}({_line}): {error.Message}", error);
        }
    }

    /// <summary>
    /// Values may hold blanks but no quotes. The blank that ends the pattern only parts its last
    /// quote from the closing ones and is ignored in matching.
    /// </summary>
    [GeneratedRegex("""(\w+)="([^"]*)" """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Setting { get; }

    private void ReadLine(string line)
    {
        switch (KeyText.Words(line))
        {
            case ["clip", var name, .. var options]:
                BeginClip(name, options);
                break;
            case ["event", var time, var method, .. var argument]:
                var value = argument.Length > 0 ? string.Join(' ', argument) : null;
                AddEvent(new ClipEvent(KeyText.Number(time), method, value) { Place = $"{path}({_line})" });
                break;
            case ["behaviour", var className, ..]:
                AddBehaviour(className, line);
                break;
            case [var child, var property, _, ..] words:
                var track = new Track(child, property, KeyText.ParseAll(string.Join(' ', words[2..]))) { Place = $"{path}({_line})" };
                Current.Clip.Tracks.Add(track);
                ExtendTo(track.Keys[^1].Time);
                break;
            default:
                throw new FormatException("A track is a child path, a property and keys.");
        }
    }

    private void BeginClip(string name, string[] options)
    {
        if (_states.Exists(other => other.Name == name))
            throw new FormatException($"There is a clip '{name}' already.");

        var state = new AnimatorState(new Clip(name));
        _states.Add(state);
        _firstLines.Add(_line);
        _lengthIsGiven = false;
        foreach (var option in options)
            SetOption(state, option);
    }

    private void SetOption(AnimatorState state, string option)
    {
        // Both signs split, so when=mood:2 gives three parts: the option, parameter mood and value
        // 2. A number out of range, such as speed=0, fits no case and ends in the error below.
        switch (option.Split('=', ':'))
        {
            case ["loop"]:
                state.Clip.Loop = true;
                break;
            case ["length", var length] when KeyText.Number(length) >= 0:
                state.Clip.Length = KeyText.Number(length);
                _lengthIsGiven = true;
                break;
            case ["speed", var speed] when KeyText.Number(speed) > 0:
                state.Speed = KeyText.Number(speed);
                break;
            case ["state", var name]:
                state.Name = name;
                break;
            case ["next", var next]:
                state.Next = next;
                break;
            case ["when", var parameter, var value]:
                state.Condition = (parameter, (int)KeyText.Number(value));
                break;
            default:
                throw new FormatException($"'{option}' is not an option of a clip.");
        }
    }

    private void AddEvent(ClipEvent added)
    {
        var events = Current.Clip.Events;
        // Keeps the events in order of time, which playback relies on; those at equal times stay
        // in file order. With 0.2 and 0.5 there, another 0.2 goes to index 1.
        events.Insert(events.FindLastIndex(other => other.Time <= added.Time) + 1, added);
        ExtendTo(added.Time);
    }

    private void AddBehaviour(string className, string line)
    {
        var settings = Setting.Matches(line).Select(match => (match.Groups[1].Value, match.Groups[2].Value));
        Current.Behaviours.Add(AnimationAssets.MakeBehaviour(className, settings));
    }

    private void ExtendTo(float time)
    {
        // A last key at 0.5 and an event at 0.8 make 0.8 seconds; with length=0.6 it stays 0.6.
        if (!_lengthIsGiven)
            Current.Clip.Length = MathF.Max(Current.Clip.Length, time);
    }

    private void CheckSuccessors(ClipSet set)
    {
        foreach (var (state, line) in _states.Zip(_firstLines))
        {
            // Sets the line back to the clip's own, so that Read reports that one and not the
            // last. The check waits until now because a clip may be followed by one further down.
            _line = line;
            if (state.Next is { } next && set.FindState(next) is null)
                throw new FormatException($"There is no clip '{next}'.");
        }
    }
}
