namespace Client;

// The jumps that fly the camera into the city. Times are in milliseconds.
public static partial class FunctionJumpManager
{
    private const string CityZoom = "city_default";
    private const float FlightTime = 500;
    private const float NearSquared = 2;
    private const float ZoomTolerance = 35;

    /// <summary>A zoom can shift the view, so flights repeat; but at the edge of the world the camera never arrives.</summary>
    private const int MostFlights = 6;

    public static void JumpToBuildingMenu(JumpTypeDefine? jumpDefine)
    {
        if (jumpDefine != null)
            JumpToBuildingMenu(jumpDefine.typeData1, jumpDefine.typeData2);
        else
            CoreUtils.logService.Error("JumpTypeDefine is null");
    }

    /// <summary>Flies to the highest building of a type, and has its menu opened with a finger on one item.</summary>
    public static void JumpToBuildingMenu(int buildingType, int buidingMenuDataId)
    {
        if (City.GetBuildingInfoByType((EnumCityBuildingType)buildingType) is not { } building)
        {
            if (Data.Find<CityBuildingDefine>(buildingType) is { } kind)
                TellMissing(kind);
            CoreUtils.logService.Info("building not find type:{0}", buildingType);
            return;
        }

        if (Data.Find<BuildingMenuDataDefine>(buidingMenuDataId) is not { } item)
        {
            CoreUtils.logService.Info("BuildingMenuDataDefine not find:{0}", buidingMenuDataId);
            return;
        }

        var pointer = new GOScrptGuide(EnumTaskType.None, (int)building.buildingIndex, menuItemName: item.func);
        MoveAndEnterCityToBuildToFinger(building, () => Notify(CmdConstant.ShowBuildingMenuAndFinger, pointer));
    }

    /// <summary>
    /// Brings the camera onto a building at the zoom of the city. Nothing follows for a building that is not in the scene.
    /// </summary>
    public static void MoveAndEnterCityToBuildToFinger(
        CityBuildingInfo buildingInfo, Action? actionfloat, float translationTime = FlightTime, float DxfTime = FlightTime)
    {
        var flights = 0;
        Approach();

        void Approach()
        {
            Notify(CmdConstant.CancelCameraFollow);
            if (WorldMainCamera.Instance is not { } camera
                || FindProxy<CityBuildingProxy>()?.GetBuildObjByID(buildingInfo.buildingIndex)
                    ?.GetInChildren<BoxCollider>() is not { } body)
                return;

            var place = new Vector2(body.Object.Position.X, body.Object.Position.Z);
            var isThere = SmallDistance(place, camera.GetViewCenter(), NearSquared);
            if ((isThere && ZoomGap(camera) <= ZoomTolerance) || ++flights > MostFlights)
            {
                actionfloat?.Invoke();
            }
            else if (isThere)
            {
                camera.setAdditionHeightForMinDxf(0);
                camera.SetCameraDxf(camera.getCameraDxf(CityZoom), DxfTime, Approach);
            }
            else
            {
                camera.ViewTerrainPos(place.X, place.Y, translationTime, Approach);
            }
        }
    }

    /// <summary>Brings the camera onto the player's city, with at most one move and one zoom.</summary>
    public static void MoveAndEnterCityToBuild(Action? actionfloat, float translationTime = FlightTime, float DxfTime = FlightTime)
    {
        Notify(CmdConstant.CancelCameraFollow);
        if (WorldMainCamera.Instance is not { } camera)
            return;

        if (SmallDistance(City.RolePos, camera.GetViewCenter(), NearSquared))
            Zoom();
        else
            camera.ViewTerrainPos(City.RolePos.X, City.RolePos.Y, translationTime, Zoom);

        void Zoom()
        {
            if (ZoomGap(camera) < ZoomTolerance)
                actionfloat?.Invoke();
            else
                camera.SetCameraDxf(camera.getCameraDxf(CityZoom), DxfTime, actionfloat);
        }
    }

    /// <param name="startPos">One place.</param>
    /// <param name="endPos">The other.</param>
    /// <param name="distance">The limit of their squared distance.</param>
    public static bool SmallDistance(Vector2 startPos, Vector2 endPos, float distance) =>
        Vector2.DistanceSquared(startPos, endPos) < distance;

    private static float ZoomGap(WorldMainCamera camera) => Math.Abs(camera.getCurrentCameraDxf() - camera.getCameraDxf(CityZoom));
}
