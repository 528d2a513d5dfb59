/*
 * Checks jumps that open a window and jumps that fly the camera to a building. A jump to a window
 * first tests the conditions of its row, and only when they hold does it run the callbacks and
 * hand its data to the window.
 */
namespace Client.Tests;

public class JumpTests : PlayerTest
{
    private static CityBuildingProxy City => Shortcuts.Proxy<CityBuildingProxy>();

    [Fact]
    public void A_jump_says_what_is_missing_or_opens_its_window_on_its_page()
    {
        var calls = new List<string>();
        var row = new OpenUiDefine { nameID = UI.s_chapterScene.assetName, UIType = 2, buildType = (int)EnumCityBuildingType.Academy };
        // Reads the row anew at each call, so the changes made to it below take effect.
        void Jump() => FunctionJumpManager.OpenUi(row, "extra", () => calls.Add("before"), () => calls.Add("after"));

        Jump();
        Driver.Expect("pl_tip", "Academy");
        (row.buildType, row.activity) = ((int)EnumCityBuildingType.TownCenter, 99);
        Jump();
        // The first jump lacks the Academy, the second the activity 99; neither may run a
        // callback.
        Assert.Empty(calls);

        row.activity = 0;
        Jump();
        WaitFor(UI.s_chapterScene);
        Assert.Equal(["before", "after"], calls);
        Assert.Equal(new FunctionJumpData(row, "extra"), Shortcuts.FindMediator<UI_IF_TaskChapterMediator>()!.view.data);
    }

    [Theory]
    [InlineData(3040, 3040)]
    [InlineData(-500, 0)]
    public void The_camera_flies_to_a_building_or_as_near_as_it_can_and_goes_on_once(float buildingX, float cameraX)
    {
        var camera = WorldMainCamera.Instance!;
        (camera.worldMinX, camera.worldMaxX, camera.worldMinY, camera.worldMaxY) = (0, 7200, 0, 7200);
        WorldCamera.At(3000, 3000, 3000);
        var hall = City.GetBuildingInfoByType(EnumCityBuildingType.TownCenter)!;
        var model = new SceneObject("hall") { Position = new Vector3(buildingX, 0, 2990) };
        // Ties the model to the hall, whose position is then the goal of the flight.
        City.AddBuild(hall, model);
        model.GetOrAdd<BoxCollider>();
        var arrivals = 0;

        FunctionJumpManager.MoveAndEnterCityToBuildToFinger(hall, () => arrivals++);
        Driver.Pause(5);

        // The callback must come exactly once, even when the camera cannot reach the building
        // itself.
        Assert.Equal((1, false), (arrivals, camera.IsAutoMoving()));
        Assert.Equal(cameraX, camera.GetViewCenter().X, 1.5f);
    }
}
