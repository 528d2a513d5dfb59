namespace Engine;

/// <summary>
/// The file behind a texture. Its pixels go from the decoder to the graphics card without passing the heap, and a picture that is never
/// drawn takes no memory.
/// </summary>
internal sealed class PictureFile(string path)
{
    /// <summary>How long pixels that were read ahead wait for their first drawing.</summary>
    private const double PatienceSeconds = 10;

    /// <summary>Each worker needs the memory of a whole picture, also for half of it.</summary>
    private const int MostWorkers = 3;

    private static readonly Queue<(PictureFile File, long Began)> s_waiting = [];
    private static readonly TaskFactory<DrawnPicture> s_workers =
        new(new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, MostWorkers).ConcurrentScheduler);

    /// <summary>Whoever needs it first decodes it: a frame does not wait for its turn among the workers' pictures.</summary>
    private Lazy<DrawnPicture>? _picture;
    private Task<DrawnPicture>? _decoding;
    private bool _isHalved;
    private long _began;

    /// <summary>On while somebody watches, so that no frame has to wait for the decoder.</summary>
    public static bool ReadsAhead { get; set; }

    public string Path => path;

    /// <summary>Tells the file from a later one of the same path.</summary>
    public DateTime Written { get; } = File.GetLastWriteTimeUtc(path);

    /// <summary>Whether half its size will do for as long as it is seen from afar. Its texture has that level.</summary>
    public bool MayBeHalved { get; set; }

    /// <summary>How many halved copies the texture has besides.</summary>
    public int SmallerLevels { get; set; }

    /// <summary>Half the picture has been read ahead.</summary>
    public bool IsReadHalved => _decoding != null && _isHalved;

    /// <summary>Whether the picture comes at half its size if it will do.</summary>
    public bool ComesHalved => MayBeHalved && (_decoding == null || _isHalved);

    /// <summary>In a larger window than the pictures are made for, nearly all of them are soon seen at their full size.</summary>
    private static bool IsWindowLarge =>
        Math.Min((float)Screen.Width / Screen.DefaultWidth, (float)Screen.Height / Screen.DefaultHeight) * Screen.Density > 1.07f;

    /// <summary>Lets go of what was read ahead in vain.</summary>
    public static void DropUndrawn()
    {
        while (s_waiting.TryPeek(out var next) && Time.Clock.GetElapsedTime(next.Began).TotalSeconds > PatienceSeconds)
        {
            s_waiting.Dequeue();

            // One that has been drawn since and is being read again waits further back as well.
            if (next.File._began == next.Began)
                next.File.Drop();
        }
    }

    /// <summary>Has a worker decode the picture, if <see cref="ReadsAhead"/>.</summary>
    public Task ReadAhead()
    {
        if (ReadsAhead && _decoding == null)
            Begin(halved: MayBeHalved && !IsWindowLarge);
        return _decoding ?? Task.CompletedTask;
    }

    /// <summary>Whether the picture can be taken in full without waiting for it. If not, a worker begins with it.</summary>
    public bool IsWholeReady()
    {
        if (ReadsAhead && _decoding == null)
            Begin(halved: false);
        return _decoding?.IsCompleted != false;
    }

    /// <summary>The caller disposes of it.</summary>
    public DrawnPicture Take(bool halved)
    {
        if (_isHalved != halved)
            Drop();
        (var picture, _picture, _decoding) = (_picture, null, null);
        return picture == null ? Decode(halved) : picture.Value;
    }

    public void Drop()
    {
        _decoding?.ContinueWith(static decoded => decoded.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        (_picture, _decoding) = (null, null);
    }

    private void Begin(bool halved)
    {
        (_isHalved, _began) = (halved, Time.Clock.GetTimestamp());
        var picture = _picture = new Lazy<DrawnPicture>(() => Decode(halved));
        _decoding = s_workers.StartNew(() => picture.Value);
        s_waiting.Enqueue((this, _began));
    }

    private DrawnPicture Decode(bool halved) =>
        PictureCodec.DecodeForDrawing(path, halved, halved ? Math.Max(0, SmallerLevels - 1) : SmallerLevels);
}
