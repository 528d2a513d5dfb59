namespace Client;

/// <summary>
/// Sends the player somewhere: to a window, if he may have it yet, or to a building of his city. The camera's times are in milliseconds.
/// </summary>
public static class FunctionJumpManager
{
    private const int MissingBuildingText = 300249;
    private const int AcademyBusyText = 180515;
    private const int NoActivityText = 128022;
    private const int NoSaleText = 128023;
    private const int WallUpgradeJump = 1000;
    private const int WallUpgradePage = 1;
    private const int ChangeCivilizationPage = 1;

    private const string CityZoom = "city_default";
    private const float FlightTime = 500;
    private const float NearSquared = 2;
    private const float ZoomTolerance = 35;

    /// <summary>A zoom can shift the view, so flights repeat; but at the edge of the world the camera never arrives.</summary>
    private const int MostFlights = 6;

    private static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    /// <summary>
    /// Opens the window of a row of <see cref="OpenUiDefine"/>, or tells the player what is missing and runs no callback.
    /// </summary>
    /// <param name="openUiId">The row.</param>
    /// <param name="data">For the window.</param>
    /// <param name="preCallback">Runs just before the window is asked for.</param>
    /// <param name="callback">Runs when it is there.</param>
    public static void OpenUi(int openUiId, object? data = null, Action? preCallback = null, Action? callback = null)
    {
        if (Data.Find<OpenUiDefine>(openUiId) is { } row)
            OpenUi(row, data, preCallback, callback);
        else
            Log.Error($"s_OpenUi配置表无匹配的数据 openUiId：{openUiId}");
    }

    /// <inheritdoc cref="OpenUi(int, object?, Action?, Action?)"/>
    public static void OpenUi(OpenUiDefine row, object? data = null, Action? preCallback = null, Action? callback = null)
    {
        if ((row.systemOpen != 0 && SystemOpen.IsSystemClose(row.systemOpen)) || !RequireBuilding(row) || !RequireActivity(row) || !RequireSale(row))
            return;

        if (!UIInfo.UIInfoAssetNameDic.TryGetValue(row.nameID, out var window))
        {
            Log.Error($"{row.nameID} UIInfo尚未添加");
            return;
        }

        ConvertData(row.ID, ref data);
        if (row.UIType < 0)
            OpenUiWnd(window, data, preCallback, callback);
        else
            OpenUiToPage(row, window, data, preCallback, callback);
    }

    public static void ConvertData(int openid, ref object? data)
    {
        if (openid == WallUpgradeJump && data != null && City.GetMinBuildingInfoByType(EnumCityBuildingType.CityWall) is { } wall)
            data = new UpGradeData(wall.buildingIndex, WallUpgradePage);
    }

    public static void OpenUiToPage(OpenUiDefine row, UIInfo info, object? data = null, Action? preCallback = null, Action? callback = null)
    {
        // Two records share the template of the choice of a civilisation, and the page tells which is meant.
        if (row.nameID != UI.s_CreateCharacter.assetName)
            OpenUiWnd(info, new FunctionJumpData(row, data), preCallback, callback);
        else if (row.UIType == ChangeCivilizationPage)
            OpenUiWnd(UI.s_PlayerChangeCivilization, ChangeCivilizationPage, preCallback, callback);
        else
            OpenUiWnd(UI.s_CreateCharacter, data, preCallback, callback);
    }

    public static void OpenUiWnd(UIInfo info, object? data = null, Action? preCallback = null, Action? callback = null)
    {
        preCallback?.Invoke();
        info.Show(data, callback);
    }

    public static void JumpToBuildingMenu(JumpTypeDefine? jumpDefine)
    {
        if (jumpDefine != null)
            JumpToBuildingMenu(jumpDefine.typeData1, jumpDefine.typeData2);
        else
            Log.Error("JumpTypeDefine is null");
    }

    /// <summary>Flies to the highest building of a type, and has its menu opened with a finger on one item.</summary>
    public static void JumpToBuildingMenu(int buildingType, int buidingMenuDataId)
    {
        if (City.GetBuildingInfoByType((EnumCityBuildingType)buildingType) is not { } building)
        {
            if (Data.Find<CityBuildingDefine>(buildingType) is { } kind)
                TellMissing(kind);
            Log.Info($"building not find type:{buildingType}");
            return;
        }

        if (Data.Find<BuildingMenuDataDefine>(buidingMenuDataId) is not { } item)
        {
            Log.Info($"BuildingMenuDataDefine not find:{buidingMenuDataId}");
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

    private static bool RequireBuilding(OpenUiDefine row)
    {
        if (row.buildType == 0)
            return true;

        if (Data.Find<CityBuildingDefine>(row.buildType) is not { } kind)
        {
            Log.Error($"配置表错误 BuildingTypeConfig 不存在type为：{row.buildType}");
            return false;
        }

        var type = (EnumCityBuildingType)kind.id;
        if (City.GetBuildingInfoByType(type) is not { } building)
        {
            TellMissing(kind);
            if (GuideProxy.IsGuideing)
                Log.Error($"引导中，开启界面时，玩家不存在建筑 BuildingDefine.id = {kind.id}");
            return false;
        }

        var isBusy = type == EnumCityBuildingType.Academy && City.IsUpgrading(building.buildingIndex);
        if (isBusy)
            Tip.CreateTip(AcademyBusyText, building.level + 1, Text(kind.l_nameId)).Show();
        return !isBusy;
    }

    private static bool RequireActivity(OpenUiDefine row) =>
        row.activity == 0 || Require(Proxy<ActivityProxy>().IsOpen(row.activity), NoActivityText);

    private static bool RequireSale(OpenUiDefine row)
    {
        if (row.recharge == 0)
            return true;

        if (Data.Find<RechargeListDefine>(row.recharge) is { } sale)
            return Require(Proxy<RechargeProxy>().IsInDurationTime(sale), NoSaleText);

        Log.Error($"配置表错误 s_RechargeList 不存在ID为：{row.recharge}");
        return false;
    }

    private static bool Require(bool condition, int refusalText)
    {
        if (!condition)
            Tip.CreateTip(refusalText, Tip.TipStyle.Middle).Show();
        return condition;
    }

    private static void TellMissing(CityBuildingDefine kind) =>
        Tip.CreateTip(Text(MissingBuildingText, Text(kind.l_nameId)), Tip.TipStyle.Middle).Show();

    private static float ZoomGap(WorldMainCamera camera) => Math.Abs(camera.getCurrentCameraDxf() - camera.getCameraDxf(CityZoom));
}
