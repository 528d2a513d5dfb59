using static Client.CityShortcuts;

namespace Client;

/// <summary>The player's city moves to another place of the map.</summary>
internal sealed class CityRelocation
{
    private const int MovedText = 770106, MovedTitle = 730120, ConfirmText = 192009;
    private const double LandingStarts = 1, DissolveStarts = 2.2, RelocationEnds = 3.2;

    private bool m_roleRecoverHideCastle, m_offlinePosChange;
    private Timer? m_relocation;

    /// <summary>The city was moved while the player was away, and lands when he has read that.</summary>
    public bool HasMovedOffline => m_roleRecoverHideCastle || m_offlinePosChange;

    public static void TellOfForcedMove()
    {
        if (!PlayerProxy.LoadCityFinished)
            return;

        Alert.CreateAlert(MovedText, Text(MovedTitle))
            .SetLeftButton(() => LookAt(CastlePlace.XZ(), 0, () => Zoom("map_tactical", ZoomMilliseconds, CloseWindows)), Text(ConfirmText))
            .Show();
    }

    public void OnMovedOffline() => m_offlinePosChange = true;

    public void OnCastleHidden() => m_roleRecoverHideCastle = true;

    /// <summary>The city stands where the castle is.</summary>
    public void Forget() => (m_roleRecoverHideCastle, m_offlinePosChange) = (false, false);

    /// <summary>The back key cannot close it: its button ends the loading.</summary>
    public void TellOfOfflineMove(Action landed) =>
        Alert.CreateAlert(MovedText, Text(MovedTitle)).CanAndroidBack(false).SetRightButton(() => Land(landed)).Show();

    /// <summary>The city lifts off and lands at the castle's new position.</summary>
    public void Fly()
    {
        if (m_roleRecoverHideCastle || GuideLimits.KeepsWorld || CityRoot is not { } root || root.Position == CastlePlace)
        {
            SettleAtCastle();
            return;
        }

        var (place, dissolve) = (CastlePlace, HallDissolve());

        // From near, the view glides along and arrives with the city.
        LookAt(place.XZ(), View.IsCityInViewPortTactical(place.X, place.Z, "") ? (float)LandingStarts * 1000 : 100);
        m_relocation?.Cancel();
        WorldCamera.Hold(this);
        City.LockMoveEvent = true;
        CityEffects.LiftOff(root.Position);
        Timer.Start(LandingStarts, () => CityEffects.Land(place), owner: root);
        Timer.Start(DissolveStarts, () => dissolve.OrNull()?.DissolveOut(reset: false), owner: root);
        m_relocation = Timer.Start(RelocationEnds, () =>
        {
            End();
            PutCityAtCastle();
            Notify(CmdConstant.LandObjHUDUpdate, new HashSet<long> { City.MyCityObjData?.objectId ?? 0 });
            dissolve.OrNull()?.DissolveIn(reset: true);
        });
    }

    /// <summary>The city lands where it has been moved to while the player was away.</summary>
    public void Land(Action landed)
    {
        Forget();
        if (CityRoot is not { } root)
            return;

        var dissolve = HallDissolve();
        OtherCities.Land(root, () =>
        {
            dissolve.OrNull()?.DissolveIn(reset: true);
            landed();
        });
    }

    public void PutCityBack()
    {
        PutCityAtCastle();
        LookAt(CastlePlace.XZ(), 0);
    }

    /// <summary>A flight that is under way ends, and the player has the camera again.</summary>
    public void End()
    {
        if (m_relocation == null)
            return;

        m_relocation.Cancel();
        m_relocation = null;
        FindProxy<CityBuildingProxy>()?.LockMoveEvent = false;
        WorldMainCamera.Instance?.Release(this);
    }

    private static DissolveStart? HallDissolve()
    {
        var hall = City.GetBuildingInfoByType(EnumCityBuildingType.TownCenter)?.sceneObject;
        return hall?.Get<CityMiniature>()?.Shown.GetOrAdd<DissolveStart>();
    }

    private static void SettleAtCastle() => OtherCities.Settle(Player.MyCityEntityId, CastlePlace.XZ());

    private void PutCityAtCastle()
    {
        SettleAtCastle();
        if (CityRoot is not { } root)
            return;

        root.Position = CastlePlace;
        CityPeople.Own?.ClearNPC();
        City.MyCityObjData?.SetPos(CastlePlace.XZ());
        CityRoots.ForceUpdateScaleS(root);
        if (View.IsInCity())
            CityPeople.Start();
    }
}
