namespace Client;

/// <summary>One line of a list of attributes.</summary>
public sealed class AttrInfo
{
    public int LanguageID;
    public string CrrValue = "";

    /// <summary>After the upgrade; empty for an alliance's attributes.</summary>
    public string NextValue = "";

    public bool IsPerctangle;
}
