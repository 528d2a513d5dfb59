/*
 * Describes one setting per row, identified by an EnumClientSettingType member, so IDs and enum
 * must agree.
 */
namespace Tables;

/// <summary>Personal settings and reminders.</summary>
public class SettingPersonalityDefine
{
    [Member("EnumClientSettingType")]
    public int ID;
    public int l_nameID;
    public int l_decID;
    public int open;
    public int resetTime;
    public int display;
    public int order;
}
