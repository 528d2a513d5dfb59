using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Runs the frame loop in a window: events in, one frame, the picture out.</summary>
public sealed class Host : IDisposable
{
    /// <summary>A frame that only loads takes less than a tenth of this.</summary>
    private static readonly TimeSpan s_loadingFrame = TimeSpan.FromMilliseconds(3);

    private static readonly TimeSpan s_tidyingPeriod = TimeSpan.FromMinutes(5);

    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private TimeSpan _nextTidying = s_tidyingPeriod;
    private TimeSpan _nextDrawing;
    private bool _pictureWanted;
    private Texture? _picture;

    /// <inheritdoc cref="Window(string, int, int, bool)"/>
    public Host(string title, int width = Screen.DefaultWidth, int height = Screen.DefaultHeight, bool offscreen = false)
    {
        NativeHeap.ReturnLargeBlocks();
        Window = new Window(title, width, height, offscreen);
        Window.Held += GameLoop.Step;
        Graphics = new GraphicsDevice(Window.Gl);
        DrawsEveryFrame = true;
        GameLoop.Add(FramePhase.Draw, Draw);
    }

    public Window Window { get; }

    public GraphicsDevice Graphics { get; }

    /// <summary>Off, frames are drawn only for pictures: nobody watches a script, and drawing in software is slow.</summary>
    public bool DrawsEveryFrame
    {
        get;
        set => PictureFile.ReadsAhead = field = value;
    }

    /// <summary>Runs frames at the target rate until the program is asked to quit, then shuts the scene down.</summary>
    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInOrder);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInOrder);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitInOrder);
        var next = _watch.Elapsed;
        while (!GameLoop.IsQuitRequested)
        {
            Frame();
            FramePace.Follow();

            // Pacing by due times keeps the rate true although a sleep is never exact; a late frame is not made up for.
            next += Time.IsLoading && s_loadingFrame < FramePace.FrameLength ? s_loadingFrame : FramePace.FrameLength;
            if (!Time.IsLoading && next > _watch.Elapsed)
                Garbage.CollectInRest();
            if (next - _watch.Elapsed is not { Ticks: > 0 } rest || (FramePace.IsResting && Window.AwaitEvent(rest)))
                next = _watch.Elapsed;
            else if (!FramePace.IsResting)
                Thread.Sleep(rest);
        }

        GameLoop.Shutdown();
    }

    public void Frame()
    {
        Window.PumpEvents();
        GameLoop.Step();
        if (!DrawsEveryFrame || _watch.Elapsed < _nextTidying)
            return;

        _nextTidying = _watch.Elapsed + s_tidyingPeriod;
        Task.Run(NativeHeap.ReturnUnused);
    }

    /// <summary>Runs one more frame and gives its picture.</summary>
    public Texture TakePicture()
    {
        (_pictureWanted, _picture) = (true, null);
        Frame();
        _pictureWanted = false;
        return _picture ?? throw new InvalidOperationException("The frame could not be drawn; the log tells why.");
    }

    /// <summary>Runs one more frame and writes its picture as PNG.</summary>
    public void SavePicture(string path)
    {
        var picture = TakePicture();
        picture.SavePng(path);
        picture.DestroyNow();
    }

    public void Dispose()
    {
        DrawsEveryFrame = false;
        GameLoop.Remove(FramePhase.Draw, Draw);
        Graphics.Dispose();
        Window.Dispose();
    }

    /// <summary>
    /// The first signal lets the program save what it has; a second one ends it as usual, and so does one that comes while the loop waits
    /// for the answer to a message box.
    /// </summary>
    private static void QuitInOrder(PosixSignalContext signal)
    {
        signal.Cancel = !GameLoop.IsQuitRequested && !Window.IsShowingBox;
        GameLoop.RequestQuit();
    }

    private void Draw()
    {
        if (!_pictureWanted && (!DrawsEveryFrame || Window.IsOutOfSight || (Time.IsLoading && _watch.Elapsed < _nextDrawing)))
            return;

        _nextDrawing = _watch.Elapsed + FramePace.FrameLength;

        FrameRenderer.Prepare();
        Graphics.DrawFrame(Window.PixelWidth, Window.PixelHeight);
        if (_pictureWanted)
            _picture = Graphics.ReadScreen();
        Window.Present();
    }
}
