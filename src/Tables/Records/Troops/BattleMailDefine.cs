/*
 * Maps a battle type to ten MailDefine rows. The ids sit in ten separate columns instead of a
 * list, so code that picks one by number has to choose the field itself.
 */
namespace Tables;

/// <summary>Ten mail ids per battle type.</summary>
public class BattleMailDefine
{
    [Member("BattleType")]
    public int ID; // the battle type
    [Refers<MailDefine>]
    public int mailID1;
    [Refers<MailDefine>]
    public int mailID2;
    [Refers<MailDefine>]
    public int mailID3;
    [Refers<MailDefine>]
    public int mailID4;
    [Refers<MailDefine>]
    public int mailID5;
    [Refers<MailDefine>]
    public int mailID6;
    [Refers<MailDefine>]
    public int mailID7;
    [Refers<MailDefine>]
    public int mailID8;
    [Refers<MailDefine>]
    public int mailID9;
    [Refers<MailDefine>]
    public int mailID10;
}
