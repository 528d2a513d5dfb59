namespace Engine;

/// <summary>Plays an animated picture into a texture. Its answers come in later frames, and none after a stop.</summary>
public sealed class FilmPlayer : Component
{
    // After a stall the film slows down rather than stalling the next frame too.
    private const int MostFramesAtOnce = 4;

    private FilmDecoder? _decoder;
    private string? _openSource;
    private long? _preparationAsked;
    private double _shownFor;
    private string? _failure;

    public event Action? Prepared;

    public event Action? Finished;

    /// <summary>Raised with the reason; the player has stopped.</summary>
    public event Action<string>? Failed;

    /// <summary>The path of an animated WebP or GIF.</summary>
    public string Source { get; set; } = "";

    public bool Loop { get; set; }

    /// <summary>The current picture at the film's size, from the preparation to the stop.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>A widget that is given the picture while there is one.</summary>
    public UI.RawImage? Target { get; set; }

    /// <summary>A texture of the caller's that gets each picture, as large as it fits, on black. It keeps the last one.</summary>
    public RenderTexture? TargetTexture
    {
        get;
        set
        {
            field = value;
            ShowInTargetTexture();
        }
    }

    public bool IsPrepared => _decoder is not null && _openSource == Source;

    public bool IsPlaying { get; private set; }

    /// <summary>Opens the film and shows its first frame; answers with <see cref="Prepared"/> or <see cref="Failed"/>.</summary>
    public void Prepare()
    {
        Stop();
        _preparationAsked = Time.Frame;
    }

    /// <summary>Plays from the start, preparing first if need be; answers with <see cref="Finished"/> or <see cref="Failed"/>.</summary>
    public void Play()
    {
        if (!IsPrepared || _decoder!.Frame > 0)
            Prepare();
        _shownFor = 0;
        IsPlaying = true;
    }

    /// <summary>Stops and frees the film and its texture.</summary>
    public void Stop()
    {
        IsPlaying = false;
        (_preparationAsked, _failure) = (null, null);
        _decoder?.Dispose();
        _decoder = null;
        if (Texture is not null && Target.Exists() && Target.Texture == Texture)
            Target.Texture = null;
        Texture?.Destroy();
        Texture = null;
    }

    protected internal override void OnUpdate()
    {
        Action? answer;
        try
        {
            if (_failure != null)
                throw new InvalidDataException(_failure);
            answer = _preparationAsked < Time.Frame ? Open() : IsPlaying && _decoder is not null ? Advance(_decoder) : null;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException)
        {
            Stop();
            Guard.Each(Failed, error.Message);
            return;
        }

        if (Texture is not null && Target.Exists() && Target.Texture != Texture)
            Target.Texture = Texture;
        Guard.Each(answer);
    }

    protected override void OnRunningChanged()
    {
        if (Object.IsParked)
            Stop();
    }

    protected override void OnDestroy() => Stop();

    private Action? Open()
    {
        _preparationAsked = null;
        _openSource = Source;
        _decoder = new FilmDecoder(Source);
        Texture = new Texture(_decoder.Width, _decoder.Height) { Name = Path.GetFileName(Source) };
        _decoder.MoveNext();
        _decoder.CopyTo(Texture.EditPixels());
        ShowInTargetTexture();
        return Prepared;
    }

    private Action? Advance(FilmDecoder decoder)
    {
        // Among fewer frames its pictures would come unevenly, and so they would if one waited for a frame that comes a hair too early.
        FramePace.Hurry();
        var (passed, early) = (0, Time.UnscaledDelta / 2);
        for (_shownFor += Time.UnscaledDelta; Time.HasReached(_shownFor + early, decoder.FrameSeconds) && passed < MostFramesAtOnce; passed++)
        {
            IsPlaying = decoder.HasNext || Loop;
            if (!IsPlaying)
                break;

            _shownFor -= decoder.FrameSeconds;
            if (!decoder.HasNext)
                decoder.Rewind();
            decoder.MoveNext();
        }

        _shownFor = Math.Min(_shownFor, decoder.FrameSeconds);
        if (passed > 0)
        {
            Texture!.PaintLater(() => Paint(decoder));
            ShowInTargetTexture();
        }

        return IsPlaying ? null : Finished;
    }

    private void Paint(FilmDecoder decoder)
    {
        // It may have stopped in this very frame.
        if (decoder != _decoder)
            return;

        try
        {
            decoder.CopyTo(Texture!.EditPixels());
        }
        catch (InvalidDataException error)
        {
            // Somebody is drawing just now; the next frame tells of it.
            _failure = error.Message;
        }
    }

    private void ShowInTargetTexture()
    {
        if (Texture is not null && TargetTexture is not null)
            GraphicsDevice.Current?.CopyLater(Texture, TargetTexture);
    }
}
