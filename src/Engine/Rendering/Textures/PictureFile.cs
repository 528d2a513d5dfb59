using SkiaSharp;

namespace Engine;

/// <summary>
/// The file behind a texture. Its pixels go from the decoder to the graphics card without passing the heap, and a picture that is never
/// drawn takes no memory.
/// </summary>
internal sealed class PictureFile(string path)
{
    /// <summary>How long pixels that were read ahead wait for their first drawing.</summary>
    private const double PatienceSeconds = 10;

    private static readonly Queue<PictureFile> s_waiting = [];

    private Task<SKBitmap>? _decoding;
    private long _began;

    /// <summary>On while somebody watches, so that no frame has to wait for the decoder.</summary>
    public static bool ReadsAhead { get; set; }

    public string Path => path;

    /// <summary>Tells the file from a later one of the same path.</summary>
    public DateTime Written { get; } = File.GetLastWriteTimeUtc(path);

    /// <summary>Lets go of what was read ahead in vain.</summary>
    public static void DropUndrawn()
    {
        while (s_waiting.TryPeek(out var file) && Time.Clock.GetElapsedTime(file._began).TotalSeconds > PatienceSeconds)
            s_waiting.Dequeue().Drop();
    }

    /// <summary>Has a worker decode the picture, if <see cref="ReadsAhead"/>.</summary>
    public Task ReadAhead()
    {
        if (ReadsAhead && _decoding == null)
        {
            (_decoding, _began) = (Task.Run(Decode), Time.Clock.GetTimestamp());
            s_waiting.Enqueue(this);
        }

        return _decoding ?? Task.CompletedTask;
    }

    /// <summary>The premultiplied pixels, row by row from the bottom. The caller disposes of them.</summary>
    public SKBitmap Take()
    {
        (var decoding, _decoding) = (_decoding, null);
        return decoding == null ? Decode() : decoding.GetAwaiter().GetResult();
    }

    public void Drop()
    {
        _decoding?.ContinueWith(static decoded => decoded.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        _decoding = null;
    }

    private SKBitmap Decode() => PictureCodec.DecodeForDrawing(path);
}
