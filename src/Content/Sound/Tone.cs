/*
 * Synthesises the samples of single notes for one layer of an instrument. The constructor reads
 * the settings, and Play then fills a buffer from one of four sources, colours it with the
 * formants and shapes it with the envelope. HertzAt and LevelAt give pitch and loudness at a
 * sample. The fields hold settings only, so one Tone can play many notes. Random values come from
 * the caller's generator, so changing the number or order of draws changes this note and those
 * played after it.
 */
namespace Content;

/// <summary>How a <see cref="Tone"/> makes its raw wave.</summary>
internal enum ToneSource
{
    /// <summary>Sine partials: bells, wood, drums, flutes.</summary>
    Sines,

    /// <summary>Detuned saw waves: bowed strings, brass, reeds, voices.</summary>
    Saws,

    /// <summary>A plucked string.</summary>
    Pluck,

    /// <summary>Noise in a band around the note: air, water, cloth, rubble.</summary>
    Noise,
}

/// <summary>
/// One layer of an instrument: a source, an envelope and filters. The settings are explained in assets/audio/instruments.txt.
/// </summary>
internal sealed class Tone
{
    /// <summary>Pitch, envelope and filters are worked out once for this many samples.</summary>
    private const int Block = 16;

    /// <summary>The factor in the exponent by which a sound has fallen 60 dB after its decay time.</summary>
    private const float Fall = -6.9f;

    private readonly ToneSource _source;
    private readonly float[] _ratios, _gains, _formants;
    /// <summary>
    /// Times are in seconds; shift, sweep, bend and vibrato are in semitones.
    /// </summary>
    private readonly float _gain, _attack, _decay, _release, _damping, _hertz, _shift, _sweep, _glide, _bend, _vibrato, _rough, _roughRate;
    private readonly float _bright, _sharpness, _detune, _vowel;

    public Tone(RecipeLine line)
    {
        line.Allow("ratios", "gains", "formants", "gain", "attack", "decay", "release", "damping", "hertz", "shift", "sweep",
            "glide", "bend",
            "vibrato", "rough", "roughrate", "bright", "sharp", "detune", "vowel");
        _source = line.Convert(line.Word(1), word => Enum.TryParse(word, true, out ToneSource source)
            ? source
            : throw new FormatException($"'{word}' is none of sines, saws, pluck, noise"));
        _ratios = line.Numbers("ratios") is { Length: > 0 } ratios ? ratios : [1];
        // The default gains follow the position, not the ratio: three ratios get 1, 0.5 and 0.33.
        _gains = line.Numbers("gains") is { Length: > 0 } gains ? gains : [.. _ratios.Select((_, index) => 1f / (index + 1))];
        if (_gains.Length != _ratios.Length)
            throw line.Error("there must be as many gains as ratios");
        // The decay is assigned before the release below, which takes it as its default.
        _formants = line.Numbers("formants");
        (_gain, _attack, _decay) = (line.Number("gain", 1), line.Number("attack", 0.002f), line.Number("decay", 0));
        (_release, _damping) = (line.Number("release", _decay > 0 ? _decay : 0.1f), line.Number("damping", 0.5f));
        (_hertz, _shift, _bend) = (line.Number("hertz", 0), line.Number("shift", 0), line.Number("bend", 0));
        (_sweep, _glide, _vibrato) = (line.Number("sweep", 0), line.Number("glide", 0.03f), line.Number("vibrato", 0));
        (_rough, _roughRate) = (line.Number("rough", 0), line.Number("roughrate", 30));
        (_bright, _sharpness, _detune) = (line.Number("bright", 4), line.Number("sharp", 1), line.Number("detune", 0.08f));
        _vowel = line.Number("vowel", 5);
    }

    /// <summary>The samples of one note that is held for a time, with its dying away.</summary>
    public float[] Play(float pitch, float seconds, Random chance)
    {
        // A decaying sound may end before its note does: held for 1 s with attack 0.002 and decay
        // 0.5, it lasts 0.502 s.
        var length = MathF.Min(seconds + _release, _decay > 0 ? _attack + _decay : float.MaxValue);
        // Whole blocks, with one to spare: 100 samples become 112. ApplyEnvelope relies on this,
        // as it writes full blocks without checking the end.
        var samples = new float[(Track.FramesOf(length) / Block * Block) + Block];
        // A fixed hertz overrides pitch and shift. Otherwise 69 gives 440 Hz and 81 gives 880 Hz.
        var note = new Note(_hertz > 0 ? _hertz : 440 * MathF.Pow(2, (pitch + _shift - 69) / 12), seconds, chance.NextSingle() * MathF.Tau);
        switch (_source)
        {
            case ToneSource.Sines: AddSines(samples, note); break;
            case ToneSource.Saws: AddSaws(samples, note, chance); break;
            case ToneSource.Pluck: AddPluck(samples, note, chance); break;
            default: AddNoise(samples, note, chance); break;
        }

        // Formants come before the envelope, so that the ringing of their filters fades with the
        // note.
        ApplyFormants(samples);
        ApplyEnvelope(samples, note, chance);
        return samples;
    }

