namespace Tables;

/// <summary>Maximum number of attackers and slots per unit type.</summary>
public class UnitMaxBeAttackedDefine
{
    public int type;
    public string desc = "";
    public int maxNumber;
    public int slot_num;
}
