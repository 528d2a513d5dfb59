using System.Buffers.Binary;
using System.IO.MemoryMappedFiles;

namespace Engine;

/// <summary>
/// A 16-bit WAV file, mapped into memory: minutes of music start at once and take no heap. It stays mapped for good, and the system takes
/// its pages back when it needs them.
/// </summary>
internal sealed unsafe class SoundClip
{
    private const int HeaderLength = 44;

    private static readonly Dictionary<string, SoundClip> s_loaded = [];

    // Held so that the mapping outlives the pointer into it.
    private readonly MemoryMappedViewAccessor _view;
    private readonly short* _samples;

    private SoundClip(string path)
    {
        using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        Span<byte> header = stackalloc byte[HeaderLength];
        stream.ReadExactly(header);
        Channels = BinaryPrimitives.ReadInt16LittleEndian(header[22..]);
        Rate = BinaryPrimitives.ReadInt32LittleEndian(header[24..]);
        if (!header.StartsWith("RIFF"u8) || !header[36..].StartsWith("data"u8) || header[34] != 16 || Channels is not (1 or 2) || Rate <= 0
            || stream.Length < HeaderLength + (2 * Channels))
            throw new InvalidDataException($"\"{path}\" is no plain 16-bit WAV file with a sound.");
        Frames = (int)((stream.Length - HeaderLength) / (2 * Channels));

        using var file = MemoryMappedFile.CreateFromFile(stream, null, 0, MemoryMappedFileAccess.Read, HandleInheritability.None, true);
        _view = file.CreateViewAccessor(0, 0, MemoryMappedFileAccess.Read);
        _samples = (short*)((byte*)_view.SafeMemoryMappedViewHandle.DangerousGetHandle() + _view.PointerOffset + HeaderLength);
    }

    public int Channels { get; }

    public int Rate { get; }

    public int Frames { get; }

    public double Seconds => Frames / (double)Rate;

    public ReadOnlySpan<short> Samples => new(_samples, Frames * Channels);

    public static SoundClip Load(string path) => s_loaded.TryGetValue(path, out var clip) ? clip : s_loaded[path] = new SoundClip(path);
}
