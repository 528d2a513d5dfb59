namespace Content;

/// <summary>Stereo samples while a sound is being made.</summary>
internal sealed class Track(int frames)
{
    public const int Rate = 32000;

    public float[] Left { get; } = new float[frames];

    public float[] Right { get; } = new float[frames];

    public int Frames => Left.Length;

    public static int FramesOf(double seconds) => (int)Math.Round(seconds * Rate);

    /// <summary>Adds mono samples, placed from −1 (left) to 1 (right) at equal power.</summary>
    public void Add(ReadOnlySpan<float> samples, int start, float gain, float pan)
    {
        var (right, left) = MathF.SinCos((Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4);
        for (var i = 0; i < samples.Length && start + i < Frames; i++)
        {
            Left[start + i] += samples[i] * gain * left;
            Right[start + i] += samples[i] * gain * right;
        }
    }

    /// <summary>A loop of that length: what rings on beyond it sounds over the beginning, so the joint cannot be heard.</summary>
    public Track WrappedAt(int length)
    {
        var loop = new Track(length);
        for (var i = 0; i < Frames; i++)
        {
            loop.Left[i % length] += Left[i];
            loop.Right[i % length] += Right[i];
        }

        return loop;
    }

    /// <summary>Without the end that is too faint to hear, and faded out.</summary>
    public Track Trimmed()
    {
        var floor = Peak() / 500;
        var length = Frames;
        while (length > 1 && MathF.Abs(Left[length - 1]) + MathF.Abs(Right[length - 1]) < floor)
            length--;

        var trimmed = new Track(length);
        for (var i = 0; i < length; i++)
        {
            var fade = MathF.Min(1, (length - 1 - i) / 200f);
            (trimmed.Left[i], trimmed.Right[i]) = (Left[i] * fade, Right[i] * fade);
        }

        return trimmed;
    }

    public float Peak() => Left.Concat(Right).Max(MathF.Abs);

    /// <summary>Writes a 16-bit WAV file.</summary>
    public void Save(string path)
    {
        using var file = new BinaryWriter(new BufferedStream(File.Create(path)));
        file.Write("RIFF"u8);
        file.Write(36 + (Frames * 4));
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Rate);
        file.Write(Rate * 4);
        file.Write((short)4);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(Frames * 4);
        for (var i = 0; i < Frames; i++)
        {
            file.Write((short)(Left[i] * short.MaxValue));
            file.Write((short)(Right[i] * short.MaxValue));
        }
    }
}
