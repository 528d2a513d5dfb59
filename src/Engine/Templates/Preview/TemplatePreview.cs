/*
 * Runs the engine offscreen to check templates or save pictures of them, and counts faults for the
 * exit code. The constructor reads the command line and resets the game loop; Run then sets up the
 * host, lets the program start, and branches into loading all, drawing all or drawing one. For
 * each drawing, Save builds a sample, Stage copies it and lets it run on a manual clock, and the
 * roots made meanwhile are destroyed again. Faults come from Tell, for findings at hand, and from
 * CountFault, for logged messages.
 */
using System.Globalization;
using Engine.UI;

namespace Engine;

/// <summary>The preview tool: draws one template, or all of them, with sample data and without a display.</summary>
public sealed class TemplatePreview
{
    public const string Usage = """
        usage: preview TEMPLATE PICTURE.png [options]
               preview --all FOLDER [options]
               preview --check          loads all templates, materials and clips, and draws none
          --only TEXT        with --all: the templates whose names contain the text
          --language N       1 Arabic, 10 English, 15 German, 40 Chinese
          --size WxH         the size of the window
          --time SECONDS     how long the template runs before its picture; 0.5 by default
        """;

    private const int English = 10;

    private static readonly Color s_backdrop = Color.FromBytes(74, 108, 98);

    private readonly ManualClock _clock = new();
    private readonly (int Width, int Height) _size;
    private readonly double _seconds;
    private readonly string _only;
    private readonly string? _template;
    private readonly string _output = "";
    private int _faults;

    /// <summary>Takes the whole command line and starts the engine's clocks.</summary>
    /// <exception cref="FormatException">The command line is badly written.</exception>
    public TemplatePreview(CommandLine line)
    {
        _size = line.Size();
        // The invariant culture makes "0.5" mean the same under any system language.
        _seconds = double.Parse(line.Value("--time") ?? "0.5", CultureInfo.InvariantCulture);
        _only = line.Value("--only") ?? "";
        Language = int.Parse(line.Value("--language") ?? $"{English}", CultureInfo.InvariantCulture);
        OnlyLoads = line.Flag("--check");
        if (!OnlyLoads)
        {
            // With --all the only name is the folder; otherwise the template comes first and the
            // picture second. --check asks for neither.
            _template = line.Flag("--all") ? null : line.Next() ?? throw new FormatException("Name a template.");
            _output = line.Next() ?? throw new FormatException("Say where the picture goes.");
        }

        line.RefuseRest();
        GameLoop.Reset(_clock);
    }

    public int Language { get; }

    /// <summary>Nothing is drawn: all that is read as people wrote it is loaded once.</summary>
    public bool OnlyLoads { get; }

    /// <summary>Lets the program mount its content and start what its components need, then draws.</summary>
    /// <returns>The exit code: 1 if a template or its layout is faulty, or one of its components has thrown.</returns>
    public int Run(Action<ManualClock> start)
    {
        using var host = new Host("Preview", _size.Width, _size.Height, offscreen: true) { DrawsEveryFrame = false };
        start(_clock);

        // Attached after start, so what the program logs while starting does not count.
        Log.Written += CountFault;
        if (OnlyLoads)
            LoadAll(host.Graphics);
        else if (_template == null)
            SaveAll(host);
        else
            Save(host, _template, _output)?.DestroyNow();

        // Detached before the shutdown, so messages from taking the engine down cannot change the
        // exit code.
        Log.Written -= CountFault;
        GameLoop.Shutdown();
        return _faults == 0 ? 0 : 1;
    }

    private void LoadAll(GraphicsDevice graphics)
    {
        foreach (var fault in Templates.Check().Concat(AssetKinds.Check<ClipSet>(".anim")))
            Tell(fault);
        foreach (var fault in AssetKinds.Check<Material>(MaterialFile.Extension, graphics.Prepare))
            Tell(fault);
    }

    /// <summary>
    /// Writes to the error stream and counts the fault itself, without going through the log.
    /// </summary>
    private void Tell(string fault)
    {
        Console.Error.WriteLine(fault);
        _faults++;
    }

