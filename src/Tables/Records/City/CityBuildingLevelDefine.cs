namespace Tables;

/// <summary>One row per building type and level.</summary>
public class CityBuildingLevelDefine
{
    public int client_id; // building type × 100 + level
    public int id;
    public int level;
    public List<string> request_resource = null!; // kind, sub and count separated by "*", exactly three parts
    public List<string> request_building = null!; // building type and a level joined by "*"
    public int time;
    public List<string> citybuilding_buff = null!; // attribute number and a value in thousandths joined by "*"
    public int power;
    public int mysteryStoreCD;
    public string model = "";
    public int form;
    public int sign;
    public List<int> economy_buff = null!;
    public List<int> battle_buff = null!;
    public int reward_id;
    public int cost;
    public List<string> sale_resource = null!;
}
