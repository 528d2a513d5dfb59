namespace Content;

/// <summary>One sound or piece of music: a heading line and, indented below it, phrases and the parts that instruments play.</summary>
internal sealed class Score(RecipeLine heading, List<Score> earlier)
{
    private const float RingingSeconds = 6;

    private readonly List<RecipeLine> _parts = [], _phraseLines = [];
    private readonly Dictionary<string, string> _phrases = heading.Has("phrases")
        ? new(earlier.Find(score => score.Name == heading.Text("phrases"))?._phrases ?? throw heading.Error("its phrases are of no earlier score"))
        : [];

    public string Name => heading.Name;

    public RecipeLine Heading => heading;

    public bool IsLoop => heading.Has("loop");

    /// <summary>How loud it is made, in dB below full scale.</summary>
    public float Level => heading.Number("level");

    /// <summary>By whom its parts are played.</summary>
    public IEnumerable<string> Instruments => _parts.Select(part => part.Name);

    private float SecondsOfBeat => 60 / heading.Positive("tempo", 60);

    /// <summary>Times of a part count in bars where the score has bars, else in beats.</summary>
    private float Bar => heading.Positive("bar", 1);

    public static List<Score> Read(IEnumerable<RecipeLine> lines)
    {
        var scores = new List<Score>();
        foreach (var line in lines)
        {
            if (!line.IsIndented)
                scores.Add(scores.Exists(score => score.Name == line.Name)
                    ? throw line.Error($"'{line.Name}' exists already") : new Score(line, scores));
            else if (scores.Count == 0)
                throw line.Error("a part needs a heading above it");
            else if (line.Name.StartsWith('$'))
                scores[^1].AddPhrase(line);
            else
                scores[^1]._parts.Add(line);
        }

        return scores;
    }

    /// <summary>Plays all parts, puts them in their room and brings the whole to its level.</summary>
    public Track Render(ILookup<string, Tone> instruments)
    {
        var (parts, last, loop, chance) = Compose(instruments);
        var track = new Track(Track.FramesOf(last + RingingSeconds));
        foreach (var (line, strokes) in parts)
            Play(line, strokes, instruments, track, chance);
        Room.Add(track, heading.Number("room", 0));
        track = IsLoop ? track.WrappedAt(Track.FramesOf(loop)) : track.Trimmed();
        Loudness.Match(track, Level, IsLoop);
        return track;
    }

    /// <summary>The notes of all parts, the seconds until the last has ended and those of the loop, and the chance that goes on in the playing.</summary>
    public (List<(RecipeLine Line, List<Stroke> Strokes)> Parts, float Last, float Loop, Random Chance) Compose(ILookup<string, Tone> instruments)
    {
        heading.Allow("level", "room", "tempo", "bar", "loop", "phrases");
        heading.AllowWords(1);
        if (_parts.Find(part => !instruments.Contains(part.Name)) is { } unplayable)
            throw unplayable.Error($"there is no instrument '{unplayable.Name}'");

        // Seeded by the name, so that a build always gives the same bytes.
        var chance = new Random(Name.Aggregate(17, (hash, letter) => (hash * 31) + letter));
        var parts = _parts.Select(part => (Line: part, Strokes: StrokesOf(part, chance))).ToList();
        var last = parts.SelectMany(part => part.Strokes).Select(stroke => stroke.Start + stroke.Length).DefaultIfEmpty().Max();
        if (last == 0)
            throw heading.Error("nothing is played");
        var loop = IsLoop ? heading.Positive("loop") * Bar * SecondsOfBeat : 0;
        if (loop > last + RingingSeconds)
            throw heading.Error($"the loop of {loop:0} s ends long after its music, which has {last:0} s");
        return (parts, last, loop, chance);
    }

    private static void Play(RecipeLine part, List<Stroke> strokes, ILookup<string, Tone> instruments, Track track, Random chance)
    {
        var (gain, pan, wide) = (part.Number("gain", 1), part.Number("pan", 0), part.Number("wide", 0));
        foreach (var stroke in strokes)
        {
            var place = pan + (wide * Either(chance));
            var force = gain * stroke.Force * (1 + (0.1f * Either(chance)));
            foreach (var tone in instruments[part.Name])
                track.Add(tone.Play(stroke.Pitch, stroke.Length, chance), Track.FramesOf(stroke.Start), force, place);
        }
    }

