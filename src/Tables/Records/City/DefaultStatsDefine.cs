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
    public List<int> hero_id = null!;
    [Parts("troop*count")]
    public List<string> troop_id = null!;
    [Parts("item*count")]
    public List<string> item = null!;
    public int quest;
    public List<string> displayphoto = null!;
    public List<string> displayphotoframe = null!;
    public int peaceshield;
    public List<int> task = null!;
    public List<int> initialDialogueCivilization = null!;
    public List<string> initialDialogueAudio = null!;
}