    private static float Hiss(Random chance) => (chance.NextSingle() * 2) - 1;

    /// <summary>Rounds off the jump of a saw wave, whose overtones would else fold back as a whistle.</summary>
    private static float Corner(float phase, float step) =>
        phase < step ? -Square((phase / step) - 1) : phase > 1 - step ? Square(((phase - 1) / step) + 1) : 0;

    private static float Square(float value) => value * value;

    private float HertzAt(int sample, Note note)
    {
        var time = sample / (float)Track.Rate;
        var wobble = _vibrato * MathF.Min(1, time / 0.5f) * MathF.Sin((time * 5.2f * MathF.Tau) + note.Phase);
        // The sweep starts in full and dies away, while the bend grows until the end of the held
        // time and then stays. A bend of 12 is 6 semitones halfway through, a factor of 1.41.
        return note.Hertz * MathF.Pow(2,
            ((_sweep * MathF.Exp(-time / _glide)) + (_bend * MathF.Min(1, time / note.Seconds)) + wobble) / 12);
    }

    private float LevelAt(int sample, Note note)
    {
        var time = sample / (float)Track.Rate;
        // Squared below, this gives a smooth rise that is at 0.5 halfway through the attack.
        var rise = MathF.Sin(MathF.Min(1, time / _attack) * MathF.PI / 2);
        var decay = _decay > 0 ? MathF.Exp(Fall * MathF.Max(0, time - _attack) / _decay) : 1;
        // The quieter of decay and release wins; they are not multiplied, so letting go of a note
        // that has nearly died away does not cut it short.
        return rise * rise * MathF.Min(decay, MathF.Exp(Fall * MathF.Max(0, time - note.Seconds) / _release));
    }

    private void AddSines(float[] samples, Note note)
    {
        foreach (var (ratio, gain) in _ratios.Zip(_gains))
        {
            // Higher partials die sooner, which is most of what makes a struck thing sound real.
            var fading = _decay > 0 ? MathF.Exp(Fall * _damping * MathF.Max(0, ratio - 1) / (_decay * Track.Rate)) : 1;
            // A partial ends for good once it is inaudible or its step nears half a cycle per
            // sample, above which it would fold back as a false tone.
            var (phase, step, level) = (0f, 0f, gain);
            for (var i = 0; i < samples.Length && level > 1e-4f && step < 0.45f; i++, level *= fading)
            {
                if (i % Block == 0)
                    step = HertzAt(i, note) * ratio / Track.Rate;
                // Adding up the phase keeps the wave unbroken when the step changes between
                // blocks.
                phase = (phase + step) % 1;
                samples[i] += MathF.Sin(phase * MathF.Tau) * level;
            }
        }
    }

    private void AddSaws(float[] samples, Note note, Random chance)
    {
        Span<float> phases = [chance.NextSingle(), chance.NextSingle(), chance.NextSingle()];
        // The voices lie unevenly around the note, so they beat at different speeds: at 440 Hz,
        // the default detune puts them about 2.0 Hz above and 1.6 Hz below.
        Span<float> tunings = [1, MathF.Pow(2, _detune / 12), MathF.Pow(2, -_detune * 0.8f / 12)];
        var (filter, hertz) = (default(Filter), 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            // The cutoff follows the envelope, so louder moments are brighter: with bright at 4 it
            // moves between one and five times the note's frequency. Tune leaves the filter's
            // memory alone, so the sound runs on.
            if (i % Block == 0)
                filter.Tune((hertz = HertzAt(i, note)) * (1 + (_bright * LevelAt(i, note))));

            var sum = 0f;
            for (var voice = 0; voice < phases.Length; voice++)
            {
                var step = hertz * tunings[voice] / Track.Rate;
                var phase = phases[voice] = (phases[voice] + step) % 1;
                // Corner nears 1 just before the wrap and is -1 just after it, so both sides of
                // the jump meet at 0.
                sum += ((2 * phase) - 1 - Corner(phase, step)) * (voice == 0 ? 0.7f : 0.45f);
            }

            samples[i] = filter.Pass(sum).Low;
        }
    }

