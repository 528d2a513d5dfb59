namespace Tables;

/// <summary>Languages offered.</summary>
public class LanguageSetDefine
{
    public int ID;
    public string language = "";
    public int l_languageID;
    public List<int> telephone = null!;
    public int enumSwitch;
    public string translate = "";
    public string gameID = "";
    public int abbreviation;
}