    /// <summary>More lines lengthen a phrase. Its words are tried at once, because a part that plays them stands somewhere else.</summary>
    private void AddPhrase(RecipeLine line)
    {
        line.AllowWords(2);
        line.Allow("level", "room");
        foreach (var word in line.Word(1).Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(word => word[0] != '$'))
            line.Convert(word, Notation.Verify);
        _phraseLines.Add(line);
        _phrases[line.Name] = $"{_phrases.GetValueOrDefault(line.Name)} {line.Word(1)}";
    }

    private static float Either(Random chance) => (chance.NextSingle() * 2) - 1;

    /// <summary>All notes of a part with their times in seconds.</summary>
    private List<Stroke> StrokesOf(RecipeLine part, Random chance)
    {
        // A section hands its level and room to every line below it, so parts have them too.
        part.Allow("at", "step", "hold", "repeat", "shift", "gain", "pan", "wide", "chords", "from", "scatter", "over", "spread", "swell",
            "level", "room");
        part.AllowWords(2);
        var step = part.Positive("step", 1);
        var row = new List<Stroke>();
        VerifyBars(part, Bar / step);
        var length = part.Convert(Expand(part, part.Word(1)), notes => ReadRow(part, notes, Bar / step, row)) * step;

        var strokes = new List<Stroke>();
        var count = part.Whole("scatter", part.Whole("repeat", 1));
        foreach (var at in part.Numbers("at").DefaultIfEmpty())
        {
            for (var i = 0; i < count; i++)
            {
                var start = (at * Bar)
                    + (part.Has("scatter") ? part.Number("over") * (i + (i == 0 ? 0 : chance.NextSingle())) / count : i * length);
                var shift = part.Number("shift", 0) + (part.Number("spread", 0) * Either(chance));
                var force = float.Lerp(1, part.Number("swell", 1), i / MathF.Max(1, count - 1));
                strokes.AddRange(row.Select(note => new Stroke(
                    (start + (note.Start * step)) * SecondsOfBeat,
                    part.Number("hold", note.Length * step) * SecondsOfBeat,
                    note.Pitch + shift,
                    note.Force * force)));
            }
        }

        return strokes;
    }

    /// <summary>A bar of a phrase that is not full is told at the phrase, unless that only goes on in the middle of another's bar.</summary>
    private void VerifyBars(RecipeLine part, float bar)
    {
        if (part.Has("chords") || !heading.Has("bar") || CanRead(Expand(part, part.Word(1)), out _))
            return;

        foreach (var line in _phraseLines.Where(line => part.Word(1).Split(' ').Contains(line.Name)))
        {
            if (!CanRead(Expand(line, line.Word(1)), out var problem))
                throw line.Error(problem);
        }

        bool CanRead(string notes, out string problem)
        {
            try
            {
                problem = "";
                Notation.Read(notes, bar, (_, _) => 0, []);
                return true;
            }
            catch (FormatException fault)
            {
                problem = fault.Message;
                return false;
            }
        }
    }

    /// <summary>With chords, the notes are degrees and are played once for each chord; <c>C,G</c> shares a turn between two.</summary>
    private float ReadRow(RecipeLine part, string notes, float bar, List<Stroke> row)
    {
        if (!part.Has("chords"))
            return Notation.Read(notes, heading.Has("bar") ? bar : 0, (name, _) => Notation.Pitch(name), row);

        var lowest = Notation.Pitch(part.Text("from"));
        var turn = Notation.Read(notes, 0, (_, _) => 0, []);
        var time = 0f;
        foreach (var chords in Expand(part, part.Text("chords")).Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(word => word.Split(',')))
        {
            var start = time;
            time += Notation.Read(notes, 0, (degree, at) =>
                Notation.Degree(chords[(int)((at - start) * chords.Length / turn)], degree, lowest), row, start);
        }

        return time;
    }

    private string Expand(RecipeLine part, string text) => string.Join(' ', text.Split(' ').Select(word =>
        word.StartsWith('$') ? _phrases.GetValueOrDefault(word) ?? throw part.Error($"there is no phrase '{word}'") : word));
}
