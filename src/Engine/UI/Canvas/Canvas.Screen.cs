namespace Engine.UI;

public partial class Canvas
{
    /// <summary>Canvas units for one unit of the scene.</summary>
    public const float UnitsPerSceneUnit = 100;

    private float _scaleFactor = 1;
    private float _pixelsPerUnit = 1;

    /// <summary>The camera that shows a root canvas. Without one the canvas is neither fitted to the screen nor hit.</summary>
    public Camera? Camera
    {
        get;
        set
        {
            field = value;
            FitToScreen();
        }
    }

    /// <summary>False leaves the canvas and its camera where they are, for a canvas in the world that takes touches.</summary>
    public bool FillsScreen { get; set; } = true;

    /// <summary>The smallest size of a canvas that fills the screen; one side grows to match the screen's shape.</summary>
    public Vector2 ReferenceSize { get; set; } = new(1440, 810);

    /// <summary>How far in front of the canvas its camera is put, in scene units.</summary>
    public float PlaneDistance { get; set; } = 100;

    /// <summary>The root canvas's camera.</summary>
    public Camera? ViewCamera => RootCanvas.Camera.OrNull();

    /// <summary>Drawn pixels for one canvas unit, which is the scale factor times the screen's density.</summary>
    public float PixelsPerUnit => RootCanvas._pixelsPerUnit;

    /// <summary>What the screen shows of the world's x-y plane, if the canvas fills it. Hundreds of labels may lie beyond.</summary>
    private Rect? AreaOnScreen => FillsScreen && Camera.Exists() && Object.Rotation.IsIdentity
        ? RectTransform.BoundsOf(RectTransform.Rect, Object.LocalToWorld)
        : null;

    /// <summary>Makes a canvas that fills the screen, on the UI layer, with a camera that draws over the others.</summary>
    public static Canvas CreateOnScreen(string name)
    {
        var root = new SceneObject(name) { Layer = Layers.UI };
        var camera = new SceneObject("UICamera", root).Add(new Camera { LayerMask = 1 << Layers.UI, Order = 100, Clear = ClearMode.Depth });
        return root.Add(new Canvas { Camera = camera });
    }

    internal static void FitAllToScreen()
    {
        for (var i = 0; i < s_running.Count; i++)
            s_running[i].FitToScreen();
    }

    private static void TellScaleChanged(SceneObject root)
    {
        foreach (var graphic in root.GetAllInChildren<Graphic>())
            graphic.OnCanvasScaleChanged();
    }

    /// <summary>The canvas stays where it is and the camera is put before it, so the camera may be one of its children.</summary>
    private void FitToScreen()
    {
        if (!IsRunning || !FillsScreen || Camera.IsMissing() || !IsRoot || Screen.Width <= 0 || Screen.Height <= 0)
            return;
        var screen = new Vector2(Screen.Width, Screen.Height);
        _scaleFactor = MathF.Min(screen.X / ReferenceSize.X, screen.Y / ReferenceSize.Y);
        var size = Vector2.Max(ReferenceSize, screen / _scaleFactor);
        RectTransform.Size = size;
        Object.LocalScale = new Vector3(1 / UnitsPerSceneUnit);
        Camera.Orthographic = true;
        Camera.OrthographicSize = size.Y / 2 / UnitsPerSceneUnit;
        Camera.Object.Rotation = Object.Rotation;
        Camera.Object.Position = RectTransform.LocalToWorld(RectTransform.Rect.Center) - Object.Forward * PlaneDistance;

        var pixelsPerUnit = _scaleFactor * Screen.Density;
        if (pixelsPerUnit == _pixelsPerUnit)
            return;
        _pixelsPerUnit = pixelsPerUnit;
        TellScaleChanged(Object);
    }
}
