namespace Engine;

/// <summary>One playing clip. The main thread sets its gains; the audio thread reads them and moves through the clip.</summary>
internal sealed class Voice(SoundClip clip, bool looped, float speed)
{
    private double _position;
    private Vector2? _appliedGains;

    /// <summary>Left and right.</summary>
    public Vector2 Gains { get; set; }

    /// <summary>Adds its next frames to interleaved stereo samples.</summary>
    public void AddTo(Span<float> output)
    {
        var frames = output.Length / 2;
        var step = speed * clip.Rate / (double)Mixer.Rate;
        var (from, to) = (_appliedGains ?? Gains, Gains);
        _appliedGains = to;
        if (from == Vector2.Zero && to == Vector2.Zero)
        {
            _position += step * frames;
            return;
        }

        var samples = clip.Samples;
        for (var frame = 0; frame < frames && (looped || _position < clip.Frames - 1); frame++, _position += step)
        {
            if (_position >= clip.Frames)
                _position %= clip.Frames;
            var index = (int)_position;
            var value = Vector2.Lerp(Read(samples, index), Read(samples, index + 1 == clip.Frames ? 0 : index + 1),
                (float)(_position - index));

            // Gains glide across the block, since a jump would click.
            value *= Vector2.Lerp(from, to, frame / (float)frames) / short.MaxValue;
            output[2 * frame] += value.X;
            output[(2 * frame) + 1] += value.Y;
        }
    }

    private Vector2 Read(ReadOnlySpan<short> samples, int frame) =>
        clip.Channels == 1 ? new Vector2(samples[frame]) : new Vector2(samples[2 * frame], samples[(2 * frame) + 1]);
}
