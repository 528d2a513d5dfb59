namespace Tables;

/// <summary>Alliance languages with their text id.</summary>
public class AllianceLanguageSetDefine
{
    public int ID;
    public int l_languageID;
}
