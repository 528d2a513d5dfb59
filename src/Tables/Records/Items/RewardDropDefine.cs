namespace Tables;

/// <summary>Drop rows of a reward group.</summary>
[TwoKeys]
[Numbered(0, By = nameof(RewardDropDefine.groupid))]
public class RewardDropDefine
{
    public int groupid; // first key; readers ask ids 1, 2, … of a group until a row is missing
    public int id; // second key
    [Among<GoodKind>]
    public int type;
    [Refers<CurrencyDefine>(If = "type=1")]
    [Refers<ItemDefine>(If = "type=2")]
    [Refers<HeroDefine>(If = "type=11")]
    [Refers<TroopDefine>(If = "type=12")]
    public int itemid;
    [AtLeast(1)]
    public int num;
    [Among(0, 1)]
    public int randomType;
    public int odds;
    public int show; // reward lists show only rows whose show is not 0
}
