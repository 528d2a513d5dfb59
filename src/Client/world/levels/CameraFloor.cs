namespace Client;

/// <summary>How near the camera may come to the ground: nearer over a city than over open land.</summary>
internal static class CameraFloor
{
    private const float CityBound = GlobalViewLevelMediator.CityBoundDxf;

    /// <summary>Within the first distance of a city the camera may come nearest; from there its limit rises by the slope.</summary>
    private const float StartDistance = 3, EndDistance = 8, Slope = (CityBound / EndDistance) - StartDistance;

    private const float NoCityNear = 100;

    /// <summary>Only over a city can the camera come nearer than the city's bound.</summary>
    public static void Follow(Vector2 centre, float minDxf)
    {
        if (GuideLimits.LeadsCamera || !PlayerProxy.LoginInitIsFinish || Common.GetLodDistance() >= CityBound)
            return;

        // The player's own counts also while it is put up again after a lost link.
        var nearest = Math.Min(NoCityNear, Vector2.Distance(Proxy<CityBuildingProxy>().RolePos, centre));
        foreach (var city in Proxy<CityBuildingProxy>().GetOtherCityObjData().Values)
        {
            if (city.go.Exists())
                nearest = Math.Min(nearest, Vector2.Distance(city.pos, centre));
        }

        var addition = Math.Min(CityBound - minDxf, Slope * (nearest - StartDistance));
        WorldMainCamera.Instance!.setAdditionHeightForMinDxf(Math.Max(0, addition));
    }
}
