/*
 * Describes one GM command per row, grouped by a reference to PmTypeDefine.
 */
namespace Tables;

/// <summary>GM commands.</summary>
public class PmCommandDefine
{
    public int ID;
    [Refers<PmTypeDefine>]
    public int type;
    public string name = "";
    public string command = "";
    public string des = "";
    public string param = "";
}
