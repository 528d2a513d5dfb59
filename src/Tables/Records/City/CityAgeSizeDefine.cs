/*
 * Holds the data of each city age. Other tables point at these rows through the age column and not
 * through ID, as CityCastleLvDefine.age and CityModelDataDefine.age do.
 */
namespace Tables;

/// <summary>One row per city age.</summary>
[Numbered]
public class CityAgeSizeDefine
{
    public int ID;
    public int age;
    public int l_nameId;
    [Refers<CityCastleLvDefine>]
    public int townLevel;
    public int size;
    public int wallSize;
    public string mapMesh = "";
    [Template]
    public string ageShowUI = "";
    public int BuilderMaleNum;
    public int BuilderFemaleNum;
    public int BuilderLevel;
    /// <summary>
    /// Matches the group column of GuideDialogDefine, so the value names a dialogue group and not
    /// one row's key.
    /// </summary>
    [Refers<GuideDialogDefine>(nameof(GuideDialogDefine.group))]
    public int ageDialogBegin;
    [Refers<GuideDialogDefine>(nameof(GuideDialogDefine.group))]
    public int ageDialogEnd;
    [Sprite]
    public string towerMail = "";
    [Sprite]
    public string towerHead = "";
    public List<int> effectRange = null!;
    public int intervalTime;
}
