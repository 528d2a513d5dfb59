/*
 * Describes announcements; ID is a property and the rest are fields, and RecordSchema puts
 * properties first, so ID takes the first cell.
 */
namespace Tables;

/// <summary>Announcements.</summary>
public class AnnouncementDefine
{
    public int ID { get; set; }
    public int l_titleID;
    public int type;
    public int sign;
    public string picture = "";
    public int l_desID;
    public int showType;
    public int data1;
    public int data2;
    public int jumpType;
    public int jumpData1;
    public int jumpData2;
}