    /// <summary>A burst of noise that circles in a delay line as long as one period and grows duller on each round.</summary>
    private void AddPluck(float[] samples, Note note, Random chance)
    {
        // The half sample taken off is the delay that averaging two neighbours adds in the loop
        // below. The pitch is fixed for the whole note, as HertzAt is not asked.
        var period = (Track.Rate / note.Hertz) - 0.5f;
        // The line holds whole samples and an all-pass filter delays by the rest. A period of
        // 100.2 gives 100 samples, a fraction of 0.2 and a tuning of 0.67. Taking off 0.1 keeps
        // the fraction from nearing 0 and the tuning from nearing 1.
        var line = new float[(int)(period - 0.1f)];
        var fraction = period - line.Length;
        var tuning = (1 - fraction) / (1 + fraction);
        var finger = new Filter(note.Hertz * _bright);
        for (var i = 0; i < line.Length; i++)
            line[i] = (Hiss(chance) * 0.8f) + (i < line.Length / 3 ? 1.2f : -0.6f);

        // The second time round the filter ends as it began: a burst that does not join on to itself would tick.
        foreach (var sample in line)
            finger.Pass(sample);
        for (var i = 0; i < line.Length; i++)
            line[i] = finger.Pass(line[i]).Low;

        // Only the first round needs the mean taken off, since what is written back to the line is
        // already free of it.
        var mean = line.Average();
        var last = line[^1] - mean;
        // The filters start as if the string had been sounding for a round, so the first samples
        // do not click.
        var (lastIn, lastOut) = (last, last);
        for (var i = 0; i < samples.Length; i++)
        {
            samples[i] = line[i % line.Length] - (i < line.Length ? mean : 0);
            var duller = (samples[i] + last) / 2;
            // The all-pass step: it delays by the fraction without changing the loudness of any
            // overtone.
            lastOut = (tuning * (duller - lastOut)) + lastIn;
            (last, lastIn, line[i % line.Length]) = (samples[i], duller, lastOut);
        }
    }

    private void AddNoise(float[] samples, Note note, Random chance)
    {
        var (filter, makeUp) = (default(Filter), 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            if (i % Block == 0)
            {
                var hertz = HertzAt(i, note);
                filter.Tune(hertz, _sharpness);
                // A narrow or low band lets less of the noise through, so it is raised to match:
                // four times the sharpness doubles the factor.
                makeUp = MathF.Sqrt(_sharpness * Track.Rate / (4 * hertz));
            }

            samples[i] = filter.Pass(Hiss(chance)).Band * makeUp;
        }
    }

    private void ApplyFormants(float[] samples)
    {
        var filters = _formants.Select(hertz => new Filter(hertz, _vowel)).ToArray();
        // Without formants the samples stay as they are.
        for (var i = 0; i < samples.Length && filters.Length > 0; i++)
        {
            var sum = samples[i] * 0.15f;
            for (var formant = 0; formant < filters.Length; formant++)
                sum += filters[formant].Pass(samples[i]).Band * 2;
            samples[i] = sum;
        }
    }

    private void ApplyEnvelope(float[] samples, Note note, Random chance)
    {
        // The level starts at 0, so every note begins in silence. Roughness wanders from one
        // random value to the next.
        var (level, from, to, way) = (0f, chance.NextSingle(), chance.NextSingle(), 0f);
        for (var start = 0; start < samples.Length; start += Block)
        {
            // What is left over after a full way carries on, which keeps the rate right over many
            // blocks.
            if ((way += _roughRate * Block / Track.Rate) >= 1)
                (from, to, way) = (to, chance.NextSingle(), way % 1);
            // With rough at 0 the last factor is 1; with rough at 1 it moves between 0 and 2.
            var next = _gain * LevelAt(start + Block, note) * float.Lerp(1, Square(float.Lerp(from, to, way)) * 2, _rough);
            // The ramp ends where the next block begins, so the level never jumps.
            for (var i = 0; i < Block; i++)
                samples[start + i] *= float.Lerp(level, next, i / (float)Block);
            level = next;
        }
    }

    /// <summary>
    /// Seconds is the time the note is held, without its release; Phase is where the vibrato
    /// starts.
    /// </summary>
    private readonly record struct Note(float Hertz, float Seconds, float Phase);
}