    private void SaveAll(Host host)
    {
        using var sheet = new ContactSheet(_output);
        foreach (var name in Templates.Names.Where(name => name.Contains(_only, StringComparison.OrdinalIgnoreCase)))
        {
            var picture = Save(host, name, Path.Combine(_output, name + ".png"));
            // A null picture still gets its labelled cell. The sheet draws at once, so the picture
            // can be destroyed right after.
            sheet.Add(name, picture);
            picture?.DestroyNow();
        }
    }

    /// <summary>
    /// The caller owns the picture and must destroy it. Null means that the template or a file it
    /// needs could not be loaded; other exceptions pass through, after the clean-up.
    /// </summary>
    private Texture? Save(Host host, string name, string path)
    {
        // Remembered so that the clean-up finds the roots made since, even if building failed
        // halfway.
        var before = Scene.Roots.ToHashSet();
        try
        {
            var staged = Stage(Templates.BuildSample(name));
            var picture = host.TakePicture();
            picture.SavePng(path);
            // Runs while the staged copy still stands. A finding counts as a fault, but the
            // picture is kept.
            foreach (var finding in LayoutCheck.Run(staged))
            {
                Tell(finding);
            }

            return picture;
        }
        catch (Exception error) when (error is TemplateException or FileNotFoundException)
        {
            Tell(error.Message);
            return null;
        }
        finally
        {
            // The list is made first because destroying roots can change the collection being
            // read. Persistent roots stay for later templates.
            foreach (var root in Scene.Roots.Where(root => !before.Contains(root) && !root.Persistent).ToList())
                root.Destroy();
        }
    }

    private SceneObject Stage(SceneObject sample)
    {
        // The mask leaves out the UI layer, so this camera does not draw widgets.
        var camera = new SceneObject("PreviewCamera") { Tag = Camera.MainTag, LocalAngles = new Vector3(45, 0, 0) }
            .Add(new Camera { Background = s_backdrop, FieldOfView = 30, FarClip = 10_000, Order = -100, LayerMask = ~(1 << Layers.UI) });
        // Only a sample with a RectTransform on the UI layer is put on a canvas; others become
        // roots and are framed by the camera.
        var isWidget = sample.Get<RectTransform>() != null && sample.Layer == Layers.UI;

        // The game gets copies, so the picture shows one.
        sample.Active = true;
        var copy = sample.Copy(isWidget ? Canvas.CreateOnScreen("PreviewCanvas").Object : null);
        // Gives the camera a sensible place while the clock runs. Objects may move or appear in
        // that time, so the camera is aimed again at the renderers afterwards.
        Frame(camera, default);
        _clock.Run(_seconds);
        if (!isWidget)
            Frame(camera, Scene.FindComponents<Renderer>(activeOnly: true));
        return copy;
    }

    private static void Frame(Camera camera, List<Renderer>? renderers)
    {
        const float DefaultRadius = 2;
        // Joins the bounds of all renderers, starting from the first. A missing or empty list
        // leaves bounds without size at the origin.
        var bounds = renderers is [var first, ..]
            ? renderers.Aggregate(first.Bounds, (all, renderer) => all.Including(renderer.Bounds.Min).Including(renderer.Bounds.Max))
            : default;
        // Bounds without size would put the camera almost on top of its target, so a fixed radius
        // stands in. The factor 1.2 leaves a margin.
        var radius = bounds.Size == Vector3.Zero ? DefaultRadius : bounds.Extents.Length() * 1.2f;
        // The distance at which a sphere of that radius about fills the view: radius 2 at a field
        // of view of 30 gives 2 / tan 15°, or about 7.5.
        var distance = Math.Max(1, radius / MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2)));
        camera.Object.Position = bounds.Center - (camera.Object.Forward * distance);
    }

    private void CountFault(string message, string stackTrace, LogKind kind)
    {
        // A message with a stack trace counts in each mode. Errors and warnings without one count
        // only with --check, as "or" belongs to the pattern and both kinds are tied to OnlyLoads.
        if (stackTrace.Length > 0 || (OnlyLoads && kind is LogKind.Error or LogKind.Warning))
            Interlocked.Increment(ref _faults);
    }
}
