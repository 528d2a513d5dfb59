/*
 * Describes one guide step per row: what triggers it, which node it points at, and the dialog,
 * tips and sound that go with it. GuideExDefine inherits these columns and the key, so a change
 * here reaches both tables.
 */
namespace Tables;

/// <summary>Novice-guide steps.</summary>
public class GuideDefine : IComputedKey
{
    public int ID;
    public int stage;
    public int step;
    public string trigger = "";
    [KnownToCode("uiId: {0}")]
    public int uiId;
    [Among(1, 2, 3, 4, 5, 6)]
    public int uiType;
    [ObjectPath]
    public string path = "";
    [Signed]
    public int listIndex;
    [Member("EnumFindWay")]
    public int findWay;
    [ObjectPath]
    public string guideNode = "";
    /// <summary>
    /// findWay decides how this number is read: 3 makes it a city building, 2 an EnumGuideTarget
    /// member.
    /// </summary>
    [Refers<CityBuildingDefine>(If = "findWay=3")]
    [Member("EnumGuideTarget", If = "findWay=2")]
    public int guideNodeType;
    [ObjectPath]
    public string guideEffectPos = "";
    [Among(1, 2, 3, 4, 5, 6, 7, 8, 9)]
    public int guideArrowhead;
    [Refers<GuideDialogDefine>(nameof(GuideDialogDefine.group))]
    public int guideDialog;
    public int l_guideTipsID;
    [Refers<OpenLodUiDefine>]
    public List<int> showUi = null!;
    [Among(1, 2, 3, 4)]
    public int guideTipsPos;
    public List<int> languageSet = null!;
    public List<string> soundClient = null!;
    [Sound]
    public string sound = "";
    public List<int> civilization = null!;
    public List<string> heroSound = null!;
    public int guideArena;

    /// <summary>
    /// Stage 3, step 7 gives 307. Steps must stay below 100, since step 100 of stage 3 would give
    /// 400, the key of stage 4, step 0.
    /// </summary>
    int IComputedKey.Key => (stage * 100) + step;
}
