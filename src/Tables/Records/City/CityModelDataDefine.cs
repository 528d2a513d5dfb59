namespace Tables;

/// <summary>City models per building type, civilisation and age.</summary>
public class CityModelDataDefine
{
    public int ID;
    public int type;
    public int civType;
    public int age;
    public string modelId = "";
    public string modelId2 = "";
    public string imgRes = "";
    public string levelUpModelId = "";
    public string modelImage = "";
}
