/*
 * Picks model and image assets by building type, civilisation and age, which together form the
 * key.
 */
namespace Tables;

/// <summary>City models per building type, civilisation and age.</summary>
public class CityModelDataDefine : IComputedKey
{
    public int ID;
    [Refers<CityBuildingDefine>]
    public int type;
    [Refers<ChooseInfluenceDefine>]
    public int civType;
    [Refers<CityAgeSizeDefine>(nameof(CityAgeSizeDefine.age))]
    public int age;
    [Template]
    public string modelId = "";
    [Template]
    public string modelId2 = "";
    [Template]
    public string imgRes = "";
    [Template]
    public string levelUpModelId = "";
    [Sprite]
    public string modelImage = "";

    /// <summary>
    /// Type 5, civType 3 and age 2 give 50032; keys stay distinct while age is below 10 and civType
    /// below 1000.
    /// </summary>
    int IComputedKey.Key => (type * 10_000) + (civType * 10) + age;
}
