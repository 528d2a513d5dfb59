using static Client.ArmyStatus;

namespace Client.Tests;

/// <summary>What the player cannot do while a march is out.</summary>
public class AwayFromHomeTests : MarchTest
{
    [Theory]
    [InlineData(BATTLEING | STATIONING, 770000)]
    [InlineData(RETREAT_MARCH, 770000)]
    [InlineData(STATIONING, 770001)]
    [InlineData(RALLY_WAIT, 770002)]
    [InlineData(COLLECTING, 770003)]
    public void The_city_cannot_move_and_says_why(ArmyStatus status, int tip)
    {
        var city = Shortcuts.Proxy<CityBuffProxy>();
        AddForeignMarch().armyStatus = (long)status;
        Assert.True(city.CheckMoveCity(showTip: true));

        // The main screen works out the status of a march that it lists anew.
        var march = AddMarch(1);
        Marches.AddMyTroopId(Own + 1);
        march.armyStatus = (long)status;
        Assert.False(city.CheckMoveCity(showTip: true));
        ExpectTip(Text(tip));
    }
}
