namespace Client;

/// <summary>
/// Turns touches on objects of the scene into notifications. In the expedition it also picks one of those under each touch.
/// </summary>
public sealed class InputGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(InputGlobalMediator);

    /// <summary>A touch that begins later than this after the last picks the next of several objects.</summary>
    private const double NextPickSeconds = 0.5;

    private const int StartOver = -1;

    private readonly List<TouchCollider> m_touchColliderDatas = [];
    private bool m_isIgnoreTouchEvent, m_isForceTouchMove, m_isTouchBegan, m_isCancleTouch, m_isTouchNext;
    private double m_lastClickTime;
    private int m_curClickIndex = StartOver;

    private static bool IsOnWorldMap => GameModeManager.Instance.CurGameMode == GameModeType.World;

    private bool Follows => !IsOnWorldMap && !m_isCancleTouch && (!m_isIgnoreTouchEvent || m_isForceTouchMove);

    public override void OnRemove() => CoreUtils.inputManager.RemoveTouch2DEvent(OnBegan, OnMoved, OnEnded);

    public override void Update()
    {
        if (!m_isTouchBegan || CoreUtils.inputManager.GetTouchCount() <= 1)
            return;

        (m_isTouchBegan, m_isCancleTouch) = (false, true);
        Notify(CmdConstant.CancleTouchCollider);
    }

    protected override void Listen() => On(CmdConstant.ForceTouchMove, () => m_isForceTouchMove = true);

    protected override void InitData()
    {
        CoreUtils.inputManager.SetTouch3DEvent(
            Forward(CmdConstant.OnTouche3DBegin), Forward(CmdConstant.OnTouche3D), Forward(CmdConstant.OnTouche3DEnd),
            Forward(CmdConstant.OnTouche3DReleaseOutside));
        CoreUtils.inputManager.AddTouch2DEvent(OnBegan, OnMoved, OnEnded);
    }

    private static SceneTouchHandler Forward(Note<Touche3DData> name) => (x, y, parent, collider) =>
        Notify(name, new Touche3DData(x, y, parent, collider));

    private void OnBegan(int x, int y)
    {
        if (IsOnWorldMap)
            return;

        // A wheel's pinch cancels without a finger that would end, so each touch begins anew.
        (m_isIgnoreTouchEvent, m_isCancleTouch) = (CoreUtils.inputManager.IsIgnoreToucheTerrain(), false);
        if (m_isIgnoreTouchEvent)
            return;

        m_isTouchNext = m_curClickIndex != StartOver && Time.RealNow - m_lastClickTime > NextPickSeconds;
        (m_lastClickTime, m_isTouchBegan) = (Time.RealNow, true);
        HandleRayHits(CmdConstant.TouchColliderBegin, x, y);
    }

    private void OnMoved(int x, int y)
    {
        if (Follows)
            HandleRayHits(CmdConstant.TouchColliderMove, x, y);
    }

    private void OnEnded(int x, int y)
    {
        if (Follows)
            HandleRayHits(CmdConstant.TouchColliderEnd, x, y);
        (m_isCancleTouch, m_isForceTouchMove) = (false, false);
    }

    private void HandleRayHits(Note<TouchColliderData> notification, int x, int y)
    {
        var point = new Vector2(x, y);
        var hits = Picking.RaycastAll(WorldMainCamera.Instance!.GetCamera().ScreenPointToRay(point));
        m_touchColliderDatas.Clear();
        if (hits.Count > 0)
        {
            var ordered = hits.DistinctBy(Key).OrderBy(Key).ToList();
            m_curClickIndex += m_isTouchNext ? 1 : 0;
            m_isTouchNext = false;
            if (m_curClickIndex < 0 || m_curClickIndex >= ordered.Count)
                m_curClickIndex = 0;
            m_touchColliderDatas.Add(new TouchCollider(ordered[m_curClickIndex].Point, ordered[m_curClickIndex].Object.Name));
            if (hits.Count == 1)
                m_curClickIndex = StartOver;
        }

        Notify(notification, new TouchColliderData(x, y, m_touchColliderDatas));

        // Any order serves that stays the same from touch to touch.
        double Key(RayHit hit) => double.Hypot(hit.Object.Position.X - x, hit.Object.Position.Z - y);
    }
}
