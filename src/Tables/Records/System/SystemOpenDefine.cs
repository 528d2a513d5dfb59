/*
 * Ties a gated function to the castle level row in openLv.
 */
namespace Tables;

/// <summary>Function gates.</summary>
public class SystemOpenDefine
{
    /// <summary>
    /// The pattern leaves out exactly 11000; 110001 still matches.
    /// </summary>
    [Member("EnumSystemOpen", Like = "^(?!11000$).*")]
    public int id;
    [Refers<CityCastleLvDefine>]
    public int openLv;
    public int l_promptID;
}
