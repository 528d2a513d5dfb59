namespace Client;

/// <summary>Brings the camera to what was found on the map, and points at it.</summary>
internal sealed class FoundTarget
{
    private const string SummoningEffect = "operation_2023";
    private const int FingerFromAbove = 6, FingerFromBelow = 2;
    private const int NoneKnown = 500106;
    private const double SummoningSeconds = 3, FingerPatience = 10, NewsPatience = 3;

    /// <summary>In client units: within it the player's surroundings are among what the server has told.</summary>
    private const float HomeReach = 60;

    /// <summary>Around a band or a mine with the shield below it that tells its level.</summary>
    private static readonly Vector2 s_frame = new(170);

    private Timer? m_pointing;

    public static void FlyTo(Vector2 place, Action arrived) =>
        WorldMainCamera.Instance?.ViewTerrainPos(place.X, place.Y, Data.Config.cameraMoveTime, arrived);

    public static void ZoomIn(Action? done = null)
    {
        if (WorldMainCamera.Instance is not { } camera)
            return;

        // Whoever searches again is as near already, and a zoom to nowhere would only take his taps for a while.
        var near = camera.getCameraDxf("map_tactical");
        if (Math.Abs(camera.getCurrentCameraDxf() - near) < 1)
            done?.Invoke();
        else
            camera.SetCameraDxf(near, Data.Config.cameraMoveTime, done);
    }

    /// <param name="place">In client units.</param>
    public void Approach(Vector2 place, long id, Action arrived) => FlyTo(place, () => ZoomIn(() =>
    {
        arrived();
        PointAt(id);
        Proxy<RssProxy>().SendMapMove((long)place.X, (long)place.Y);
    }));

    /// <summary>
    /// To the fort, village or cave nearest to the city that the player can reach through no fog and has not visited. Only what lies round
    /// the view is known, so from afar the camera first goes home.
    /// </summary>
    public void Seek(RssType kind)
    {
        var (home, begin) = (Proxy<CityBuildingProxy>().RolePos, Time.Now);
        Forget();
        if (Nearest(kind, home) is { } site && Vector2.Distance(WorldMainCamera.Instance!.GetViewCenter(), home) < HomeReach)
        {
            Approach(site.objectPos, site.objectId, () => { });
            return;
        }

        FlyTo(home, () =>
        {
            Proxy<RssProxy>().SendMapMove((long)home.X, (long)home.Y);
            m_pointing = Timer.Start(0, Look, looped: true);
        });

        void Look()
        {
            // What is known first may still be what lay round the last view.
            var found = Nearest(kind, home);
            if ((found == null || Vector2.Distance(found.objectPos, home) > HomeReach) && Time.Now - begin < NewsPatience)
                return;

            Forget();
            if (found == null)
                ZoomIn(() => Tip.CreateTip(NoneKnown, Tip.TipStyle.Middle).Show());
            else
                Approach(found.objectPos, found.objectId, () => { });
        }
    }

    public void ApproachSummoned(Vector2 place, long id) => Approach(place, id, () =>
    {
        if (TroopHelp.GetLandObjData(id)?.gameobject.OrNull() is { } monster)
            CoreUtils.assetService.Instantiate(SummoningEffect, effect => PlayOn(monster, effect));
    });

    /// <summary>Now, or as soon as the object is in the scene, if that is soon.</summary>
    public void PointAt(long id)
    {
        Forget();
        if (!TryPointAt(id))
            PointLater(id);
    }

    public void PointLater(long id)
    {
        var begin = Time.Now;
        Forget();
        m_pointing = Timer.Start(0, Try, looped: true);

        void Try()
        {
            if (TryPointAt(id) || Time.Now - begin > FingerPatience)
                Forget();
        }
    }

    public static bool TryPointAt(long id)
    {
        if (TroopHelp.GetLandObjData(id) is not { } found || found.gameobject.OrNull() is not { } target)
            return false;

        // Over villages and caves hangs their mark.
        UIHelper.ShowFinger(new FingerTargetParam
        {
            AreaTarget = target, NodeType = FingerTargetParam.WorldObject,
            ArrowDirection = found is VisitedLandObjData ? FingerFromBelow : FingerFromAbove,
            IsUseRect = true, AreaRect = s_frame,
        });
        return true;
    }

    public void Forget()
    {
        m_pointing?.Cancel();
        m_pointing = null;
    }

    private static LandObjDataBase? Nearest(RssType kind, Vector2 home) => TroopHelp.GetTargetLandObjData<LandObjDataBase>()
        .Where(data => data.objectType == kind && data is not VisitedLandObjData { villageState: true }
            && Vector2.Distance(data.objectPos, home) < ViewRules.Reach / PosHelper.Const1000
            && !Global<FogSystemMediator>().HasFogAtWorldPos(data.objectPos.X, data.objectPos.Y))
        .MinBy(data => Vector2.DistanceSquared(data.objectPos, home));

    // The monster's object is pooled: an effect left on it would play for the next band.
    private static void PlayOn(SceneObject monster, SceneObject effect)
    {
        Timer.Start(monster.Exists() ? SummoningSeconds : 0, () => CoreUtils.assetService.Destroy(effect), owner: effect);
        if (monster.IsMissing())
            return;

        effect.SetParent(monster);
        (effect.LocalPosition, effect.LocalScale) = (Vector3.Zero, Vector3.One);
        effect.SetActive(false);
        effect.SetActive(true);
    }
}
