/*
 * Flies the camera to barbarians or a summoned monster, zooms in and puts a finger on the object.
 * Approach chains the steps by callbacks: flight, zoom, the caller's own step, the finger, and
 * last the map move sent to the server. If the object is not in the scene yet, a single shared
 * timer tries again until it is or patience runs out.
 */
namespace Client;

// Bringing the camera to what was found, and pointing at it.
public sealed partial class RssProxy
{
    private const string SummoningEffect = "operation_2023";
    private const int FingerFromAbove = 6;
    private const double SummoningSeconds = 3, FingerPatience = 10;

    private Timer? m_findSearchObjectTimer;

    /// <summary>To barbarians, at a place in client units.</summary>
    public void MoveCamera(Vector3 pos, long id) => Approach(pos.XZ(), id, () => TellIfFogged(pos.XZ(), Text(BarbariansText), AttackText));

    public void MoveCameraBySummon(Vector3 pos, long id) => Approach(pos.XZ(), id, () =>
    {
        if (TroopHelp.GetLandObjData(id)?.gameobject.OrNull() is { } monster)
            CoreUtils.assetService.Instantiate(SummoningEffect, effect => PlayOn(monster, effect));
    });

    /// <summary>Points at the object as soon as it is in the scene, if that is soon.</summary>
    public void CreateShowFingerTimer(long id)
    {
        var begin = Time.Now;
        CancleFindSearchObjectTimer();
        m_findSearchObjectTimer = Timer.Start(0, Try, looped: true);

        void Try()
        {
            // The attempt comes first, so each tick gets its chance before the ten seconds of
            // FingerPatience are checked; either outcome stops the loop.
            if (ShowFingerAttachObject(id) || Time.Now - begin > FingerPatience)
                CancleFindSearchObjectTimer();
        }
    }

    public bool ShowFingerAttachObject(long id)
    {
        // False covers both an unknown id and a known object without a scene object, and it is
        // what makes PointAt wait.
        if (TroopHelp.GetLandObjData(id)?.gameobject.OrNull() is not { } target)
            return false;

        UIHelper.ShowFinger(
            new FingerTargetParam { AreaTarget = target, NodeType = FingerTargetParam.WorldObject, ArrowDirection = FingerFromAbove });
        return true;
    }

    public void CancleFindSearchObjectTimer()
    {
        m_findSearchObjectTimer?.Cancel();
        m_findSearchObjectTimer = null;
    }

    /// <summary>
    /// Without a camera, arrived never runs, and so nothing that follows the flight in Approach
    /// happens either.
    /// </summary>
    private static void FlyTo(Vector2 place, Action arrived) =>
        WorldMainCamera.Instance?.ViewTerrainPos(place.X, place.Y, Data.Config.cameraMoveTime, arrived);

    private static void ZoomIn(Action? done = null)
    {
        if (WorldMainCamera.Instance is { } camera)
            camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), Data.Config.cameraMoveTime, done);
    }

    // The monster's object is pooled: an effect left on it would play for the next band.
    private static void PlayOn(SceneObject monster, SceneObject effect)
    {
        // Set before the check below, so that the effect is destroyed on either path: after 3
        // seconds on a monster that exists, after 0 if it is gone by the time the effect is there.
        Timer.Start(monster.Exists() ? SummoningSeconds : 0, () => CoreUtils.assetService.Destroy(effect), owner: effect);
        if (monster.IsMissing())
            return;

        effect.SetParent(monster);
        (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, Vector3.One);
        effect.SetActive(false);
        effect.SetActive(true);
    }

    private void Approach(Vector2 place, long id, Action arrived) => FlyTo(place, () => ZoomIn(() =>
    {
        arrived();
        PointAt(id);
        SendMapMove((long)place.X, (long)place.Y);
    }));

    private void PointAt(long id)
    {
        CancleFindSearchObjectTimer();
        if (!ShowFingerAttachObject(id))
            CreateShowFingerTimer(id);
    }
}
