namespace Client.Tests;

public class WorldCameraTests : ClientTest
{
    [Theory]
    [InlineData(99, false, "zoom 200 500", "view 12000 6500 500")]
    [InlineData(100, true, "view 12 6.5 500", "zoom 100 500")]
    [InlineData(300, true, "view 12 6.5 500", "zoom 300 500")]
    [InlineData(301, true, "view 12 6.5 500", "zoom 200 500")]
    public void AJumpEndsAtAZoomFromWhichThePlaceIsSeen(float zoom, bool inServerUnits, string first, string second)
    {
        var camera = TestWorldCamera.Create();
        camera.Dxf = zoom;

        GameHelper.CoordinateJumpMarkerPos(12000, 6500, inServerUnits);
        Assert.Equal([first], camera.Calls);

        camera.Arrive();
        Assert.Equal([first, second], camera.Calls);
    }

    [Fact]
    public void AReloadTakesTheOldLoginsListenersOffTheCamera()
    {
        Boot();
        var camera = TestWorldCamera.Create();

        Facade.SendNotification(CmdConstant.ReloadGame);

        Assert.Equal(["clear"], camera.Calls);
    }
}
