using SkiaSharp;

namespace Engine;

/// <summary>Walks through the frames of an animated picture, and decodes those that are looked at.</summary>
internal sealed class FilmDecoder : IDisposable
{
    // Some encoders write no duration; viewers agree on a tenth of a second for those frames.
    private const int DefaultFrameMilliseconds = 100;

    private readonly SKCodec _codec;
    private readonly SKImageInfo _format;
    private readonly SKCodecFrameInfo[] _frames;
    private readonly byte[] _pixels;
    private int _decoded = -1;

    /// <exception cref="IOException">The file cannot be read.</exception>
    /// <exception cref="InvalidDataException">The file is no picture.</exception>
    public FilmDecoder(string path)
    {
        using var data = SKData.CreateCopy(File.ReadAllBytes(path));
        _codec = SKCodec.Create(data) ?? throw new InvalidDataException($"'{path}' is not an animated picture.");
        _format = new SKImageInfo(_codec.Info.Width, _codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        _frames = _codec.FrameInfo is { Length: > 0 } frames ? frames : [new SKCodecFrameInfo { RequiredFrame = -1 }];
        _pixels = new byte[_format.BytesSize];
    }

    public int Width => _format.Width;

    public int Height => _format.Height;

    /// <summary>-1 before the first.</summary>
    public int Frame { get; private set; } = -1;

    public bool HasNext => Frame + 1 < _frames.Length;

    public double FrameSeconds => (_frames[Frame].Duration > 0 ? _frames[Frame].Duration : DefaultFrameMilliseconds) / 1000.0;

    public void MoveNext() => Frame++;

    public void Rewind() => Frame = -1;

    /// <summary>The current frame as RGBA rows, the bottom one first, as textures hold them.</summary>
    /// <exception cref="InvalidDataException">It is damaged.</exception>
    public void CopyTo(Span<byte> target)
    {
        CatchUp();
        var stride = _format.RowBytes;
        for (var row = 0; row < Height; row++)
            _pixels.AsSpan(row * stride, stride).CopyTo(target[((Height - 1 - row) * stride)..]);
    }

    public void Dispose() => _codec.Dispose();

    /// <summary>Decodes the current frame, and before it those since the last one that it may build on.</summary>
    private void CatchUp()
    {
        if (_decoded == Frame)
            return;

        var next = _decoded < Frame ? _decoded + 1 : 0;
        var whole = Array.FindLastIndex(_frames, Frame, Frame - next + 1, static frame => frame.RequiredFrame < 0);
        for (next = Math.Max(next, whole); next <= Frame; next++)
            Decode(next);
    }

    private unsafe void Decode(int next)
    {
        // A frame may hold only what has changed; the codec paints it over the one before where that is allowed.
        var canBuildOnLast = _decoded >= 0 && _decoded == next - 1 && _frames[next].RequiredFrame >= 0
            && _frames[_decoded].DisposalMethod != SKCodecAnimationDisposalMethod.RestorePrevious;
        fixed (byte* pixels = _pixels)
        {
            var result = _codec.GetPixels(_format, (nint)pixels, new SKCodecOptions(next, canBuildOnLast ? _decoded : -1));
            if (result != SKCodecResult.Success)
                throw new InvalidDataException($"Frame {next} cannot be decoded: {result}.");
        }
        _decoded = next;
    }
}
