using Engine.UI;

namespace Client;

/// <summary>
/// A flight of rewards: objects burst out of one place and then speed to a target. It is set up by chained calls, of which
/// <see cref="FlyItem"/> or <see cref="SetAniGameObjects"/> starts it. UI positions are local to the canvas.
/// </summary>
public partial class ItemFlyAniGroup(Vector3 startPos, Vector3 targetPos)
{
    /// <summary>The direction of the burst; zero is random.</summary>
    public Vector3 LaunchAngle;

    /// <summary>True for a flight over the windows, false for one in the world.</summary>
    public bool m_is2D = true;

    public float m_randomDirectFactor = 1;
    public float m_step1Dist3D = 2;

    /// <summary>Called when the flight is over, before its objects are destroyed.</summary>
    public Action? m_beforeDestroyCallback;

    /// <summary>An item's object can be replaced in flight.</summary>
    public readonly List<ItemFlyAniItem> m_rssAniItems = [];

    private const float StartInterval = 0.015f;
    private const int SortingStep = 50;

    private float m_step1TotalClock = 1;
    private float m_step2TotalClock = 0.5f;
    private float m_step1VT = 1;
    private float m_step1Dist = 200;
    private Vector3 m_scaleSpeed;
    private Vector3 m_startPos = startPos;
    private Vector3 m_startPos_world;
    private Vector3 m_targetPos = targetPos;
    private Vector3 m_targetPos_world;
    private Action? m_startReachCallback;
    private Action? m_resAniDoneCallback;
    private Action? m_stepOneDoneCallback;
    private Action? m_step2DoneCallback;

    private static Camera UICamera => CoreUtils.uiManager.GetUICamera();

    public static ItemFlyAniGroup Register(Vector3 start = default, Vector3 target = default) => new(start, target);

    public ItemFlyAniGroup SetStartPos(RectTransform? widget) =>
        widget.IsMissing() ? SetStartPos(default, default) : SetStartPos(Project(UICamera, MiddleOf(widget)), MiddleOf(widget));

    public ItemFlyAniGroup SetStartPos(SceneObject worldObject) =>
        SetStartPos(Project(Camera.Main, worldObject.Position), worldObject.Position);

    public ItemFlyAniGroup SetStartPos(Vector3 uiPosition) => SetStartPos(uiPosition, m_startPos_world);

    public ItemFlyAniGroup SetStartPos(Vector3 uiPosition, Vector3 worldPosition)
    {
        (m_startPos, m_startPos_world) = (uiPosition, worldPosition);
        return this;
    }

    public ItemFlyAniGroup SetEndPos(RectTransform? widget) =>
        widget.IsMissing() ? SetEndPos(default, default) : SetEndPos(MiddleOf(widget));

    /// <summary>The target is a point that the UI camera sees, such as the position of a widget.</summary>
    public ItemFlyAniGroup SetEndPos(Vector3 worldPosition) => SetEndPos(Project(UICamera, worldPosition), worldPosition);

    /// <summary>For flights in the world. One over the windows takes the object's position as a screen point.</summary>
    public ItemFlyAniGroup SetEndPos(SceneObject worldObject) => SetEndPos(ScreenToCanvas(worldObject.Position), worldObject.Position);

    public ItemFlyAniGroup SetEndPos(Vector3 uiPosition, Vector3 worldPosition)
    {
        (m_targetPos, m_targetPos_world) = (uiPosition, worldPosition);
        return this;
    }

    public ItemFlyAniGroup SetAniTime(float burstSeconds, float approachSeconds)
    {
        (m_step1TotalClock, m_step2TotalClock) = (burstSeconds, approachSeconds);
        return this;
    }

    /// <summary>Scales the objects during the approach. Call it after <see cref="SetAniTime"/>.</summary>
    public ItemFlyAniGroup SetScale2D(float start, float end) =>
        Set(ref m_scaleSpeed, m_step2TotalClock > 0 ? new Vector3(1, 1, 0) * (end - start) / m_step2TotalClock : Vector3.Zero);

    /// <param name="speed">The burst ends when it is slower than this, and the approach starts with it.</param>
    /// <param name="distance">Scales the reach of the burst.</param>
    public ItemFlyAniGroup SetAniStep1VTAndDist(float speed, float distance)
    {
        (m_step1VT, m_step1Dist) = (speed, distance);
        return this;
    }

    public ItemFlyAniGroup SetLaunchAngle(Vector3 direction) => Set(ref LaunchAngle, direction);

