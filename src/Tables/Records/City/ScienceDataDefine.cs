namespace Tables;

/// <summary>Technology display data per study and civilisation.</summary>
public class ScienceDataDefine
{
    public int ID;
    [Refers<ScienceDefine>]
    public int studyID;
    [Refers<ChooseInfluenceDefine>]
    public int civilizationID;
    public int l_studyNameID;
    public int l_desID;
    [Sprite]
    public string icon = "";
}
