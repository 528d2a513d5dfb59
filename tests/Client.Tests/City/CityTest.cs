/*
 * Supplies a small, known city to tests that play the server themselves. The helpers build
 * protocol messages and hand them to the client through Receive; a test calls Enter first, then
 * Update or Work to change what the client knows. Positions are written in the client's cells, and
 * Cell turns them into the server's.
 */
using Protomsg;

namespace Client.Tests;

/// <summary>A city of a town hall at level 4, two farms and a road of three cells.</summary>
public abstract class CityTest : ModelTest
{
    protected const uint Hall = 1, Farm = 2, SecondFarm = 3;
    protected const int Refusal = 5219;
    protected const string Confirm = "UI_Common_Alert/UI_Model_StandardButton_Blue_sure";

    /// <summary>The server's number of the client's cell 0.</summary>
    protected const int Middle = 20;

    protected static CityBuildingProxy City => Proxy<CityBuildingProxy>();

    /// <summary>
    /// The server counts from 0 at the corner, so the client's cell (-3, 1) is sent as (17, 21).
    /// </summary>
    protected static CityCoord Cell(int x, int y) => new() { X = x + Middle, Y = y + Middle };

    protected static BuildingInfo Building(
        uint id, EnumCityBuildingType type, uint level, int x, BuildingStatus status = BuildingStatus.KBuildingStatusNormal) =>
        new() { Id = id, Type = (uint)type, Level = level, Position = Cell(x, 1), Status = status };

    /// <summary>
    /// The road lies on the client's row -5 and begins at x = 1, with one entry in V per cell: the
    /// default of 3 covers x = 1 to 3, and 0 gives a line without cells.
    /// </summary>
    protected static CityInfo Layout(int roads = 3) => new()
    {
        Buildings =
        {
            Building(Hall, EnumCityBuildingType.TownCenter, 4, -3),
            Building(Farm, EnumCityBuildingType.Farm, 2, 4),
            Building(SecondFarm, EnumCityBuildingType.Farm, 2, 8),
        },
        Road = new() { Rows = { new RoadRowInfo { Y = Middle - 5,
            E = { new RoadLineInfo { X = Middle + 1, V = { Enumerable.Repeat(201u, roads) } } } } } },
    };

    protected static void Enter(CityInfo? city = null) => Receive(new MsgGS2CLCityInfoReply { Map = city ?? Layout() });

    protected static void Update(BuildingInfo building) => Receive(new MsgGS2CLCityBuildingUpdateNotice { Data = building });

    /// <summary>
    /// Called without arguments it sends an empty queue, which tells the client that no work is
    /// left.
    /// </summary>
    protected static void Work(params BuildWorkInfo[] works) =>
        Receive(new MsgGS2CLCityBuildQueueNotice { Queue = new() { Works = { works } } });
}
