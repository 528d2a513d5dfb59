namespace Client;

/// <summary>Turns touches on objects of the scene into notifications. In the expedition it also picks one of those under each touch.</summary>
public sealed class InputGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(InputGlobalMediator);

    /// <summary>A touch that begins later than this after the last picks the next of several objects.</summary>
    private const double NextPickSeconds = 0.5;

    private const int StartOver = -1;

    private readonly List<TouchCollider> m_picked = [];
    private bool m_isIgnored, m_isForced, m_hasBegun, m_isCancelled, m_picksNext;
    private double m_lastTouchTime;
    private int m_pick = StartOver;

    private static bool IsOnWorldMap => GameModeManager.Instance.CurGameMode == GameModeType.World;

    private bool Follows => !IsOnWorldMap && !m_isCancelled && (!m_isIgnored || m_isForced);

    public override void OnRemove() => CoreUtils.inputManager.RemoveTouch2DEvent(OnBegan, OnMoved, OnEnded);

    public override void Update()
    {
        if (!m_hasBegun || CoreUtils.inputManager.GetTouchCount() <= 1)
            return;

        (m_hasBegun, m_isCancelled) = (false, true);
        Notify(CmdConstant.CancleTouchCollider);
    }

    protected override void Listen() => On(CmdConstant.ForceTouchMove, () => m_isForced = true);

    protected override void InitData()
    {
        CoreUtils.inputManager.SetTouch3DEvent(
            Forward(CmdConstant.OnTouche3DBegin), Forward(CmdConstant.OnTouche3D), Forward(CmdConstant.OnTouche3DEnd),
            Forward(CmdConstant.OnTouche3DReleaseOutside));
        CoreUtils.inputManager.AddTouch2DEvent(OnBegan, OnMoved, OnEnded);
    }

    private static SceneTouchHandler Forward(string name) => (x, y, parent, collider) => Notify(name, new Touche3DData(x, y, parent, collider));

    private void OnBegan(int x, int y)
    {
        if (IsOnWorldMap)
            return;

        // A wheel's pinch cancels without a finger that would end, so each touch begins anew.
        (m_isIgnored, m_isCancelled) = (CoreUtils.inputManager.IsIgnoreToucheTerrain(), false);
        if (m_isIgnored)
            return;

        m_picksNext = m_pick != StartOver && Time.RealNow - m_lastTouchTime > NextPickSeconds;
        (m_lastTouchTime, m_hasBegun) = (Time.RealNow, true);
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
        (m_isCancelled, m_isForced) = (false, false);
    }

    private void HandleRayHits(string notification, int x, int y)
    {
        var point = new Vector2(x, y);
        var hits = Picking.RaycastAll(WorldMainCamera.Instance!.GetCamera().ScreenPointToRay(point));
        m_picked.Clear();
        if (hits.Count > 0)
        {
            var ordered = hits.DistinctBy(Key).OrderBy(Key).ToList();
            m_pick += m_picksNext ? 1 : 0;
            m_picksNext = false;
            if (m_pick < 0 || m_pick >= ordered.Count)
                m_pick = 0;
            m_picked.Add(new TouchCollider(ordered[m_pick].Point, ordered[m_pick].Object.Name));
            if (hits.Count == 1)
                m_pick = StartOver;
        }

        Notify(notification, new TouchColliderData(x, y, m_picked));

        // Any order serves that stays the same from touch to touch.
        double Key(RayHit hit) => double.Hypot(hit.Object.Position.X - x, hit.Object.Position.Z - y);
    }
}
