namespace Tables;

/// <summary>Where a city may move.</summary>
public static class RelocationRules
{
    /// <summary>Less than one of the positions that players read lies between, so that they would see the city stay where it is.</summary>
    public static bool StaysPut(MapPoint city, MapPoint place)
    {
        const long Position = BlockedGround.CellWidth * 1000;
        return Math.Abs(place.X - city.X) < Position && Math.Abs(place.Y - city.Y) < Position;
    }
}