    /// <summary>Called when the flight is over and its objects are destroyed.</summary>
    public ItemFlyAniGroup SetAniDoneCallBack(Action? callback) => Set(ref m_resAniDoneCallback, callback);

    /// <summary>Called for each object at the end of its burst.</summary>
    public ItemFlyAniGroup SetStepOneCallBack(Action? callback) => Set(ref m_stepOneDoneCallback, callback);

    /// <summary>Called once, when the first object has arrived.</summary>
    public ItemFlyAniGroup SetStartReachCallback(Action? callback) => Set(ref m_startReachCallback, callback);

    /// <summary>Called for each object that arrives; with it the objects stay shown until the flight is over.</summary>
    public ItemFlyAniGroup SetStep2CallBack(Action? callback) => Set(ref m_step2DoneCallback, callback);

    /// <summary>Puts the object on the tip layer and starts the flight, with <paramref name="count"/> items that all move it.</summary>
    public ItemFlyAniGroup FlyItem(SceneObject gameObject, Vector3 scale, int count = 1, bool randomRotation = false, int firstStep = 1)
    {
        var layer = CoreUtils.uiManager.GetUILayer(UILayer.TipLayer).Object;
        for (var i = 0; i < count; i++)
        {
            gameObject.SetParent(layer);
            if (randomRotation)
                gameObject.Angles = new Vector3(0, 0, Dice.Range(0, 360));
            gameObject.LocalScale = scale;
            gameObject.Get<SpriteRenderer>()?.SortingOrder = (CanvasOrder.At(layer) ?? 0) + i * SortingStep;
            AddItem(gameObject, i).m_step = firstStep;
        }

        return Start();
    }

    /// <summary>Starts the flight with objects that have their parent and scale already.</summary>
    public ItemFlyAniGroup SetAniGameObjects(IReadOnlyList<SceneObject> gameObjects)
    {
        for (var i = 0; i < gameObjects.Count; i++)
        {
            AddItem(gameObjects[i], i);
            if (!m_is2D)
                gameObjects[i].Angles = new Vector3(45, 0, 0);
        }

        return Start();
    }

    /// <summary>Destroys the objects; it calls nobody back.</summary>
    public void ClearData()
    {
        foreach (var item in m_rssAniItems)
        {
            if (item.m_gameObject.Exists())
                CoreUtils.assetService?.Destroy(item.m_gameObject);
        }

        m_rssAniItems.Clear();
    }

    /// <summary>Not the pivot, which lies at a corner of a widget that is placed by its edges.</summary>
    private static Vector3 MiddleOf(RectTransform widget) => widget.LocalToWorld(widget.Rect.Center);

    private static Vector3 Project(Camera? camera, Vector3 world) =>
        camera == null ? default : ScreenToCanvas(camera.WorldToScreenPoint(world));

    private static Vector3 ScreenToCanvas(Vector3 screenPoint)
    {
        var local = Vector2.Zero;
        CoreUtils.uiManager.GetCanvas().RectTransform.ScreenToLocal(screenPoint.AsVector2(), UICamera, ref local);
        return new Vector3(local, 0);
    }

    private ItemFlyAniItem AddItem(SceneObject gameObject, int index)
    {
        var direction = GenerateDirect(m_randomDirectFactor);
        var item = new ItemFlyAniItem(gameObject)
        {
            m_spos = m_is2D ? m_startPos : m_startPos_world,
            m_dir = direction,
            m_startFrame = (index + 1) * StartInterval,
        };
        if (m_step1TotalClock > 0)
        {
            item.m_a = -direction.Length() / (m_step1TotalClock * m_step1TotalClock);
            item.m_v0 = direction.Length() * (m_is2D ? m_step1Dist : m_step1Dist3D) / m_step1TotalClock;
        }

        Place(item, item.m_spos);
        m_rssAniItems.Add(item);
        return item;
    }

    private Vector3 GenerateDirect(float factor)
    {
        return LaunchAngle != Vector3.Zero ? LaunchAngle : new Vector3(Reach() * Side(), Reach(), Reach() * Side());

        float Reach() => Dice.Range(0.2f * factor, 0.5f * factor);
        static int Side() => Dice.Range(-1f, 1f) > 0 ? 1 : -1;
    }

    private ItemFlyAniGroup Start()
    {
        ClientUtils.rssAnimationManager.AddAnimaitonGroup(this);
        return this;
    }

    private ItemFlyAniGroup Set<T>(ref T setting, T value)
    {
        setting = value;
        return this;
    }
}
