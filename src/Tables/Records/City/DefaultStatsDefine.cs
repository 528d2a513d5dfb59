/*
 * Holds what a new player starts with: plain amounts as integers, heroes, tasks and the shield
 * status as ids of other tables, and troops and items as text entries that pair an id with a
 * count.
 */
namespace Tables;

/// <summary>Starting values of a new player.</summary>
public class DefaultStatsDefine
{
    public int id; // the action-point upper limit is read from its row 1; callers read row 1
    public int food;
    public int wood;
    public int stone;
    public int gold;
    public int e_money;
    public int e_paymoney;
    public int power;
    public int vitalitylimit;
    [Refers<HeroDefine>]
    public List<int> hero_id = null!;
    /// <summary>
    /// Each entry joins a troop id and a count with "*", so "101*50" means fifty of troop 101.
    /// </summary>
    [Parts("troop*count")]
    [Refers<TroopDefine>]
    public List<string> troop_id = null!;
    [Parts("item*count")]
    [Refers<ItemDefine>]
    public List<string> item = null!;
    [Refers<TaskMainDefine>]
    public int quest;
    /// <summary>
    /// Ids are kept as text here, unlike the integer lists for heroes and tasks.
    /// </summary>
    [Refers<PlayerHeadDefine>]
    public List<string> displayphoto = null!;
    [Refers<PlayerHeadDefine>]
    public List<string> displayphotoframe = null!;
    [Refers<NormalStatusDefine>]
    public int peaceshield;
    [Refers<TaskMainDefine>]
    public List<int> task = null!;
    public List<int> initialDialogueCivilization = null!;
    public List<string> initialDialogueAudio = null!;
}
