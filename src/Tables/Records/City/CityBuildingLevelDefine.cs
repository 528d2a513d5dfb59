namespace Tables;

/// <summary>One row per building type and level.</summary>
public class CityBuildingLevelDefine
{
    public int client_id; // building type × 100 + level
    public int id;
    public int level;
    [Price]
    public List<string> request_resource = null!;
    [Parts("building*level")]
    public List<string> request_building = null!;
    public int time;
    [Parts("attribute*thousandths")]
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
    public List<string> sale_resource = null!;
}
