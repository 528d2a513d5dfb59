namespace Tables;

/// <summary>Function gates.</summary>
public class SystemOpenDefine
{
    public int id;
    public int openLv;
    public int l_promptID;
}
