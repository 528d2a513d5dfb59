namespace Client;

/// <summary>What the classes of the city's scene ask at every turn.</summary>
internal static class CityShortcuts
{
    public const int ZoomMilliseconds = 300, MoveMilliseconds = 500;

    /// <summary>The root of the player's city; null until it is built, and from a lost link until it is built again.</summary>
    public static SceneObject? CityRoot => FindProxy<CityBuildingProxy>()?.MyCityObjData?.go;

    public static CityBuildingProxy City => Proxy<CityBuildingProxy>();
    public static CityRoadProxy Roads => Proxy<CityRoadProxy>();
    public static PlayerProxy Player => Proxy<PlayerProxy>();
    public static GlobalViewLevelMediator View => Global<GlobalViewLevelMediator>();
    public static WorldMainCamera WorldCamera => WorldMainCamera.Instance!;

    public static Vector3 CastlePlace => PosHelper.ServerPosToClient(new Vector2(Player.CastlePos.x, Player.CastlePos.y));

    public static float Dxf => WorldCamera.getCurrentCameraDxf();

    public static bool IsNear => Dxf <= CityGlobalMediator.HEIGHTWALL;

    /// <summary>Another's is a miniature as soon as the view has left it.</summary>
    public static bool AreOthersNear => Dxf <= GlobalViewLevelMediator.CityBoundDxf;

    /// <summary>Whether a city has its wall and towers at this zoom, and burns building by building.</summary>
    public static bool IsNearTo(CityObjData city) => city.rid == Player.Rid ? IsNear : AreOthersNear;

    public static void LookAt(Vector2 place, float milliseconds, Action? done = null) =>
        WorldCamera.ViewTerrainPos(place.X, place.Y, milliseconds, done);

    public static void LookAt(CityBuildingInfo building)
    {
        if (BuildingAnchor.Of(building.buildingIndex) is { } target)
            LookAt(target.Position.XZ(), MoveMilliseconds);
    }

    public static void Zoom(string preset, float milliseconds, Action? done = null) =>
        WorldCamera.SetCameraDxf(WorldCamera.getCameraDxf(preset), milliseconds, done);

    public static void CloseWindows()
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowMenuLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
    }

    public static void Debug(string message)
    {
        if (DebugLogSetting.CityBuildingDebug)
            Log.Info(message);
    }
}
