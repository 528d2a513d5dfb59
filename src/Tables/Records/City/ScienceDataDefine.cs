namespace Tables;

/// <summary>Technology display data per study and civilisation.</summary>
public class ScienceDataDefine
{
    public int ID;
    public int studyID;
    public int civilizationID;
    public int l_studyNameID;
    public int l_desID;
    public string icon = "";
}
