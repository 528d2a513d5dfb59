namespace Tables;

/// <summary>Ten mail ids per battle type.</summary>
public class BattleMailDefine
{
    public int ID; // the battle type
    public int mailID1;
    public int mailID2;
    public int mailID3;
    public int mailID4;
    public int mailID5;
    public int mailID6;
    public int mailID7;
    public int mailID8;
    public int mailID9;
    public int mailID10;
}
