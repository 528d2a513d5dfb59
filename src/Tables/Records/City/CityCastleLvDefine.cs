/*
 * Holds troop, queue and size values for each castle level; QuantityDefine and ScienceDefine refer
 * to these rows.
 */
namespace Tables;

/// <summary>Values per castle level.</summary>
[Numbered]
public class CityCastleLvDefine
{
    public int castle_lv;
    /// <summary>
    /// Matches CityAgeSizeDefine.age, while townLevel in that table points back here, so change
    /// both together.
    /// </summary>
    [Refers<CityAgeSizeDefine>(nameof(CityAgeSizeDefine.age))]
    public int age;
    public int troop_capacity;
    public int troopsDispatchNumber;
    public int queue_num;
    public int mail_text;
    public int mail_reward;
    [Refers<NormalStatusDefine>]
    public int war_buff;
    public int troop_day_limit;
    public int troop_save_limit;
    public int size;
    public int roads;
}
