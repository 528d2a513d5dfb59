namespace Tables;

/// <summary>Alliance technologies per type and level.</summary>
public class AllianceStudyDefine
{
    public int ID; // type × 100 + (type ÷ 100) × 100000 + level (integer division)
    public int studyType;
    public int studyLv;
    public int l_nameID;
    public int l_des;
    public int type;
    public int skillType;
    public List<string> preconditionStudy = null!; // parts joined by "*"
    public List<string> needRSS = null!; // parts joined by "*"
    public int attrType;
    public int BuffID;
    public List<string> buffData = null!; // attribute id and an amount joined by "*"
    public int costTime;
    public int progress;
    public int l_buffDesID1;
    public List<string> l_sketchID1 = null!;
    public int l_buffDesID2;
    public List<string> l_sketchID2 = null!;
    public int l_fullLevelDes1;
    public int l_fullLevelDes2;
    public List<int> l_attrTitleID = null!;
    public List<string> l_attrTemplate = null!; // parts joined by "*"
    public string icon = "";
    public int columns;
    public int location;
}
