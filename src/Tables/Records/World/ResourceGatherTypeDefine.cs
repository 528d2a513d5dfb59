namespace Tables;

/// <summary>One row per resource point kind and level.</summary>
public class ResourceGatherTypeDefine : IComputedKey
{
    public int id; // the resource search reads row level + search type × 10000
    public int l_nameId;
    public int l_descId;
    public int l_descId2;
    public int type;
    public int level;
    [Refers<ScienceDefine>(nameof(ScienceDefine.id))]
    public int scienceReq;
    [Refers<ScienceDefine>]
    public int scienceLevReq;
    public int collectSpeed;
    public int resAmount;
    public int timeLimit;
    [Template]
    public string modelId = "";
    [Sprite]
    public string icon = "";
    [Sprite]
    public string iconRes = "";
    public string mapIconRes = "";
    [Refers<MailDefine>]
    public int mail;
    [Refers<RewardGroupDefine>]
    public int drop_id;

    int IComputedKey.Key => (type * 10_000) + level;
}
