namespace Client;

// The player's city moves to another place of the map.
public sealed partial class CityGlobalMediator
{
    private const int MovedText = 770106, MovedTitle = 730120, ConfirmText = 192009;
    private const double LandingStarts = 1, DissolveStarts = 2.2, RelocationEnds = 3.2, LandingsBegin = 10;

    private bool m_roleRecoverHideCastle, m_offlinePosChange;
    private Timer? m_relocation;

    /// <summary>The city was moved while the player was away, and lands when he has read that.</summary>
    public bool IsWaitingToLand => m_isBuilt && PlayerProxy.LoadCityFinished && (m_roleRecoverHideCastle || m_offlinePosChange);

    /// <summary>The city lifts off and lands at the castle's new position.</summary>
    public void RefreshMyCityPos()
    {
        if (m_roleRecoverHideCastle || GuideProxy.IsGuideing || CityBuildingContainer is not { } root || root.Position == CastlePlace)
            return;

        var (place, dissolve) = (CastlePlace, HallDissolve());
        if (!View.IsCityInViewPortTactical(place.X, place.Z, ""))
            LookAt(place.XZ(), 100);
        m_relocation?.Cancel();
        AllowCamera(false);
        City.LockMoveEvent = true;
        CityEffects.LiftOff(root.Position);
        Timer.Start(LandingStarts, () => CityEffects.Land(place), owner: root);
        Timer.Start(DissolveStarts, () => dissolve.OrNull()?.DissolveOut(reset: false), owner: root);
        m_relocation = Timer.Start(RelocationEnds, () =>
        {
            EndRelocation();
            PutCityAtCastle();
            Notify(CmdConstant.LandObjHUDUpdate, new HashSet<long> { City.MyCityObjData?.objectId ?? 0 });
            dissolve.OrNull()?.DissolveIn(reset: true);
        });
    }

    /// <summary>The city lands where it has been moved to while the player was away.</summary>
    public void CityDown(Action landed)
    {
        (m_roleRecoverHideCastle, m_offlinePosChange) = (false, false);
        if (CityBuildingContainer is not { } root)
            return;

        var dissolve = HallDissolve();
        OtherCities.Land(root, () =>
        {
            dissolve.OrNull()?.DissolveIn(reset: true);
            landed();
        });
    }

    /// <summary>A little later, other players' cities begin to land as they come into view.</summary>
    public void StarttimeDownDown() => Timer.Start(LandingsBegin, () => m_others.m_showDownAnim = true, owner: CityBuildingContainer);

    private static DissolveStart? HallDissolve()
    {
        var hall = City.GetBuildingInfoByType(EnumCityBuildingType.TownCenter)?.sceneObject.OrNull();
        return hall?.Get<CityMiniature>()?.Shown.GetOrAdd<DissolveStart>();
    }

    private static void TellOfForcedMove()
    {
        if (!PlayerProxy.LoadCityFinished)
            return;

        Alert.CreateAlert(MovedText, Text(MovedTitle))
            .SetLeftButton(() => LookAt(CastlePlace.XZ(), 0, () => Zoom("map_tactical", ZoomMilliseconds, CloseWindows)), Text(ConfirmText))
            .Show();
    }

    /// <summary>The back key cannot close it: its button ends the loading.</summary>
    private void TellOfOfflineMove() =>
        Alert.CreateAlert(MovedText, Text(MovedTitle)).CanAndroidBack(false).SetRightButton(() => CityDown(FirstInitCityBuildEnd)).Show();

    private void EndRelocation()
    {
        if (m_relocation == null)
            return;

        m_relocation.Cancel();
        m_relocation = null;
        FindProxy<CityBuildingProxy>()?.LockMoveEvent = false;
        AllowCamera(true);
    }

    private void PutCityBack()
    {
        PutCityAtCastle();
        LookAt(CastlePlace.XZ(), 0);
    }

    private void PutCityAtCastle()
    {
        if (CityBuildingContainer == null)
            return;

        CityBuildingContainer.Position = CastlePlace;
        clearBuilder();
        City.MyCityObjData?.SetPos(CastlePlace.XZ());
        CityRoots.ForceUpdateScaleS(CityBuildingContainer);
        if (View.IsInCity())
            StartBuilder();
    }
}
