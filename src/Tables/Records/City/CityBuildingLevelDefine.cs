/*
 * Holds the cost, build time, requirements and effects of one building level, found by a key made
 * from id and level.
 */
namespace Tables;

/// <summary>One row per building type and level.</summary>
public class CityBuildingLevelDefine : IComputedKey
{
    public int client_id; // building type × 100 + level
    [Refers<CityBuildingDefine>]
    public int id;
    public int level;
    /// <summary>
    /// The pattern takes the digits right after a leading "2*", so "2*1001*5" yields item id 1001
    /// and an entry with another prefix yields nothing.
    /// </summary>
    [Price]
    [Refers<ItemDefine>(Like = @"(?<=^2\*)[0-9]+")]
    public List<string> request_resource = null!;
    [Parts("building*level")]
    [Awaits(nameof(id), nameof(level))]
    public List<string> request_building = null!;
    public int time;
    [Parts("attribute*thousandths")]
    [Refers<BuffTypeDefine>]
    [Signed]
    public List<string> citybuilding_buff = null!;
    public int power;
    public int mysteryStoreCD;
    public string model = "";
    public int form;
    public int sign;
    public List<int> economy_buff = null!;
    public List<int> battle_buff = null!;
    public int reward_id;
    public int cost;
    [Price]
    [Refers<ItemDefine>(Like = @"(?<=^2\*)[0-9]+")]
    public List<string> sale_resource = null!;

    /// <summary>
    /// Type 3 at level 12 gives 312; a level of 100 or more would run into the keys of the next
    /// type.
    /// </summary>
    int IComputedKey.Key => (id * 100) + level;
}
