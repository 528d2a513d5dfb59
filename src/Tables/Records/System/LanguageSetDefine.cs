/*
 * Holds one offered language per row, identified by a SystemLanguage value; telephone lists
 * further values of that same enum.
 */
namespace Tables;

/// <summary>Languages offered.</summary>
public class LanguageSetDefine
{
    [Among<SystemLanguage>]
    public int ID;
    public string language = "";
    public int l_languageID;
    [Among<SystemLanguage>]
    public List<int> telephone = null!;
    public int enumSwitch;
    public string translate = "";
    public string gameID = "";
    public int abbreviation;
}
