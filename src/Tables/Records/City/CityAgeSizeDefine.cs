namespace Tables;

/// <summary>One row per city age.</summary>
public class CityAgeSizeDefine
{
    public int ID;
    public int age;
    public int l_nameId;
    public int townLevel;
    public int size;
    public int wallSize;
    public string mapMesh = "";
    public string ageShowUI = "";
    public int BuilderMaleNum;
    public int BuilderFemaleNum;
    public int BuilderLevel;
    public int ageDialogBegin;
    public int ageDialogEnd;
    public string towerMail = "";
    public string towerHead = "";
    public List<int> effectRange = null!;
    public int intervalTime;
}
