namespace Tables;

/// <summary>One row per resource point kind and level.</summary>
public class ResourceGatherTypeDefine
{
    public int id; // the resource search reads row level + search type × 10000
    public int l_nameId;
    public int l_descId;
    public int l_descId2;
    public int type;
    public int level;
    public int scienceReq;
    public int scienceLevReq;
    public int collectSpeed;
    public int resAmount;
    public int timeLimit;
    public string modelId = "";
    public string icon = "";
    public string iconRes = "";
    public string mapIconRes = "";
    public int mail;
    public int drop_id;
}
