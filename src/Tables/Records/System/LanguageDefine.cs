namespace Tables;

/// <summary>Two columns of the table Language, the table name to which the framework's own language record maps as well.</summary>
public class LanguageDefine
{
    public int id;
    public string SplitValue = "";
}
